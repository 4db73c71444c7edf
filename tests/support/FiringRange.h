#pragma once

#include "game/features/battle/weapons/FirearmsController.h"
#include "support/Battle.h"

/// A battle in which the player stands armed on an empty floor above the map.
class FiringRange : public Battle {
public:
    static constexpr glm::vec3 PLACE{0, 40, 0};

    explicit FiringRange(Mode mode = Mode::Deathmatch, Start start = Start::InBattle);
    /// For a range that was started in the hangar.
    void Open();

    SoldierController& Soldier() { return dynamic_cast<SoldierController&>(Me()); }
    FirearmsController& Firearm() { return Me().Part<FirearmsController>(); }
    /// A guest with an armed soldier, who stands aside on the floor.
    Guest& AddTarget(const std::string& name = "Target", int teamId = 0);

    /// The point on the line of sight that lies so far beyond the soldier.
    glm::vec3 UnderSight(float distance);
    /// Moves a unit so that one of its points, such as its AimPoint, comes under the sight.
    void PutUnderSight(VehicleController& unit, const glm::vec3& itsPoint, float distance = 10);

    void SetTrigger(bool isHeld);
    void FireFor(double seconds);
    /// One shot, and time for its hit to arrive.
    void Click();
    /// The hits that a guest has been sent.
    static std::vector<EventInfo_IIIIV> HitsOn(const Guest& guest);
};
