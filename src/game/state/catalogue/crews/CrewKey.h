#pragma once
#include <fmt/format.h>

#include <compare>
#include <string>

namespace Novaru::Core::Crews {

/// Identifies one owned crew. The key of a crew that serves all units has no unit.
struct CrewKey {
    static constexpr int EMPTY_ID = -1;

    int UnitId = EMPTY_ID;
    int CrewId = EMPTY_ID;

    static constexpr CrewKey Empty() { return {}; }
    std::string ToString() const { return fmt::format("CrewKey {{ UnitId: {}, CrewId: {} }}", UnitId, CrewId); }
    auto operator<=>(const CrewKey&) const = default;
};

}  // namespace Novaru::Core::Crews
