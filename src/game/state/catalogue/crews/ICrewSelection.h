#pragma once
#include "game/state/catalogue/crews/CrewInfo.h"

namespace Novaru::Core::Crews {

/// The crew whose gains count in a preview of a unit's parameters.
class ICrewSelection {
public:
    /// The player's progress with a crew.
    struct ItemState {
        int Level = 0;
    };
    /// One crew of the list.
    struct Item {
        std::shared_ptr<const CrewInfo> Info;
        ItemState State;
    };
    virtual ~ICrewSelection() = default;

    /// The selected crew while the crew shop is open, otherwise the installed one; may be null.
    virtual const Item* CurrentItem() const = 0;
    /// The crew that serves in the battle tutorial; null if there is none.
    virtual const CrewInfo* GetTutorialInfo() const { return nullptr; }
};

}  // namespace Novaru::Core::Crews
