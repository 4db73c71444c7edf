/*
 * Holds the rules of squads and maps each option key to its member. The table separates the
 * options that keep their last value when the key is missing from those that are read afresh.
 */
#pragma once
#include "game/common/prices/Price.h"
#include "game/state/config/TableSection.h"

namespace Novaru::Core::Engine {

/// The rules of squads.
class PlatoonsGroup : public TableSection<PlatoonsGroup> {
public:
    PlatoonsGroup() : TableSection("Platoons") {}

    // Squads are off until a section switches them on, and a later section without the key does
    // not switch them off.
    bool IsEnabled = false;
    bool IsOnlyFriends = false;
    int RoomLevel = 0;
    int PlayerLevel = 0;  // from which a player may open a squad
    int MaxPlayers = 0;
    std::int64_t Lifetime = 0;
    std::int64_t WaitingTime = 0;
    std::string ComparePlayerLvl;
    // The member has the same name as its type, so the type is written with its namespace.
    std::optional<Prices::Common::Price> Price;

    // The types of the entries differ with their members, hence a tuple and not an array.
    static auto Table() {
        return std::tuple{KeptOption{"isEnabled", &PlatoonsGroup::IsEnabled},
                          KeptOption{"lifetime", &PlatoonsGroup::Lifetime},
                          Option{"price", &PlatoonsGroup::Price},
                          Option{"roomLevel", &PlatoonsGroup::RoomLevel},
                          Option{"waitingTime", &PlatoonsGroup::WaitingTime},
                          Option{"playerLvl", &PlatoonsGroup::PlayerLevel},
                          Option{"maxPlayers", &PlatoonsGroup::MaxPlayers},
                          Option{"comparePlayerLvl", &PlatoonsGroup::ComparePlayerLvl},
                          Option{"isOnlyFriends", &PlatoonsGroup::IsOnlyFriends}};
    }
};

}  // namespace Novaru::Core::Engine
