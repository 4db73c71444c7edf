/*
 * Works out on which layer a unit stands and which layers it may hit or counts as hostile.
 * SetMembership chooses the side, subscribes to the events that can change it and leaves the masks
 * to the next frame. When the player's own unit appears, side, layers and masks are set again in
 * that order, since the masks depend on the layer. Between such resets, events about bot layers
 * add or remove single bits of the enemy mask.
 */
#include "game/features/battle/units/UnitMembership.h"

#include "engine/physics/Collider.h"
#include "engine/physics/LayerMask.h"
#include "game/common/scene/MiscTools.h"
#include "game/features/battle/core/BattleController.h"
#include "game/features/battle/core/StaticContainer.h"
#include "game/features/battle/units/IBotServices.h"
#include "game/features/battle/units/VehicleController.h"
#include "game/features/events/Dispatcher.h"
#include "game/features/matchmaking/IBotRoster.h"
#include "game/features/soldier/SideColor.h"

using namespace engine;

COMPONENT(UnitMembership);

namespace {
// Without a battle controller the answer is no, and everybody counts as an enemy of everybody.
bool IsTeamMode() { return BattleController::Instance && BattleController::Instance->IsTeamMode(); }
int AllPlayersMask() { return LayerMask::Of({"Player", "Friend", "Enemy"}).bits; }
}  // namespace

bool UnitMembership::SetMembership() {
    const VehicleController& unit = Unit();
    if (unit.IsBot() && IBotLayers::Current) {
        _botLayer = IBotLayers::Current->TakeLayer(unit);
        if (_botLayer == 0) {
            if (IBotRoster::Current) IBotRoster::Current->KickBot(unit.PlayerId());
            // Returns before any subscription, so a refused bot gets no events and announces no
            // layer.
            return false;
        }
    }
    ChooseSide();
    Dispatcher::Subscribe(EventId::MainTankAppeared, On<&UnitMembership::OnMainTankAppeared>(this));
    Dispatcher::Subscribe(EventId::NewLayerInTeamMask, On<&UnitMembership::OnNewLayerInTeamMask>(this));
    Dispatcher::Subscribe(EventId::OffLayerInTeamMask, On<&UnitMembership::OnOffLayerInTeamMask>(this));
    // Only bots announce a layer, since players share the three fixed ones. The sender receives
    // this too, but its own team is not hostile, so its mask does not change.
    if (unit.IsBot()) Dispatcher::Send(EventId::NewLayerInTeamMask, EventInfo_II(unit.TeamId(), _ownLayer));
    ResetMasksNextFrame();
    return true;
}

void UnitMembership::ChooseSide() {
    const char* side = Unit().IsMain() ? "Player" : Unit().IsMainsFriend() ? "Friend" : "Enemy";
    // A bot keeps the layer it has taken, whatever its side; the side shows only in its tag and
    // colour.
    _ownLayer = _botLayer != 0 ? _botLayer : Layers::Named(side);
    Owner().SetTag(side);
    if (auto* color = Owner().GetBelow<SideColor>(engine::Inactive::Too)) color->Show(Owner().Tag() != "Enemy");
}

/// Sets the side of units that were in the room before the player's own one: only now it is known whether they are
/// friends.
void UnitMembership::OnMainTankAppeared() {
    ChooseSide();
    ApplyLayers();
    ResetMasks();
}

void UnitMembership::ApplyLayers() {
    const bool isAvailable = Unit().IsAvailable();
    const int away = StaticContainer::ParallelWorldLayer();
    MiscTools::ChangeLayersRecursively(Owner(), isAvailable ? _ownLayer : away);
    // Comes after the recursive change, so that the bumper ends up on its own layer and not on the
    // unit's.
    if (const Collider* bumper = Unit().Bumper())
        bumper->Owner().SetLayer(isAvailable ? Layers::Named("TankBumper") : away);
}

// ---- masks

Routine UnitMembership::ResetMasksNextFrame() {
    co_await NextFrame();
    ResetMasks();
}

void UnitMembership::ResetMasks() {
    const int allButOwn = ~Layers::MaskOf(_ownLayer);
    _enemyLayerMask = PlayerEnemies() | BotEnemies();
    _hitMask = BattleLayers::HitMask();
    // The own layer is cut out only for the player's unit and for bots. Other players' units share
    // a layer with their whole side, so cutting it would spare all of that side.
    if (Unit().IsMain() || Unit().IsBot()) _hitMask &= allButOwn;
    _othersLayerMask = (AllPlayersMask() | BattleLayers::BotsCommonMask()) & allButOwn;
}

int UnitMembership::PlayerEnemies() const {
    if (Unit().IsMain()) return StaticContainer::EnemyLayerMask();
    if (!IsTeamMode()) return AllPlayersMask();
    // Sides are named from the local player's view: his friends have the same enemies as he, while
    // for an enemy unit the hostile ones are "Player" and "Friend".
    return Unit().IsMainsFriend() ? StaticContainer::EnemyLayerMask() : LayerMask::Of({"Player", "Friend"}).bits;
}

int UnitMembership::BotEnemies() const {
    if (!IsTeamMode()) return BattleLayers::BotsCommonMask() & ~Layers::MaskOf(_ownLayer);
    // The teams are numbered 0 and 1, so 1 minus the own team is the other one.
    return IBotLayers::Current ? IBotLayers::Current->GetBotsLayerMaskForTeam(1 - Unit().TeamId()) : 0;
}

void UnitMembership::OnNewLayerInTeamMask(const TeamLayerEvent& teamAndLayer) {
    _enemyLayerMask |= MaskIfHostile(teamAndLayer);
}

void UnitMembership::OnOffLayerInTeamMask(const TeamLayerEvent& teamAndLayer) {
    // Clears just the bits of that layer; for a friendly layer the mask is 0 and nothing changes.
    _enemyLayerMask &= ~MaskIfHostile(teamAndLayer);
}

/// Each client assigns the layers by itself, so events from other clients about them are ignored.
int UnitMembership::MaskIfHostile(const TeamLayerEvent& teamAndLayer) const {
    const bool isHostile = !Dispatcher::RemoteSender() && IsTeamMode() && teamAndLayer.teamId != Unit().TeamId();
    return isHostile ? Layers::MaskOf(teamAndLayer.layer) : 0;
}
