#pragma once

/// The layers of a battle, and the masks that its queries use.
struct BattleLayers {
    /// What shots and aiming rays can hit.
    static int HitMask();
    /// What explosions can damage.
    static int CommonVehicleMask();
    static int BotsCommonMask();
    static int TerrainLayerMask();

    /// The layer of objects that are out of the fight.
    static int ParallelWorldLayer();
    static int PlayerLayer();
    static int EnemyLayer();
};
