/*
 * Runs the gold rush, a pot that one player carries until it is dropped or collected. Stakes are
 * sent to the master, who adds them up and writes the pot, its leader and the award permission to
 * the room's properties; the static setters bring such values into this client's fields and
 * displays. When the leader's time runs out he collects the pot himself if permitted, otherwise it
 * is dropped, and it is also dropped when he leaves. A stake of 0 means that no rush is running.
 */
#include "game/features/battle/pickups/GoldRush.h"

#include "game/features/battle/core/BattleController.h"
#include "game/features/battle/hud/TopPanelValues.h"
#include "game/features/battle/hud/marks/TankIndicators.h"
#include "game/features/battle/pickups/BonusDispatcher.h"
#include "game/features/battle/units/VehicleController.h"
#include "game/features/events/Dispatcher.h"
#include "game/features/matchmaking/RoomProperties.h"
#include "game/state/profile/ProfileInfo.h"
#include "realtime/Client.h"

using engine::On;
using namespace Novaru::Core::Prices::Common;
using namespace RoomProperties;

COMPONENT(GoldRush);

namespace {
/// Runs while the battle still knows the unit that leaves.
constexpr int DESERTION_PRIORITY = 1;
}  // namespace

void GoldRush::ActivateForBattle(engine::SceneObject& host) {
    // Ends an earlier rush first, so that no second component stays subscribed to the same events.
    Disactivate();
    _instance = &host.Add<GoldRush>();
}

void GoldRush::Disactivate() {
    // The instance is cleared before the object is destroyed, so the static getters already read 0
    // and the setters do nothing during the destruction.
    if (const auto ended = std::exchange(_instance, nullptr)) ended->Destroy();
}

void GoldRush::OnWake() {
    Dispatcher::Subscribe(EventId::GoldRushPlayerStakes, On<&GoldRush::OnPlayerStakes>(this));
    Dispatcher::Subscribe(EventId::TankOutOfTime, On<&GoldRush::OnVehicleOutOfTime>(this));
    Dispatcher::Subscribe(EventId::TankLeftTheGame, On<&GoldRush::OnVehicleLeft>(this), DESERTION_PRIORITY);
    Dispatcher::Subscribe(EventId::NowImMaster, On<&GoldRush::DropDesertedPot>(this));
    _client->onJoinedRoom.Add(On<&GoldRush::OnJoinedRoom>(this));
}

/// A joiner takes over the running pot: he may become its master.
void GoldRush::OnJoinedRoom() {
    const realtime::Table& properties = _client->CurrentRoom()->CustomProperties();
    // Properties that were never written read as 0 and false, which is an empty pot without a
    // leader.
    SetTotalStake(realtime::ValueOr(properties, STAKE, 0));
    SetLeader(realtime::ValueOr(properties, GOLD_LEADER, 0));
    SetAwardPermission(realtime::ValueOr(properties, AWARD_PERMISSION, false));
}

void GoldRush::SetTotalStake(int gold) {
    if (!_instance) return;
    // A value of 120 becomes 90, and -5 becomes 0.
    _instance->_currentStake = std::clamp(gold, 0, MAX_AWARD);
    TankIndicators::SetGoldRushAward(TotalStake());
    if (TopPanelValues::Instance) TopPanelValues::Instance->SetGoldRushAward(TotalStake());
    if (TotalStake() > 0) return;
    // An empty pot has neither leader nor permission, so passing a stake of 0 here is enough to
    // end the rush on this client.
    SetAwardPermission(false);
    SetLeader(0);
}

void GoldRush::SetLeader(int playerId) {
    if (!_instance) return;
    _instance->_leader = playerId;
    _instance->_desertedAt.reset();  // the master has dropped it
    TankIndicators::SetGoldRushLeader(playerId);
    SwitchOwnSection();
}

void GoldRush::SetAwardPermission(bool isAllowed) {
    if (!_instance) return;
    _instance->_awardPermission = isAllowed;
    SwitchOwnSection();
}

// Both setters call this, because the section depends on the leader and the permission together
// and either may change first.
void GoldRush::SwitchOwnSection() {
    if (TopPanelValues::Instance)
        TopPanelValues::Instance->SwitchGoldRush(Leader() == BattleController::MyPlayerId() && AwardPermission());
}

void GoldRush::PlayerStake(int gold) {
    if (_instance)
        Dispatcher::Send(EventId::GoldRushPlayerStakes, EventInfo_I(gold), Dispatcher::EventTargetType::ToMaster);
}

int GoldRush::FindLeader(const BattleController::ScoreRows& statistics) {
    // Rows compare by score, then kills, then fewer deaths: with 100 points and 5 kills each, 2
    // deaths beat 3, as -2 is greater than -3. Widening before the negation avoids overflow at the
    // smallest int. On a full tie the earlier row stays.
    const auto rank = [](const PlayerStat& row) { return std::tuple(row.score, row.kills, -std::int64_t(row.deaths)); };
    const PlayerStat* best = nullptr;
    for (const auto& [id, row] : statistics)
        if (row->playerId != BattleController::MyPlayerId() && (!best || rank(*row) > rank(*best))) best = row.get();
    return best ? best->playerId : 0;
}

void GoldRush::OnPlayerStakes(int amount) {
    // A stake is ignored while there is at most one unit, as nobody else could carry the pot.
    if (!_client->IsMasterClient() || BattleController::allVehicles->size() <= 1) return;
    const bool wasEmpty = _currentStake == 0;
    // Added as doubles, so a huge amount cannot overflow before the clamp: 80 and 25 give 105,
    // kept as 90. The field changes at once, so that a second stake builds on the first.
    _currentStake = std::clamp(engine::ToInt(double(_currentStake) + amount), 0, MAX_AWARD);
    // The leader is chosen with the first stake only; later ones enlarge the pot he already has.
    if (wasEmpty) _leader = FindLeader(*BattleController::GameStat());
    _client->CurrentRoom()->SetCustomProperties(
        wasEmpty ? realtime::Table{{GOLD_LEADER, _leader}, {AWARD_PERMISSION, false}, {STAKE, _currentStake}}
                 : realtime::Table{{STAKE, _currentStake}});
}

void GoldRush::OnVehicleOutOfTime(int playerId) {
    if (_currentStake == 0 || playerId != _leader) return;
    // The event is handled on every client, so the leader's own one collects, and otherwise
    // GenerateKillBonus leaves the drop to the master. There is no attacker, as nobody has killed
    // him.
    if (_awardPermission) {
        if (_leader == BattleController::MyPlayerId()) CollectAward();
    } else if (const VehicleController* leader = BattleController::FindVehicle(_leader)) {
        BonusDispatcher::GenerateKillBonus(leader, nullptr);
    }
}

void GoldRush::OnVehicleLeft(int playerId) {
    const VehicleController* leader = playerId == _leader ? BattleController::FindVehicle(playerId) : nullptr;
    if (!leader || _currentStake == 0) return;
    // Every client notes the place while the unit can still be found. On the master the pot drops
    // at once; the others keep the place in case they succeed him, until SetLeader clears it.
    _desertedAt = leader->Position();
    DropDesertedPot();
}

/// If the leader was the master, his successor does it.
void GoldRush::DropDesertedPot() {
    // The exchange empties the place as it is read, so the pot drops once even if this is called
    // again. It is reached only on the master, so other clients keep theirs.
    if (_desertedAt && _client->IsMasterClient()) BonusDispatcher::DropPot(_leader, *std::exchange(_desertedAt, {}));
}

// The stake is zeroed last, because the credit and the event both read _currentStake, which
// SetTotalStake overwrites. Without a current room the gold is still credited, and just the
// property is left alone.
void GoldRush::CollectAward() {
    _profileInfo->ReplenishBalance(Price(_currentStake, PriceCurrency::Gold));
    Dispatcher::Send(EventId::GoldAcquired, EventInfo_I(_currentStake));
    if (const auto room = _client->CurrentRoom()) room->SetCustomProperties({{STAKE, 0}});
}
