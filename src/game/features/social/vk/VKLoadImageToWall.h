#pragma once
#include "game/features/social/vk/BaseVKRequest.h"
#include "game/features/social/vk/VKRecords.h"

namespace ui {
struct Image;
}

/// The first step of posting a picture: asks for the address to upload it to.
class VKRequestPhotosGetWallUploadServer : public NV::VK::VKRequestOf<UploadServer> {
public:
    std::string_view Method() const override { return "photos.getWallUploadServer"; }
    void Execute() override;

    int GroupID = 0;

protected:
    UploadServer Read(const engine::Json& response) const override { return UploadServer(response); }
};

/// The second step: uploads the picture as a JPEG in a multipart post, without the token. A missing input is logged.
class VKRequestUploadFileToWall : public NV::VK::VKRequestOf<UploadPhotoToWallResult> {
public:
    std::string_view Method() const override { return {}; }
    void Execute() override;

    std::shared_ptr<const ui::Image> Image;
    std::string UploadURL;
    const std::optional<UploadPhotoToWallResult>& ToWallResult = Result;

protected:
    void TakeTransfer(const engine::HttpResponse& response) override;
    engine::Json Unwrap(const std::string& answer) const override;
    UploadPhotoToWallResult Read(const engine::Json& answer) const override { return UploadPhotoToWallResult(answer); }
};

/// The third step: saves the uploaded file as a photo. A missing upload is logged.
class VKRequestPhotosSaveWallPhoto : public NV::VK::VKRequestOf<std::vector<VKPhoto>> {
public:
    std::string_view Method() const override { return "photos.saveWallPhoto"; }
    void Execute() override;

    int GroupID = 0;
    std::string Caption;
    std::optional<::UploadPhotoToWallResult> UploadPhotoToWallResult;

protected:
    std::vector<VKPhoto> Read(const engine::Json& response) const override;
};

/// Takes the three steps, and ends by raising exactly one of its events. Create it with `std::make_shared`: it keeps
/// itself alive until it ends.
class VKLoadImageToWall : public std::enable_shared_from_this<VKLoadImageToWall> {
public:
    void Execute();

    engine::Event<const VKPhoto&> OnSuccess;
    /// With the answer or the error of the step that failed.
    engine::Event<const std::string&> OnFailed;
    /// The album is checked, but never sent.
    int AlbumID = 0, GroupID = 0;
    std::string Caption;
    std::shared_ptr<const ui::Image> Image;
    std::optional<VKPhoto> Result;

private:
    static engine::Flow Run(std::shared_ptr<VKLoadImageToWall> self);
};
