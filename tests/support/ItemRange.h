/*
 * Extends the firing range with a stocked inventory and shortcuts for using, placing and finding
 * battle items. The base is started in the hangar so that the slots and delays can be set before
 * the battle opens. After that, the helpers work on the player's own unit and on guests added as
 * targets.
 */
#pragma once

#include "game/features/battle/items/BattleItem.h"
#include "game/features/battle/units/effects/UnitConsumables.h"
#include "game/state/config/GameData.h"
#include "game/state/profile/BattleInventory.h"
#include "realtime/objects/NetworkObjects.h"
#include "support/FiringRange.h"

/// A firing range to which the player has brought consumables.
class ItemRange : public FiringRange {
public:
    /// Ids of the catalogue.
    static constexpr int MEDKIT = 1, GRENADE = 2, LANDMINE = 3, SHIELD = 4, TURRET = 7, TURRET_DRONE = 8,
                         EXPLOSIVE_DRONE = 9;

    explicit ItemRange(BattleInventory::Slots slots = {GRENADE, LANDMINE, TURRET}, Mode mode = Mode::Deathmatch)
        : FiringRange(mode, Start::InHangar) {
        *BattleInventory::battleInventoryList = slots;
        // Gives the whole catalogue the same short first delay. It has to be done before Open, as
        // the slots are.
        for (auto& [id, consumable] : Get<GameData>().consumableInfos) consumable.firstDelay = .5f;
        Open();
    }

    bool Use(int id) { return Me().Part<UnitConsumables>().UseConsumable(id); }
    /// An item of the player's at any place.
    template <class T> engine::Ref<T> Place(const char* name, int id, glm::vec3 position) {
        // Creates the item directly in the player's name, without going through Use.
        return BattleItem::Create(Get<realtime::NetworkObjects>(), name, Me(), id, position)->Get<T>();
    }
    template <class T> static engine::Ref<T> Find() { return engine::Scenes::Current().Root().GetBelow<T>(); }
    // Measured from the fixed PLACE and not from where the player stands now; only the direction
    // follows him.
    glm::vec3 Ahead(float metres) { return PLACE + Me().Owner().Forward() * metres; }
    Guest& AddAt(glm::vec3 position, const std::string& name = "Target", int teamId = 0) {
        Guest& guest = AddTarget(name, teamId);
        MoveTo(guest, position);
        return guest;
    }
    void MoveTo(const Guest& guest, glm::vec3 position) {
        UnitOf(guest).Owner().SetWorldPosition(position);
        Run(.1);
    }
    void AddWall(glm::vec3 position) {
        // The box is 10 high with its centre 5 up, so it reaches from the given position to 10
        // above it. Taking the player's rotation sets its 30 wide side across his view.
        auto& wall = Load("wall: BoxCollider center=0,5,0 size=30,10,0.1");
        wall.SetWorldPosition(position);
        wall.SetWorldRotation(Me().Owner().WorldRotation());
    }
};
