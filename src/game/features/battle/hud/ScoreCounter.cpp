/*
 * Collects the battle's figures for units that this client owns and keeps the running scores of
 * both teams. Kills, deaths and score reach a unit's published properties through one adding
 * helper, which drops foreign units. The player's own kills first gather in a counter, which a
 * repeating call or a settling of his row empties. Team scores live in shared values, and each
 * change to them is announced through the global broker.
 */
#include "game/features/battle/hud/ScoreCounter.h"

#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/ScoreMessages.h"
#include "game/features/battle/core/BattleController.h"
#include "game/features/battle/hud/TopPanelValues.h"
#include "game/features/battle/units/VehicleController.h"

COMPONENT(ScoreCounter);

using StatisticKey = VehicleController::StatisticKey;

namespace {
constexpr float KILLS_INTERVAL = 1.5f;
/// Anybody can write a bot's figures into the room; larger ones are not believed.
constexpr int MOST = 1'000'000'000;

/// Adds to what was published last, since the unit's row follows only when the server has confirmed that.
template <class Number> void Add(VehicleController& unit, StatisticKey key, Number amount) {
    if (!unit.IsMine()) return;
    Number total = amount;
    if (const realtime::Value* published = unit.Published(key)) {
        if (const int* whole = published->As<int>()) total = Number(engine::Clamp(*whole, -MOST, MOST)) + amount;
        if (const float* fraction = published->As<float>(); fraction && std::abs(*fraction) < float(MOST))
            total = Number(*fraction) + amount;
    }
    unit.SetCustomProperties(key, total);
}

bool IsScored() {
    using enum BattleController::GameMode;
    const auto battle = BattleController::Instance;
    return battle && (battle->BattleMode() == Team || battle->BattleMode() == Deathmatch);
}
}  // namespace

void ScoreCounter::OnWake() {
    _instance = this;
    *FriendTeamScore = *EnemyTeamScore = 0;
    engine::CallRepeatedly(engine::On<&ScoreCounter::PublishMyKills>(this), KILLS_INTERVAL, KILLS_INTERVAL);
}

void ScoreCounter::DeathInto(VehicleController& unit, int amount) {
    if (IsScored()) Add(unit, StatisticKey::Deaths, amount);
}

void ScoreCounter::KillInto(VehicleController& unit, int amount) {
    // Without an instance there is no counter to gather in, so the own unit's kills are published
    // directly too.
    if (_instance && &unit == BattleController::MyVehicle()) ++_instance->_myKills;
    else Add(unit, StatisticKey::Kills, amount);
}

void ScoreCounter::ScoreInto(VehicleController& unit, float amount) {
    if (IsScored() && BattleController::MyVehicle() && amount != 0) Add(unit, StatisticKey::Score, amount);
}

void ScoreCounter::PublishMyKills() {
    VehicleController* own = BattleController::MyVehicle();
    // The exchange empties the counter as it is read, so no kill is added twice: 5 published and 3
    // waiting give 8.
    if (own && _myKills > 0) Add(*own, StatisticKey::Kills, std::exchange(_myKills, 0));
}

void ScoreCounter::SettleMyRow() {
    VehicleController* own = BattleController::MyVehicle();
    if (!_instance || !own) return;
    _instance->PublishMyKills();
    const realtime::Value* published = own->Published(StatisticKey::Kills);
    if (const int* kills = published ? published->As<int>() : nullptr) own->Statistics().kills = *kills;
    const int score = engine::ToInt(TopPanelValues::Instance->Exp());
    // The row takes the new score while the team gets only the difference: going from 40 to 55
    // adds 15, and a repeated call adds 0.
    RecalcTeamScore(own->TeamId(), float(score) - float(std::exchange(own->Statistics().score, score)));
}

void ScoreCounter::RecalcTeamScore(int teamId, float delta) {
    const VehicleController* own = BattleController::MyVehicle();
    if (!_instance || !own || !BattleController::Instance->IsTeamMode()) return;
    (teamId == own->TeamId() ? *FriendTeamScore : *EnemyTeamScore) += delta;
    _instance->_messageBrokerGlobal->Publish(Novaru::Global::Messages::TeamScoreChangedMessage{});
}
