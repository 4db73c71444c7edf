#pragma once
#include "platform/networks/OkKit.h"

namespace platform {

/// The OK kit of this build: it talks to the networks' double, and cannot be initialised without one.
/// An access token is good for 30 minutes, and can be refreshed for 30 days.
class StandInOkKit : public engine::Service, public OkKit {
public:
    engine::Task<bool> Init() override;
    engine::Task<bool> Authorize() override;
    engine::Task<bool> RefreshAccessToken() override;
    engine::Task<bool> RefreshOAuth() override { return Authorize(); }
    void Logout() override;

    bool IsInitialized() const override { return _isInitialized; }
    bool IsLoggedIn() const override;
    engine::Date AccessTokenExpiresAt() const override;
    bool IsRefreshTokenValid() const override;
    std::string AppId() const override;
    std::string GroupPageAddress(const std::string& groupId) const override;

    engine::Task<std::optional<OkUser>> GetCurrentUser() override;
    engine::Task<engine::HttpResponse> Api(std::string method, engine::WebForm parameters) override;

    engine::Task<bool> OpenInviteDialog(std::string defaultMessage) override;
    engine::Task<bool> OpenPublishDialog(std::vector<OkAttachment> attachments) override;

private:
    bool _isInitialized = false;
    int _logouts = 0;
};

}  // namespace platform
