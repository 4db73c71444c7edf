/*
 * Keeps a growing pool of blocks and a map from player id to the block bound to that player, and
 * passes battle events on through that map. AddIndicator takes a free block, binds it to a unit
 * and files it under the unit's id; RemoveIndicator frees it for the next unit. Handlers that
 * concern one player find his block with GetIndicator, which also filters out blocks that have
 * lost their unit. The gold rush's leader and pot are held here as well as on a block, so they
 * survive when the leader has no block yet.
 */
#include "game/features/battle/hud/marks/TankIndicators.h"

#include "engine/physics/Physics.h"
#include "game/features/battle/combat/BattleKills.h"
#include "game/features/battle/core/BattleController.h"
#include "game/features/battle/hud/marks/ChatBubble.h"
#include "game/features/battle/hud/marks/TankIndicator.h"
#include "game/features/battle/units/VehicleController.h"
#include "game/features/events/Dispatcher.h"
#include "game/state/project/GameIdentity.h"

using namespace engine;

COMPONENT(TankIndicators, _tankIndicatorPrefab);

namespace {
constexpr int MAX_INDICATORS_COUNT = 10;
constexpr int BEFORE_KILLS_ARE_CREDITED = 2;  // which forgets the last offender
constexpr float FRIEND_RAY_LENGTH = 200;
constexpr double RESHOW_DELAY = 2.4;

void Show(TankIndicator& indicator, bool isShown) {
    indicator.SetHidden(!isShown);
    indicator.SetEnabled(isShown);
}

// True if the ray from one weapon towards the other meets anything within FRIEND_RAY_LENGTH. What
// it meets is not compared with `to`.
bool RayHits(const VehicleController& from, const VehicleController& to) {
    const glm::vec3 direction = Normalized(to.WeaponPosition() - from.WeaponPosition());
    return Physics::Current().Raycast(from.WeaponPosition(), direction, FRIEND_RAY_LENGTH).has_value();
}
}  // namespace

void TankIndicators::OnWake() {
    Dispatcher::Subscribe(EventId::MainTankAppeared, On<&TankIndicators::OnMainTankAppeared>(this));
    Dispatcher::Subscribe(EventId::TeamChange, On<&TankIndicators::Colorize>(this));
    Dispatcher::Subscribe(EventId::TankJoinedBattle, On<&TankIndicators::OnVehicleReturned>(this));
    Dispatcher::Subscribe(EventId::TankRespawned, On<&TankIndicators::OnVehicleReturned>(this));
    Dispatcher::Subscribe(EventId::TankOutOfTime, On<&TankIndicators::OnVehicleOutOfTime>(this));
    Dispatcher::Subscribe(EventId::TankHealthChanged, On<&TankIndicators::OnHealthChanged>(this));
    // The revenge check in OnVehicleKilled reads BattleKills::LastOffender, so this handler has to
    // run while that is still remembered.
    Dispatcher::Subscribe(EventId::TankKilled, On<&TankIndicators::OnVehicleKilled>(this), BEFORE_KILLS_ARE_CREDITED);
    Dispatcher::Subscribe(EventId::HideEnemy, On<&TankIndicators::OnHideEnemy>(this));
    Dispatcher::Subscribe(EventId::ShowEnemy, On<&TankIndicators::OnShowEnemy>(this));
    // The blocks are copies of the prefab, so asking it once settles for the whole pool whether
    // SetupChatMessage and SetupUsedConsumable have something to show in.
    if (_tankIndicatorPrefab->HasChatBubble())
        Dispatcher::Subscribe(EventId::BattleChatCommand, On<&TankIndicators::OnChatCommand>(this));
    if (_tankIndicatorPrefab->HasConsumableHolder())
        Dispatcher::Subscribe({EventId::ConsumableUsed, EventId::BotConsumableUsed},
                              On<&TankIndicators::OnConsumableUsed>(this));
}

// ---- the pool

void TankIndicators::FillingPoolTankIndicator() {
    for (int count = 0; count < MAX_INDICATORS_COUNT; ++count) {
        SceneObject& block = _instance->_tankIndicatorPrefab->Owner().CopyTo(_instance->Owner());
        block.SetName("XXXXXXXXXXXXXX");
        block.SetActive(true);
        _instance->_tankIndicatorsPool.emplace_back(block.Get<TankIndicator>());
    }
}

TankIndicator& TankIndicators::GiveMeFreeIndicator() {
    // A block can lose its unit while its entry remains. Such entries go first: otherwise the
    // block could be handed to a new unit while the old player id still led to it.
    std::erase_if(_indicators, [](const auto& entry) { return !entry.second->Vehicle(); });
    for (const auto& block : _tankIndicatorsPool)
        if (!block->Vehicle()) return *block;
    FillingPoolTankIndicator();
    // The pool has just gained ten blocks without a unit, so the second pass finds one and the
    // recursion ends there.
    return GiveMeFreeIndicator();
}

TankIndicator* TankIndicators::GetIndicator(int playerId) {
    if (!_instance) return nullptr;
    // Uses find and not the index operator, which would add an empty entry for each unknown
    // player.
    const auto found = _instance->_indicators.find(playerId);
    return found != _instance->_indicators.end() && found->second && found->second->Vehicle() ? found->second.Get()
                                                                                              : nullptr;
}

// The same unit gets its block back untouched, without a second ReStart. The id is filed before
// the block is set up, and a new block starts out shown just for a living friend in a team mode.
TankIndicator& TankIndicators::AddIndicator(VehicleController& unit) {
    if (TankIndicator* taken = GetIndicator(unit.PlayerId())) {
        if (taken->Vehicle() == &unit) return *taken;
        throw std::invalid_argument(fmt::format("player {} has an indicator already", unit.PlayerId()));
    }
    TankIndicator& block = _instance->GiveMeFreeIndicator();
    _instance->_indicators[unit.PlayerId()] = &block;
    block.ReStart(unit);
    // Comes after ReStart, which wipes what the block showed before. A leader who gets his block
    // late receives the pot here, since SetGoldRushLeader found no block to put it on.
    if (unit.PlayerId() == _instance->_goldLeaderId) block.SetAward(_instance->_goldRushAward);

    const VehicleController* own = BattleController::MyVehicle();
    const bool isFriendly =
        own && BattleController::Instance->IsTeamMode() && own->TeamId() == unit.TeamId() && unit.IsAlive();
    // A friend's block is enabled even if the ray check below leaves it hidden. For other units it
    // is off on both counts until OnShowEnemy turns it on.
    block.SetEnabled(isFriendly);
    block.SetHidden(!isFriendly || !RayHits(*own, unit));
    return block;
}

void TankIndicators::RemoveIndicator(int playerId) {
    TankIndicator* block = GetIndicator(playerId);
    if (!block) return;
    block->Release();
    _instance->_indicators.erase(playerId);
}

// The pool is emptied before the first object is destroyed, and the map before that, so no lookup
// can reach a block that is going away.
void TankIndicators::DestroyAllIndicators() {
    _instance->_indicators.clear();
    for (const auto& block : std::exchange(_instance->_tankIndicatorsPool, {})) block->Owner().Destroy();
}

// ---- the battle's events

void TankIndicators::TargetTakesHit(int damage, int victimId) {
    if (TankIndicator* block = GetIndicator(victimId)) block->AnimateLblPopupDamage(damage);
}

void TankIndicators::SetGoldRushAward(int award) {
    _instance->_goldRushAward = award;
    if (TankIndicator* leader = GetIndicator(_instance->_goldLeaderId)) leader->SetAward(award);
}

// The exchange stores the new leader and yields the former one, whose award is cleared first. With
// a pot of 500 and a change from player 3 to 7, block 3 gets 0 and then block 7 gets 500. If the
// leader stays the same, his block is cleared and set again.
void TankIndicators::SetGoldRushLeader(int playerId) {
    if (TankIndicator* former = GetIndicator(std::exchange(_instance->_goldLeaderId, playerId))) former->SetAward(0);
    SetGoldRushAward(_instance->_goldRushAward);
}

// Applies the stored leader and pot again, and recolours the blocks, since sides are judged
// relative to the player's own unit.
void TankIndicators::OnMainTankAppeared() {
    SetGoldRushLeader(_goldLeaderId);
    Colorize();
}

void TankIndicators::Colorize() {
    for (const auto& [playerId, block] : _indicators)
        if (block->Vehicle()) block->Colorize();
}

void TankIndicators::OnVehicleReturned(int playerId) {
    if (TankIndicator* block = GetIndicator(playerId)) block->RestoreIndicatorProp();
}

void TankIndicators::OnVehicleOutOfTime(int playerId) { RemoveIndicator(playerId); }

void TankIndicators::OnHealthChanged(const HealthEvent& health) {
    if (TankIndicator* block = GetIndicator(health.playerId)) block->RedrawHealthBar(health.armor);
}

/// Marks the unit that has killed the player, until he has killed it in return.
void TankIndicators::OnVehicleKilled(const KillEvent& kill) {
    const auto [victimId, killerId] = kill;
    const int ownId = BattleController::MyPlayerId();
    // Must be read before the kill is credited, because crediting it forgets the last offender.
    const bool isRevenge = killerId == ownId && victimId == BattleKills::LastOffender();
    // Suicides, and kills that neither hit the player nor avenge him, leave the marks as they are.
    if (victimId == killerId || (victimId != ownId && !isRevenge)) return;
    // One loop serves both cases. If player 5 kills the player, block 5 gets the mark and the
    // others lose it. On revenge the killer is the player himself, whose id matches no other
    // unit's block, so the marks all go out.
    for (const auto& [playerId, block] : _indicators) block->ShowKillerMark(playerId == killerId);
}

void TankIndicators::OnHideEnemy(int playerId) {
    if (TankIndicator* block = GetIndicator(playerId)) Show(*block, false);
}

void TankIndicators::OnShowEnemy(int playerId) {
    // Without a block the event would be lost, so ReShowEnemy tries once more later.
    if (TankIndicator* block = GetIndicator(playerId)) Show(*block, true);
    else if (Owner().IsActiveInScene()) ReShowEnemy(playerId);
}

/// A unit can be seen before it has a block.
Routine TankIndicators::ReShowEnemy(int playerId) {
    co_await Seconds(RESHOW_DELAY);
    // Looked up after the wait, since the block may have been added in the meantime. The unit may
    // also have gone out of sight, hence the check of visibleEnemies below.
    TankIndicator* block = GetIndicator(playerId);
    if (block && BattleController::visibleEnemies->contains(playerId)) Show(*block, true);
}

void TankIndicators::OnChatCommand(const EventInfo_U& command) {
    const auto message = ChatBubble::ReadCommand(command);
    // An event that ReadCommand cannot turn into a message gives no block, and is dropped with
    // those of players who have none.
    TankIndicator* block = message ? GetIndicator(message->photonPlayerId) : nullptr;
    if (block && !block->Vehicle()->IsBot() && !block->Hidden()) block->SetupChatMessage(*message);
}

void TankIndicators::OnConsumableUsed(const ConsumableEvent& use) {
    TankIndicator* block = GetIndicator(use.playerId);
    if (!block || block->Hidden()) return;
    // Consumables used by bots are shown in one game alone; elsewhere they are dropped.
    if (block->Vehicle()->IsBot() && !GameIdentity::IsGame(GameIdentity::Game::Vantorra)) return;
    // Stamped with real time, the clock that showingTime is kept in.
    block->SetupUsedConsumable({use.playerId, use.consumableId, Time().real});
}
