#pragma once
#include "engine/Engine.h"
#include "game/common/exchange/Services.h"
#include "game/common/identity/Clan.h"

class IWebPageManager;
class ProfileInfo;
namespace Novaru::Hangar::Messages {
struct HangarSettingsMessage;
}

namespace Novaru::ProjectLayer::ClansManager {

/// Keeps the profile's clan in step with the server's data, and opens the player's account page.
class ClansManager : public engine::Service {
public:
    /// None for an empty object.
    static std::optional<NV::Models::Clan> ClanInfoFromDict(const engine::Json& clanInfo);
    void OpenAccountManagementWebPage();

protected:
    void OnInjected() override;

private:
    void OnProfileInfoLoadedFromServer();
    void OnSettingsButton(const Hangar::Messages::HangarSettingsMessage& message);

    engine::Inject<Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Inject<Exchange::IMessageBrokerHangar> _messageBrokerHangar;
    engine::Inject<ProfileInfo> _profileInfo;
    engine::Inject<IWebPageManager> _webPageManager;
};

}  // namespace Novaru::ProjectLayer::ClansManager
