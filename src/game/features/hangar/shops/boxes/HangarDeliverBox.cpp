/*
 * Shows the progress and the remaining time of a delivery, both of which the caller supplies, as
 * the box keeps no clock of its own. A click on the free button is just published on the hangar's
 * broker; the receiver has to act on it.
 */
#include "game/features/hangar/shops/boxes/HangarDeliverBox.h"

#include "engine/interface/TextMesh.h"
#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/HangarBrokerMessages.h"
#include "game/common/localization/Clock.h"
#include "game/ui/indicators/ProgressBar.h"

using Novaru::Hangar::Messages::FromHangarDeliverBoxMessage;

COMPONENT(HangarDeliverBox, _progressBar, _lblTimeRemain, _btnDeliverFree, OnDeliverFreeClick);

namespace {
constexpr float LEAST_SHOWN = .001f;  // keeps a stub of the filler
}

void HangarDeliverBox::SetProgress(float progress) {
    _progress = engine::Clamp01(progress);
    // The field keeps the true value and the bar gets the minimum: 0 is stored as 0 but drawn as
    // 0.001.
    _progressBar->SetPercentage(std::max(_progress, LEAST_SHOWN));
}

void HangarDeliverBox::SetRemain(std::int64_t seconds) {
    // Zero is shown here, whereas HangarRentingBox::SetRemain ignores it.
    if (seconds >= 0) _lblTimeRemain->SetText(Clock::GetTimerString(seconds));
}

void HangarDeliverBox::SetActiveBtnDeliverFree(bool isActive) {
    if (_btnDeliverFree) _btnDeliverFree->SetActive(isActive);
}

void HangarDeliverBox::OnDeliverFreeClick() {
    _messageBrokerHangar->Publish(FromHangarDeliverBoxMessage{FromHangarDeliverBoxMessage::ButtonType::btnDeliverFree});
}
