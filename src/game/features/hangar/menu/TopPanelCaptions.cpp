/*
 * Redraws both fuel labels from the profile whenever the fuel changes, the hangar timer ticks or
 * the language changes, and once on waking. The labels keep no state of their own, so one handler
 * serves all three messages.
 */
#include "game/features/hangar/menu/TopPanelCaptions.h"

#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/HangarMessages.h"
#include "game/common/exchange/messages/ProfileMessages.h"
#include "game/common/exchange/messages/SettingsMessages.h"
#include "game/common/localization/Clock.h"
#include "game/common/localization/Localizer.h"
#include "game/features/hangar/menu/FuelBarManager.h"
#include "game/state/config/GameData.h"
#include "game/state/profile/ProfileInfo.h"

using namespace Novaru::Global::Messages;

COMPONENT(TopPanelCaptions, _lblFuel, _lblNextCan);

void TopPanelCaptions::OnWake() {
    const auto show = engine::On<&TopPanelCaptions::Show>(this);
    _messageBrokerGlobal->Receive<FuelUpdatedMessage>().Subscribe(show);
    _messageBrokerGlobal->Receive<HangarTimerTickMessage>().Subscribe(show);
    _messageBrokerGlobal->Receive<OnLanguageChangeMessage>().Subscribe(show);
    Show();
}

void TopPanelCaptions::Show() {
    // Until the texts are loaded the labels stay as they are; a later message fills them.
    if (!_localizer->Loaded()) return;
    const int cans = engine::ToInt(_profileInfo->Fuel());
    _lblFuel->SetText(_localizer->GetText("lblFuelAmount", cans, _profileInfo->MaxFuel()));
    // With the limit at 3, two cans are drawn as low and three are not.
    _lblFuel->SetColor(ui::Color(cans < FuelBarManager::LOW_FUEL ? "fuel_low" : "soft"));
    _lblNextCan->SetText(NextCanText());
}

std::string TopPanelCaptions::NextCanText() const {
    if (_profileInfo->IsFullTank()) return _localizer->GetText("lblFuelFull");
    if (_gameData->refuellingTime <= 0) return {};
    // The fraction of the fuel is the part of the next can already gained. With fuel 2.25 and a
    // refuelling time of 600, 0.75 is missing, which makes 450 seconds or "07:30". Minutes do not
    // roll over into hours.
    const double missingShare = 1 - std::fmod(_profileInfo->Fuel(), 1);
    const auto seconds = std::lround(missingShare * _gameData->refuellingTime);
    return _localizer->GetText(
        "lblNextCan", fmt::format("{:02}:{:02}", seconds / Clock::MINUTE_SECONDS, seconds % Clock::MINUTE_SECONDS));
}
