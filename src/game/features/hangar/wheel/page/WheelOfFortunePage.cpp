#include "game/features/hangar/wheel/page/WheelOfFortunePage.h"

#include "engine/interface/TextMesh.h"
#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/PageMessages.h"
#include "game/common/exchange/messages/ProfileMessages.h"
#include "game/common/localization/Clock.h"
#include "game/common/localization/Localizer.h"

using engine::On;
using Novaru::Global::Messages::PageChangedMessage;
using Novaru::Global::Messages::ProfileInfoLoadedFromServerMessage;

COMPONENT(WheelOfFortunePage, _lockedText, _attemptsInfo, _rewardedVideoIcon);

static constexpr auto LOCKED_TEXT_KEY = "lblFortunePageLockedText";

void WheelOfFortunePage::Prepare() { _lockedText->Owner().SetActive(false); }

void WheelOfFortunePage::Subscribe(WheelOfFortuneData& data) {
    data.SubscribeToTimerTick(On<&WheelOfFortunePage::UpdateTimer>(this));
    data.SubscribeToChangeWheelState(On<&WheelOfFortunePage::OnWheelStateChanged>(this));
    UpdateRewardedVideoIcon();
    _messageBrokerGlobal->Receive<PageChangedMessage>().Subscribe(
        On<&WheelOfFortunePage::PageChangedMessageHandler>(this));
    _messageBrokerGlobal->Receive<ProfileInfoLoadedFromServerMessage>().Subscribe(
        On<&WheelOfFortunePage::UpdateAttemptsInfo>(this));
}

void WheelOfFortunePage::UpdateTimer(float secondsLeft) {
    _lockedText->Owner().SetActive(secondsLeft > 0);
    if (secondsLeft <= 0) return;
    const std::string time = Clock::GetTimerString(engine::ToInt(secondsLeft));
    _lockedText->SetText(Localizer::Instance->GetText(LOCKED_TEXT_KEY, time));
}

void WheelOfFortunePage::OnWheelStateChanged(WheelState state) {
    UpdateAttemptsInfo();
    if (state == WheelState::WaitingNextAttempt || state == WheelState::ReadyToSpin) UpdateRewardedVideoIcon();
}

void WheelOfFortunePage::UpdateAttemptsInfo() {
    if (!Has(bool(_attemptsInfo), "attemptsInfo", "UpdateAttemptsInfo")) return;
    Guarded("UpdateAttemptsInfo", [this] {
        const WheelOfFortuneData& data = *WheelOfFortuneData::Instance;
        _attemptsInfo->SetText(fmt::format("{0}/{1}", data.GetLeftAttempts(), data.GetTotalAttempts()));
    });
}

void WheelOfFortunePage::UpdateRewardedVideoIcon() {
    if (!Has(bool(_rewardedVideoIcon), "rewardedVideoIcon", "UpdateRewardedVideoIcon")) return;
    Guarded("UpdateRewardedVideoIcon",
            [this] { _rewardedVideoIcon->SetActive(WheelOfFortuneData::Instance->HasRewardedVideo()); });
}

void WheelOfFortunePage::PageChangedMessageHandler(const PageChangedMessage& change) {
    if (change.PreviousPageName == PAGE_NAME) return WheelOfFortuneData::Instance->StopCheckRewardStatus();
    if (change.ActivePageName != PAGE_NAME) return;
    UpdateAttemptsInfo();
    UpdateRewardedVideoIcon();
    WheelOfFortuneData::Instance->StartCheckRewardStatus();
}
