#pragma once
#include "engine/Engine.h"
#include "engine/network/HttpResponse.h"
#include "engine/network/WebForm.h"

namespace ui {
struct Image;
}

namespace platform {

struct OkUser {
    std::string uid, firstName, lastName, pictureAddress;
};

/// An attachment of a post that leads to the game's page.
struct OkAppCard {
    std::string text, imageAddress, imageMark, imageTitle, actionText, actionMark;
};
/// A text, a photo or a card.
using OkAttachment = std::variant<std::string, std::shared_ptr<const ui::Image>, OkAppCard>;

/// The phone's OK kit: login, the web interface and two dialogs. Requests end after 30 s without an answer; a dialog
/// stays open until the player closes it.
class OkKit {
public:
    /// These tell whether they have succeeded.
    virtual engine::Task<bool> Init() = 0;
    virtual engine::Task<bool> Authorize() = 0;
    virtual engine::Task<bool> RefreshAccessToken() = 0;
    virtual engine::Task<bool> RefreshOAuth() = 0;
    virtual void Logout() = 0;

    virtual bool IsInitialized() const = 0;
    virtual bool IsLoggedIn() const = 0;
    virtual engine::Date AccessTokenExpiresAt() const = 0;
    virtual bool IsRefreshTokenValid() const = 0;
    virtual std::string AppId() const = 0;
    /// The address at which the system's browser shows a group. It may hold a token.
    virtual std::string GroupPageAddress(const std::string& groupId) const = 0;

    /// None if the network does not tell.
    virtual engine::Task<std::optional<OkUser>> GetCurrentUser() = 0;
    /// Calls a method of the web interface as the logged-in user.
    virtual engine::Task<engine::HttpResponse> Api(std::string method, engine::WebForm parameters) = 0;

    /// True if the dialog has answered, false if it was closed.
    virtual engine::Task<bool> OpenInviteDialog(std::string defaultMessage) = 0;
    virtual engine::Task<bool> OpenPublishDialog(std::vector<OkAttachment> attachments) = 0;

protected:
    ~OkKit() = default;
};

}  // namespace platform
