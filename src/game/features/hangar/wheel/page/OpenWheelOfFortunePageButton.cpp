#include "game/features/hangar/wheel/page/OpenWheelOfFortunePageButton.h"

#include "engine/interface/TextMesh.h"
#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/HangarBrokerMessages.h"
#include "game/common/exchange/messages/SoundMessages.h"
#include "game/common/localization/Clock.h"
#include "game/features/hangar/wheel/page/WheelOfFortunePage.h"
#include "game/ui/alignment/UniAligner.h"
#include "game/ui/pages/GUIPager.h"

using engine::On;
using Novaru::Global::Messages::PlaySoundMessage;
using Novaru::Hangar::Messages::RightPanelButtonsMessage;

COMPONENT(OpenWheelOfFortunePageButton, _button, _timer, _aligner, _indicator);

void OpenWheelOfFortunePageButton::Prepare() {
    for (engine::SceneObject* object : {&*_button, &_timer->Owner(), &*_indicator}) object->SetActive(false);
}

void OpenWheelOfFortunePageButton::Subscribe(WheelOfFortuneData& data) {
    data.SubscribeToTimerTick(On<&OpenWheelOfFortunePageButton::UpdateTimer>(this));
    data.SubscribeToChangeWheelState(On<&OpenWheelOfFortunePageButton::OnWheelStateChanged>(this));
    _messageBrokerHangar->Receive<RightPanelButtonsMessage>().Subscribe(
        On<&OpenWheelOfFortunePageButton::RightPanelButtonsMessageHandler>(this));
}

void OpenWheelOfFortunePageButton::UpdateTimer(float secondsLeft) {
    _timer->SetText(Clock::GetTimerString(engine::ToInt(secondsLeft)));
}

void OpenWheelOfFortunePageButton::OnWheelStateChanged(WheelState state) {
    if (!Has(true, {}, "OnWheelStateChanged")) return;
    Guarded("OnWheelStateChanged", [this, state] {
        _button->SetActive(state != WheelState::Unavailable);
        _indicator->SetActive(state == WheelState::ReadyToSpin);
        _timer->Owner().SetActive(state == WheelState::WaitingNextAttempt &&
                                  WheelOfFortuneData::Instance->GetLeftAttempts() > 0);
        if (_aligner) _aligner->Align();
    });
}

void OpenWheelOfFortunePageButton::RightPanelButtonsMessageHandler(const RightPanelButtonsMessage& message) {
    if (message.Button == RightPanelButtonsMessage::ButtonType::btnWheelOfFortune) OpenPage();
}

void OpenWheelOfFortunePageButton::OpenPage() {
    _messageBrokerGlobal->Publish(PlaySoundMessage{PlaySoundMessage::ButtonSounds::Common});
    GUIPager::SetActivePage(WheelOfFortunePage::PAGE_NAME);
}
