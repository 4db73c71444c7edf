/*
 * Puts a picture on a wall through three VK requests in a row: ask for an upload address, post the
 * JPEG there, save the uploaded file as a photo. `Run` is a coroutine that keeps the requests as
 * locals and copies what each one yields into the next. The first step without a result ends the
 * chain and passes its failure to `OnFailed`. The save step also needs the logged-in user from
 * `VK::Me`.
 */
#include "game/features/social/vk/VKLoadImageToWall.h"

#include "engine/interface/look/Image.h"
#include "engine/interface/look/Pixels.h"
#include "game/features/social/vk/VK.h"

using namespace engine;

void VKRequestPhotosGetWallUploadServer::Execute() {
    // 0, the default, means no group, and the field is then left out.
    if (GroupID > 0) _parameters.AddField("group_id", std::to_string(GroupID));
    BaseVKRequest::Execute();
}

void VKRequestUploadFileToWall::Execute() {
    if (!Image || !Image->IsPicture()) return LogError("[VKRequestUploadFileToWall] Can't work without file!");
    if (UploadURL.empty()) return LogError("[VKRequestUploadFileToWall] Can't work without UploadURL!");
    const std::string jpeg = ui::EncodeJpeg({Image->width, Image->pixels});
    LogError("Upload image: {0} bytes", jpeg.size());
    // The target is `UploadURL` and not a VK method, so this calls `Send` itself instead of
    // `BaseVKRequest::Execute`.
    Send(HttpRequest::PostMultipart(UploadURL, {{"photo", jpeg, "file.jpg", "multipart/form-data"}}));
}

void VKRequestUploadFileToWall::TakeTransfer(const HttpResponse& response) {
    // The body goes first; the transfer's error stands in only when there is no body, so a failure
    // reaches `ParseResponse` as text too.
    ParseResponse(response.body.empty() ? response.error : response.body);
}

Json VKRequestUploadFileToWall::Unwrap(const std::string& answer) const {
    // The search runs on the raw text before parsing, so "error" anywhere in it counts as a
    // refusal.
    if (answer.contains("error")) throw JsonError("the upload is refused");
    return Json::Parse(answer);
}

void VKRequestPhotosSaveWallPhoto::Execute() {
    if (!UploadPhotoToWallResult) return LogError("[VKRequestPhotosSaveWallPhoto] UploadFileResult == null");
    const auto me = NV::VK::VK::Me();
    if (!me) throw std::runtime_error("No VK user is loaded");
    if (GroupID > 0) _parameters.AddField("group_id", std::to_string(GroupID));
    _parameters.AddField("user_id", std::to_string(me->ID));
    // Server, photo and hash go back just as the upload returned them.
    _parameters.AddField("server", std::to_string(UploadPhotoToWallResult->Server));
    _parameters.AddField("photo", UploadPhotoToWallResult->PhotoJson);
    _parameters.AddField("hash", UploadPhotoToWallResult->Hash);
    if (!Caption.empty()) _parameters.AddField("caption", Caption);
    BaseVKRequest::Execute();
}

std::vector<VKPhoto> VKRequestPhotosSaveWallPhoto::Read(const Json& response) const {
    // `Run` takes `front()` of this list, so an empty one must fail here.
    if (response.Size() == 0) throw JsonError("no photo was saved");
    return NV::VK::ListOf<VKPhoto>(response);
}

void VKLoadImageToWall::Execute() {
    if (AlbumID < 1) LogError("[VKRequestPhotosSaveWallPhoto] AlbumID <= 0");
    if (!Image) LogError("[VKRequestPhotosSaveWallPhoto] File == null");
    Run(shared_from_this());
}

// `self` is taken by value: the coroutine frame then owns a share of the loader, which keeps it
// alive across each `co_await`.
Flow VKLoadImageToWall::Run(std::shared_ptr<VKLoadImageToWall> self) {
    try {
        VKRequestPhotosGetWallUploadServer server;
        server.GroupID = self->GroupID;
        co_await server.Yield();
        if (!server.Result) co_return self->OnFailed.Raise(server.Failure());

        VKRequestUploadFileToWall upload;
        upload.Image = self->Image;
        upload.UploadURL = server.Result->UploadURL;
        co_await upload.Yield();
        if (!upload.ToWallResult) co_return self->OnFailed.Raise(upload.Failure());

        VKRequestPhotosSaveWallPhoto save;
        save.Caption = self->Caption;
        save.GroupID = self->GroupID;
        save.UploadPhotoToWallResult = upload.ToWallResult;
        co_await save.Yield();
        if (!save.Result) co_return self->OnFailed.Raise(save.Failure());

        // Set before the event, so that listeners can already read `Result`.
        self->Result = save.Result->front();
        self->OnSuccess.Raise(*self->Result);
    } catch (const std::runtime_error& failure) {
        self->OnFailed.Raise(failure.what());
    }
}
