#pragma once
#include "game/state/catalogue/crews/CrewInfo.h"
#include "game/state/catalogue/crews/CrewState.h"
#include "game/state/catalogue/crews/CrewUpgrades.h"

namespace Novaru::Core::Crews {

/// The crew whose gains count in a preview of a unit's parameters, and in a battle.
class ICrewSelection {
public:
    /// One crew of the list.
    struct Item {
        std::shared_ptr<const CrewInfo> Info;
        Views::CrewState State;
        std::optional<CrewUpgrades> Upgrades{};  // the player's record, even if its service has ended
    };
    virtual ~ICrewSelection() = default;

    /// The selected crew while the crew shop is open, otherwise the installed one; may be null.
    virtual const Item* CurrentItem() const = 0;
    /// The crew that serves the installed unit, whichever one the player is looking at; may be null.
    virtual const Item* InstalledItem() const { return nullptr; }
    /// The crew that serves in the battle tutorial; null if there is none.
    virtual const CrewInfo* GetTutorialInfo() const { return nullptr; }
};

}  // namespace Novaru::Core::Crews
