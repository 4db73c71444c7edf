#include "game/features/hangar/wheel/page/RewardPanel.h"

#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/PageMessages.h"
#include "game/features/hangar/lobby/HangarNavigation.h"
#include "game/features/hangar/wheel/disc/WheelSector.h"

using Novaru::Global::Messages::PageChangedMessage;

COMPONENT(RewardPanel, _wrapper, _sectorsParent, _prize, _sprite, _amount, _prizeName, OnButtonPressed);

void RewardPanel::Subscribe(WheelOfFortuneData& data) {
    _wrapper->SetActive(false);
    data.SubscribeToChangeWheelState(engine::On<&RewardPanel::OnWheelStateChanged>(this));
    _messageBrokerGlobal->Receive<PageChangedMessage>().Subscribe(
        engine::On<&RewardPanel::PageChangedMessageHandler>(this));
}

/// If the wheel has no view for the rolled sector, because an earlier one was faulty, the panel opens without a
/// picture.
void RewardPanel::OnWheelStateChanged(WheelState state) {
    if (state != WheelState::ReadyToGetReward) return;
    _alreadyGetReward = false;
    const std::vector<WheelSector*> wheelSectors = GetWheelSectors();
    const auto index = std::size_t(WheelOfFortuneData::Instance->GetTargetSector() - 1);
    _prize->SetActive(index < wheelSectors.size());
    if (index < wheelSectors.size()) ShowRewardPanel(*wheelSectors[index]);
    _wrapper->SetActive(true);
}

std::vector<WheelSector*> RewardPanel::GetWheelSectors() const {
    return _sectorsParent->GetAllBelow<WheelSector>(engine::Inactive::Too);
}

void RewardPanel::ShowRewardPanel(const WheelSector& sector) {
    _sprite->SetImage(sector.GetIcon().Image());
    _sprite->SetColor(sector.GetIcon().Color());
    _sprite->Owner().SetScale(sector.GetIcon().Owner().Scale());
    _amount->SetText(sector.GetValue());
    _prizeName->SetText(sector.prizeName);
}

void RewardPanel::OnFrame() {
    if (_wrapper->IsActiveInScene() && HangarNavigation::TakeBackKey()) OnButtonPressed();
}

void RewardPanel::OnButtonPressed() {
    if (!std::exchange(_alreadyGetReward, true)) WheelOfFortuneData::Instance->ReceiveReward();
    _wrapper->SetActive(false);
}

void RewardPanel::PageChangedMessageHandler() {
    if (Owner().IsActiveInScene()) OnButtonPressed();
}
