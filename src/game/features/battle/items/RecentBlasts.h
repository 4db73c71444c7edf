#pragma once
#include "game/features/events/EventSenders.h"

class ConsumableInfo;
class Landmine;
class VehicleController;

/// The mines and grenades of other players that lie in the battle or were there a moment ago. Their owners' games
/// report whom they have hurt, and a player believes only what such an item explains.
class RecentBlasts {
public:
    /// Called when an item disappears, which is before the hits of its blast arrive.
    static void Note(const Landmine& item);
    /// Whether an item that this player has made, or a bot's if he is the master, can have done that. Each hurts a unit
    /// only once.
    static bool Explain(const VehicleController& victim, int damage, EventSender sender);

private:
    struct Item {
        int viewId = 0;
        int creator = 0;  // a bot's item stays with the player who was the master then
        bool isBots = false;
        glm::vec3 position{0};
        std::shared_ptr<const ConsumableInfo> consumable;
        double time = 0;
        std::set<int> victims;

        bool Reaches(const VehicleController& victim, int damage) const;
    };

    static void Refresh(const Landmine& item);

    static inline engine::PerRun<std::vector<Item>> _items;
};
