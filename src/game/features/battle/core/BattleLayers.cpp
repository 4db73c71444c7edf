/*
 * Turns layer names into the masks and numbers that a battle's queries take. The masks nest:
 * HitMask contains CommonVehicleMask, which contains BotsCommonMask, so a layer added to an inner
 * mask reaches the outer ones too.
 */
#include "game/features/battle/core/BattleLayers.h"

#include "game/common/scene/MiscToolsCommon.h"

using MiscToolsCommon::GetLayerMask;

// The layers are fixed in the project's file, so each mask is computed once.

int BattleLayers::HitMask() {
    static const int MASK = GetLayerMask({"Default", "Terrain"}) | CommonVehicleMask();
    return MASK;
}

int BattleLayers::CommonVehicleMask() {
    static const int MASK = GetLayerMask({"Player", "Enemy", "Friend", "Landmine", "Turret"}) | BotsCommonMask();
    return MASK;
}

int BattleLayers::BotsCommonMask() {
    static const int MASK = GetLayerMask({"Bot1", "Bot2", "Bot3", "Bot4", "Bot5", "Bot6", "Bot7", "Bot8", "Bot9"});
    return MASK;
}

int BattleLayers::TerrainLayerMask() { return engine::Layers::MaskOf(engine::Layers::Named("Terrain")); }

// This and the next two return a layer's number, not a mask, so they cannot be combined with the
// masks above as they are.
int BattleLayers::ParallelWorldLayer() { return engine::Layers::Named("ParallelWorld"); }

int BattleLayers::PlayerLayer() { return engine::Layers::Named("Player"); }

int BattleLayers::EnemyLayer() { return engine::Layers::Named("Enemy"); }
