/*
 * Connects messages to the profile's clan and to the account page. Once the services are injected,
 * two global messages lead to the same handler, which builds the clan anew from the data that the
 * profile holds. A hangar message about the account button plays a click and opens the web page.
 */
#include "game/state/project/clans/ClansManager.h"

#include "game/common/data/JsonPrefs.h"
#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/HangarBrokerMessages.h"
#include "game/common/exchange/messages/HangarMessages.h"
#include "game/common/exchange/messages/ProfileMessages.h"
#include "game/common/exchange/messages/SoundMessages.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/state/project/web/IWebPageManager.h"

using namespace Novaru::Global::Messages;
using engine::On;
using Novaru::Hangar::Messages::HangarSettingsMessage;
using Novaru::ProjectLayer::ClansManager::ClansManager;

void ClansManager::OnInjected() {
    _messageBrokerGlobal->Receive<AfterHangarInitMessage>().Subscribe(
        On<&ClansManager::OnProfileInfoLoadedFromServer>(this));
    _messageBrokerGlobal->Receive<ProfileInfoLoadedFromServerMessage>().Subscribe(
        On<&ClansManager::OnProfileInfoLoadedFromServer>(this));
    _messageBrokerHangar->Receive<HangarSettingsMessage>().Subscribe(On<&ClansManager::OnSettingsButton>(this));
}

// Replaces the clan as a whole, so it can run for both messages. If the profile holds no clan
// data, this clears the former clan.
void ClansManager::OnProfileInfoLoadedFromServer() {
    _profileInfo->SetClan(ClanInfoFromDict(_profileInfo->clanInfoDict));
}

std::optional<NV::Models::Clan> ClansManager::ClanInfoFromDict(const engine::Json& clanInfo) {
    if (!clanInfo.IsObject() || clanInfo.Size() == 0) return std::nullopt;
    return NV::Models::Clan::Create(JsonPrefs(clanInfo));
}

void ClansManager::OnSettingsButton(const HangarSettingsMessage& message) {
    // The message reports other buttons of the settings as well, and those are ignored here.
    if (message.Button != HangarSettingsMessage::ButtonType::btnOpenAccountManagement) return;
    _messageBrokerGlobal->Publish(PlaySoundMessage{PlaySoundMessage::ButtonSounds::Common});
    OpenAccountManagementWebPage();
}

void ClansManager::OpenAccountManagementWebPage() { _webPageManager->OpenPage(PageRoute::Statistics); }
