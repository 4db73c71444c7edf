#include "game/features/hangar/menu/MenuController.h"

#include "engine/interface/controls/Button.h"
#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/ProfileMessages.h"
#include "game/common/logging/Log.h"
#include "game/features/hangar/lobby/UserInfoPanel.h"
#include "game/features/hangar/menu/FuelBarManager.h"
#include "game/features/hangar/statistics/Statistics.h"
#include "game/state/profile/ProfileInfo.h"

using namespace Novaru::Core::Analysis;
using Novaru::Global::Messages::LastVisitUpdatedMessage;

COMPONENT(MenuController, bottomGuiPanel, _userInfo, _fuelBarManager, _actionBoxes, _baseKitBox, _bankCurrencyToggle,
          OnArrowClick, ShowCommonStat);

void MenuController::OnWake() {
    MenuSounds::OnWake();
    Instance = this;
    _messageBrokerGlobal->Receive<PlaySoundMessage>().Subscribe(engine::On<&MenuController::OnPlaySound>(this));
    _messageBrokerGlobal->Receive<LastVisitUpdatedMessage>().Subscribe(
        engine::On(this, [this](const LastVisitUpdatedMessage& message) { RefuelByTime(message.SecondsSince); }));
}

void MenuController::SetActionBoxType(ActionBoxType type) {
    Instance->_actionBoxes->Show(type, Instance->_currentActionBox);
    Instance->_baseKitBox->SetActive(type == ActionBoxType::BaseKit);
}

void MenuController::ShowUserInfo() { Instance->_userInfo->ShowPlayer(); }

void MenuController::SetActiveDoubleExpText(int currentVehicleId) {
    if (Owner().IsActiveInScene()) _userInfo->SetActiveDoubleExpText(currentVehicleId);
}

void MenuController::GoToBank(Bank::Tab tab, bool addToHistory, bool voiceRequired) {
    if (!Bank::IsReady()) return Log::Error(this, "Bank is not initialized;");
    Bank::Open(*_bankCurrencyToggle, tab, addToHistory, voiceRequired);
}

void MenuController::RefuelByTime(double timeInterval) {
    _profileInfo->RefuelByTime(timeInterval);
    _fuelBarManager->SetFilledCanAmount(engine::ToInt(_profileInfo->Fuel()));
}

void MenuController::OnPlaySound(const PlaySoundMessage& message) {
    if (message.Sound == PlaySoundMessage::ButtonSounds::BuyingConsumables) BuyingConsumablesSound();
}

void MenuController::OnArrowClick() {
    _messageBrokerGlobal->Publish(PlaySoundMessage{PlaySoundMessage::ButtonSounds::SmallArrow});
}

void MenuController::ShowCommonStat() {
    _messageBrokerGlobal->Publish(PlaySoundMessage{PlaySoundMessage::ButtonSounds::Common});
    if (Statistics::Instance) Statistics::Instance->ShowStatistics();
}
