#include <fmt/format.h>

#include "backend/http/Sender.h"
#include "backend/networks/NetworkCall.h"
#include "backend/paths/Paths.h"
#include "engine/crypto/Base64.h"
#include "engine/network/PercentEncoding.h"

/// The addresses of users' pictures, and the pictures that a game in a web page hands to its network through this
/// server. All of those go to the networks' double: "uploadUrl" is never read, since a client could make the server
/// post to any address with it.
namespace backend {

using engine::Json;

namespace {

Upload TakeImage(Call& call) {
    const std::int64_t uploader = Walls::UploaderOfPlayer(call.Player().playerId);
    const std::string image = engine::DecodeBase64(call.Text("image")).value_or("");
    if (!Walls::IsJpeg(image)) throw Refusal(Error::INTERNAL_INVALID_PARAMETERS, "The image is no JPEG");
    call.world.shares.TakePicture(call.Text(SENDER_FIELD), uploader, image.size(), call.world.calendar.UnixTime());
    return call.world.walls.AddUpload(uploader, image);
}

void UploadToVkWall(Call& call) { call.answer.Merge(VkUploadAnswer(TakeImage(call))); }

void UploadToOkWall(Call& call) {
    const Upload upload = TakeImage(call);
    call.answer.Set("photos", Json::Object({{std::to_string(upload.id), Json::Object({{"token", upload.hash}})}}));
}

void UploadScreenshot(Call& call) {
    call.answer.Set("url", AddressAtNetworks(call.world, "uploads/" + TakeImage(call).hash));
}

/// Answers with the address of a user's picture, as plain text.
void GiveAvatarAddress(Call& call) {
    const std::string userId = engine::PercentDecode(call.Text(PATH_REST_FIELD));
    if (userId.empty()) throw Refusal(Error::INTERNAL_INVALID_PARAMETERS, "The path names no user");
    call.answer = AddressAtNetworks(call.world, "pictures/" + engine::PercentEncode(userId));
}

}  // namespace

void AddUploadPaths(Paths& paths) {
    for (const char* network : {"fb", "vk", "ok", "mailru"})
        paths[fmt::format("/billing/{}/avatar/", network)] = GiveAvatarAddress;
    paths["/upload/vk/wall"] = UploadToVkWall;
    paths["/upload/ok/wall"] = UploadToOkWall;
    paths["/upload/screenshot"] = UploadScreenshot;
}

}  // namespace backend
