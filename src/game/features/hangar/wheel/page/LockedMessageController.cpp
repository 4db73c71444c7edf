#include "game/features/hangar/wheel/page/LockedMessageController.h"

using enum WheelState;

COMPONENT(LockedMessageController, _lockedMessage);

void LockedMessageController::Subscribe(WheelOfFortuneData& data) {
    data.SubscribeToChangeWheelState(engine::On<&LockedMessageController::OnWheelStateChanged>(this));
    OnWheelStateChanged(RewardReceived);
}

void LockedMessageController::OnWheelStateChanged(WheelState state) {
    if (state != Unavailable && state != ReadyToSpin && state != WaitingNextAttempt && state != RewardReceived) return;
    if (!Has(bool(_lockedMessage), "lockedMessage", "OnWheelStateChanged")) return;
    Guarded("OnWheelStateChanged",
            [this] { _lockedMessage->SetActive(WheelOfFortuneData::Instance->GetLeftAttempts() == 0); });
}
