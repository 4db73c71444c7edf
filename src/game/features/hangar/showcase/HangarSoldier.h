#pragma once
#include "engine/Engine.h"

/// Marks an object of the showcase as a soldier's model.
class HangarSoldier : public engine::Component {
public:
    /// The object "Soldiers", below which the models stand; null if the scene has none.
    static engine::SceneObject* Root();
    /// The marks below the root, also those of hidden models.
    static std::vector<HangarSoldier*> All();

    /// Whether the hangar's current weapon is in his hands.
    bool HoldsWeapon() const;
};
