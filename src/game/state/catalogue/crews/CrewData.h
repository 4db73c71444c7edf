#pragma once

namespace Novaru::Core::Crews {

/// The crew that serves a unit in a battle.
struct CrewData {
    bool operator==(const CrewData&) const = default;

    int id = 0;
    int level = 0;
};

}  // namespace Novaru::Core::Crews
