#include "game/features/hangar/wheel/page/SpinButton.h"

#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/SoundMessages.h"
#include "game/ui/buttons/ActivatedUpDownButton.h"

using Novaru::Global::Messages::PlaySoundMessage;

COMPONENT(SpinButton, _button, OnClick);

void SpinButton::Prepare() { _button->SetActivated(false); }

void SpinButton::Subscribe(WheelOfFortuneData& data) {
    data.SubscribeToChangeWheelState(engine::On<&SpinButton::OnChangeWheelState>(this));
}

void SpinButton::OnChangeWheelState(WheelState state) { _button->SetActivated(state == WheelState::ReadyToSpin); }

void SpinButton::OnClick() {
    _button->SetActivated(false);
    _messageBrokerGlobal->Publish(PlaySoundMessage{PlaySoundMessage::ButtonSounds::Common});
    WheelOfFortuneData::Instance->StartSpin();
}
