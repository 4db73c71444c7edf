#include "game/features/hangar/prompts/SupportButton.h"

#include <string>
#include <utility>

#include "engine/interface/TextMesh.h"
#include "engine/interface/controls/TouchItem.h"
#include "engine/runtime/Runtime.h"
#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/HangarMessages.h"
#include "game/common/exchange/messages/ProfileMessages.h"
#include "game/state/network/startup/NetworkData.h"
#include "game/state/network/startup/WebService.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/ui/tweens/TweenBase.h"

using namespace Novaru::Global::Messages;

COMPONENT(SupportButton, _lblUnreadCounter, _unreadCounterGameObject, _unreadCounterTweenBase);

static constexpr double PULSE_SECONDS = 3;

void SupportButton::OnWake() {
    _messageBrokerGlobal->Receive<AfterHangarInitMessage>().Subscribe(
        engine::On<&SupportButton::AfterHangarInitMessageHandler>(this));
    _messageBrokerGlobal->Receive<ProfileInfoLoadedFromServerMessage>().Subscribe(
        engine::On<&SupportButton::ApplyProfile>(this));
    Owner().Get<ui::TouchItem>()->onClick.Add(engine::On<&SupportButton::OnClick>(this));
    engine::Runtime::Current().onFocus.Add(engine::On<&SupportButton::OnApplicationFocus>(this));
    _unreadCounterGameObject->SetActive(false);
    _lblUnreadCounter->SetText("0");
    ApplyProfile();  // the main menu may first be shown after the hangar has started
}

/// Hiding the button has ended the pulse.
void SupportButton::OnEnabled() {
    _pulse.Stop();
    if (_unreadMessages > 0) _pulse = Pulse();
}

void SupportButton::ApplyProfile() { SetUnreadMessages(_profileInfo->unreadMessages); }

void SupportButton::SetUnreadMessages(int count) {
    if (std::exchange(_unreadMessages, count) == count) return;
    _lblUnreadCounter->SetText(std::to_string(count));
    _unreadCounterGameObject->SetActive(count > 0);
    _pulse.Stop();
    if (count > 0 && IsWorking()) _pulse = Pulse();
}

engine::Routine SupportButton::Pulse() {
    while (_unreadCounterTweenBase) {
        _unreadCounterTweenBase->Play();
        co_await engine::Seconds(PULSE_SECONDS);
    }
}

void SupportButton::OnClick() {
    _isSiteOpened = true;
    _webService->OpenURL(Novaru::Core::Network::NetworkData::ROUTE_SUPPORT);
}

void SupportButton::OnApplicationFocus(bool hasFocus) {
    if (hasFocus) _isSiteOpened = false;
}
