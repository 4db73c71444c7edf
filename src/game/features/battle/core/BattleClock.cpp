/*
 * Counts the battle's time twice, by frame time and by the network clock, and compares the second
 * with the duration. While it runs and the connection is in battle, each frame adds to both
 * counts, then may end the battle or offer to prolong it. Prolonging lowers the elapsed counts
 * instead of raising the duration. One flag says whether the offer may still appear, another
 * whether it is up.
 */
#include "game/features/battle/core/BattleClock.h"

#include "game/features/battle/connection/BattleConnectManager.h"
#include "game/features/battle/core/BattleController.h"
#include "game/features/battle/hud/StatTable.h"
#include "game/features/battle/hud/TopPanelValues.h"
#include "game/features/battle/pickups/GoldRush.h"
#include "game/features/battle/units/VehicleController.h"
#include "game/features/events/Dispatcher.h"
#include "game/features/report/BattleTaskAction.h"
#include "game/state/config/GameData.h"
#include "game/state/config/rules/GameRules.h"
#include "game/state/profile/AccountKey.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/state/project/GameManager.h"
#include "realtime/Client.h"

using namespace Novaru::Core::Prices::Common;

COMPONENT(BattleClock);

namespace {
constexpr const char* TIME_ONLINE_KEY = "TimeOnline";
/// With fewer seconds left, the offer is withdrawn.
constexpr double LAST_CALL_SECONDS = 3;
constexpr double LONGEST_BATTLE = 10'000;
}  // namespace

void BattleClock::OnWake() {
    // An infinite duration is never reached and its remainder stays above ProlongTimeShow, so the
    // tutorial neither times out nor makes an offer.
    _battleDuration = _profileInfo->IsBattleTutorial() ? INFINITY : _gameData->rules.battleDuration;
    Dispatcher::Subscribe(EventId::GoldAcquired, engine::On<&BattleClock::RearmProlongOffer>(this));
}

void BattleClock::OnDestroyed() { AddTimeOnline(_timeInBattleLocal); }

int BattleClock::TimeRemaining() const {
    // Infinity has no int value, so it is answered before the conversion.
    if (std::isinf(_battleDuration)) return std::numeric_limits<int>::min();
    return engine::ToInt(_battleDuration - _timeInBattlePhoton);
}

void BattleClock::OnFrame() {
    // Read before the early return, so that the previous time stays current while the clock stands
    // still. Otherwise the whole pause would arrive as one step.
    const double networkStep = DeltaTimePhoton();
    const auto connection = Disconnect::BattleConnectManager::Instance;
    if (!_isRunning || !connection || !connection->InBattle()) return;
    _timeInBattleLocal += engine::Time().delta;
    _timeInBattlePhoton += networkStep;

    if (!BattleController::PlayerInBattle()) return;
    if (_timeInBattlePhoton >= _battleDuration) BattleController::EndBattle(EndBattleCause::Timeouted);
    else UpdateProlongOffer();
}

/// A jump of the shared clock adds nothing.
double BattleClock::DeltaTimePhoton() {
    const double previous = std::exchange(_previousPhotonTime, _client->Time());
    const double step = _previousPhotonTime - previous;
    // The first call finds -1 and yields 0. After that, 100.00 to 100.02 yields 0.02, while a leap
    // in either direction beyond reconnectTimeout yields 0.
    return previous <= 0 || std::abs(step) > _gameData->rules.reconnectTimeout ? 0 : step;
}

void BattleClock::UpdateProlongOffer() {
    const VehicleController* unit = BattleController::MyVehicle();
    const double remaining = _battleDuration - _timeInBattlePhoton;
    if (remaining < LAST_CALL_SECONDS) return HideProlongOffer();

    const GameRules& rules = _gameData->rules;
    if (!unit || !_mayShowCriticalTime || !rules.IsProlongTimeEnabled || remaining > rules.ProlongTimeShow) return;
    if (StatTable::State() == StatTable::TableState::ExitWaiting) return;
    // The chance is used up even if the player cannot pay; GoldAcquired or a prolonging can renew
    // it.
    _mayShowCriticalTime = false;
    if (CanPayProlonging() && !unit->DoubleExperience()) SetOffered(true);
}

void BattleClock::SetOffered(bool isOffered) {
    _isProlongOffered = isOffered;
    if (TopPanelValues::Instance) TopPanelValues::Instance->ShowCriticalTime(isOffered, _currentProlongPrice);
}

void BattleClock::HideProlongOffer() {
    if (_isProlongOffered) SetOffered(false);
}

void BattleClock::RearmProlongOffer() {
    // An offer that is already up is left alone; otherwise the flag depends on whether the current
    // price is affordable.
    if (!_isProlongOffered) _mayShowCriticalTime = CanPayProlonging();
}

bool BattleClock::CanPayProlonging() const {
    return _profileInfo->CanBuy(Price(_currentProlongPrice, PriceCurrency::Gold));
}

void BattleClock::ProlongGameForMoney() {
    const int paid = _currentProlongPrice;
    // Raised before AnnounceProlonging, so that the next offer is judged by the new price.
    _currentProlongPrice = engine::ToInt(double(paid) * GameManager::PROLONG_PRICE_INCREASE_RATIO);
    const float seconds = _gameData->rules.prolongTimeAddition;
    // Makes up for the subtraction below, because OnDestroyed books the local count: 200 s played
    // less 60 leaves 140, and the 60 booked here restore 200.
    AddTimeOnline(seconds);
    _timeInBattleLocal -= seconds;
    _timeInBattlePhoton -= seconds;
    // Integer division rounds down: a price of 5 stakes 2.
    GoldRush::PlayerStake(paid / 2);
    AnnounceProlonging();
    AdvanceTask(BattleTaskAction::Prolong);
}

void BattleClock::ProlongGameForFree(float seconds) {
    // The counts stop at 0, so 60 free seconds after 30 played restore just the full duration.
    for (double* time : {&_timeInBattleLocal, &_timeInBattlePhoton})
        *time = engine::Clamp(*time - seconds, 0, LONGEST_BATTLE);
    AnnounceProlonging();
}

void BattleClock::AnnounceProlonging() {
    // Hiding comes first, since RearmProlongOffer does nothing while an offer is up.
    HideProlongOffer();
    RearmProlongOffer();
    Dispatcher::Send(EventId::GameProlonged);
}

void BattleClock::AddTimeOnline(double seconds) {
    const std::string key = AccountPreference(*_profileInfo, TIME_ONLINE_KEY);
    // Adds to an existing total; without a stored key nothing is written.
    if (_preferences->HasKey(key)) _preferences->SetFloat(key, _preferences->GetFloat(key) + float(seconds));
}
