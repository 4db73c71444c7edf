#pragma once
#include <string>
#include <vector>

namespace steps {

/// What the player sees, as lines: "page: NAME", each "text: ...", each "button: NAME", then those of every
/// `IStatusSource`. Outside the hangar's pages, the page is the scene.
std::vector<std::string> ReadScreen();

}  // namespace steps
