#pragma once
#include "engine/Engine.h"
#include "game/state/network/Services.h"

namespace NV {
class IMailRuData;
}
namespace Novaru::Core::Network::ServerSystem {
class IRequestContent;
}

namespace Novaru::Core::Network {

/// The fields that identify the client in every request to the game server.
class NetworkData : public engine::Service {
public:
    static constexpr std::string_view SIGNATURE_HEADER = "X-SIGNATURE";
    static constexpr std::string_view ROUTE_PROFILE = "/public/profile/";
    static constexpr std::string_view ROUTE_RESETPASSWORD = "/public/resetPassword/";
    static constexpr std::string_view ROUTE_SUPPORT = "/public/profile/feedback";

    static constexpr std::string_view Platform() { return "android"; }
    static constexpr std::string_view Market() { return "ruStore"; }

    /// Empty until the game server issues one.
    const std::string& SessionToken() const { return _sessionToken; }
    void SetSessionToken(std::string token) { _sessionToken = std::move(token); }
    int RequestNum() const { return _requestNum; }

    /// Adds the common fields to a form; each call counts as one request.
    void FillRequestContent(ServerSystem::IRequestContent& content);

private:
    engine::Inject<ProfileInfo> _profileInfo;
    engine::InjectIfBound<NV::IMailRuData> _mailRuData;
    std::string _sessionToken;
    int _requestNum = 0;
};

}  // namespace Novaru::Core::Network
