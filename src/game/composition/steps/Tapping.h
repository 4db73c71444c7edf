#pragma once
#include <string>
#include <vector>

namespace steps {

/// Touches the first visible, enabled and uncovered object of that name; the finger lifts in the next frame. False if
/// there is none yet, or if it takes no presses yet. One that lies beyond the edge of its list is scrolled into view
/// for the next try.
bool TryToTap(std::string_view name);

/// The names of all controls that `TryToTap` can reach now, from the back to the front.
std::vector<std::string> TappableNames();

}  // namespace steps
