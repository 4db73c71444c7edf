/*
 * Asks in each frame whether a beep is due and starts the Beep routine unless one is running; the
 * routine then keeps its own pace and ends by itself once IsDue turns false.
 */
#include "game/features/battle/core/BattleController.h"
#include "game/features/battle/sound/BattleSoundManager.h"

/// Beeps through the last ten seconds of a battle, and twice as fast through the last five.
class CountdownBeep : public engine::Component {
public:
    static constexpr int COUNTDOWN_REMAINING_TIME_MIN = 5, COUNTDOWN_REMAINING_TIME_MAX = 10;
    static constexpr float BEEP_FREQUENCY_MIN = .5f, BEEP_FREQUENCY_MAX = 1;  // seconds between two beeps

    void PlayCountdownSound() {
        if (!_beeping.IsRunning() && IsDue()) _beeping = Beep();
    }
    void StopCountdownSound() { _beeping.Stop(); }

protected:
    void OnFrame() override { PlayCountdownSound(); }

private:
    static bool IsDue();
    engine::Routine Beep();

    engine::AudioClipPointer _timerTickSound;
    engine::Routine _beeping;
};

COMPONENT(CountdownBeep, _timerTickSound);

bool CountdownBeep::IsDue() {
    if (!BattleController::MyVehicle()) return false;
    const int remaining = BattleController::TimeRemaining();
    // Zero is excluded, so the beeping ends with the clock: 10 and 1 are due, 11 and 0 are not.
    return remaining >= 1 && remaining <= COUNTDOWN_REMAINING_TIME_MAX;
}

engine::Routine CountdownBeep::Beep() {
    while (IsDue()) {
        BattleSoundManager::PlaySimpleSound(_timerTickSound);
        // Read anew for each beep: at 6 the wait is 1 second, at 5 it is .5.
        const bool isUrgent = BattleController::TimeRemaining() <= COUNTDOWN_REMAINING_TIME_MIN;
        co_await engine::Seconds(isUrgent ? BEEP_FREQUENCY_MIN : BEEP_FREQUENCY_MAX);
    }
}
