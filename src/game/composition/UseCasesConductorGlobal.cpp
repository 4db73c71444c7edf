/*
 * Connects messages of the global broker, and the browser's failures, with the services that act
 * on them. Initialize makes the four subscriptions; after that the code runs only when a message
 * or a failure arrives. It keeps no state but the subscriptions.
 */
#include "game/composition/UseCasesConductorGlobal.h"

#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/TutorialMessages.h"
#include "game/features/hangar/lobby/HangarController.h"
#include "game/features/hangar/terms/AcceptBox.h"
#include "game/state/config/GameData.h"
#include "game/state/network/startup/WebService.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/state/project/web/WebPageManager.h"
#include "game/ui/messagebox/Inform.h"
#include "platform/Browser.h"

using namespace Novaru::Global::Messages;

void UseCasesConductorGlobal::Initialize() {
    _subscriptions.Add(_messageBrokerGlobal->Receive<FromPlayerBannedWindowMessage>().Subscribe(
        engine::On<&UseCasesConductorGlobal::OnBannedWindowButton>(this)));
    _subscriptions.Add(_messageBrokerGlobal->Receive<FromResponseMessage>().Subscribe(
        engine::On<&UseCasesConductorGlobal::OnResponse>(this)));
    // The message carries nothing that is needed here; leaving the lessons leads back into the
    // hangar.
    _subscriptions.Add(_messageBrokerGlobal->Receive<BattleTutorialLeftMessage>().Subscribe(
        engine::On(this, [] { HangarController::HangarReenter(); })));
    // Comes from the browser, not from the broker, but is kept with the other subscriptions so
    // that Dispose ends it too.
    _subscriptions.Add(_browser->onFailure.Add(engine::On(
        this, [](const std::string& page) { Novaru::MessageBox::Inform("lblNoBrowser", ui::WithoutCodes(page)); })));
}

void UseCasesConductorGlobal::OnBannedWindowButton(const FromPlayerBannedWindowMessage& message) {
    using enum FromPlayerBannedWindowMessage::ButtonType;
    switch (message.Button) {
        // The ban window's buttons lead either to the support page or out of the game.
        case btnSupport: return _webService->OpenURL(WebPageManager::GetURL(PageRoute::Support));
        case btnOk: return GameData::QuitGame();
    }
}

void UseCasesConductorGlobal::OnResponse(const FromResponseMessage& message) {
    // The data is a variant, so at most one branch below applies; an alternative that none of them
    // names is ignored.
    const auto* data = &message.FromResponseMessageData;
    // A banned player and an unknown token end the same way: the game quits.
    if (std::get_if<FromRM_DataContainsKeyBanned>(data) || std::get_if<FromRM_PlayerUnknownToken>(data))
        GameData::QuitGame();
    else if (std::get_if<FromRM_PlayerEulaNotAccepted>(data)) AcceptBox::Show();
    else if (auto* device = std::get_if<FromRM_SetDeviceId>(data)) _profileInfo->SetAppGuid(device->AppGuid);
    else if (auto* changes = std::get_if<FromRM_ApplyProfileChanges>(data))
        _profileInfo->ApplyProfileChanges(changes->ProfileData);
}
