#pragma once
#include <cstddef>
#include <string>
#include <string_view>

namespace ui {
class TextMesh;
}

/// Shows names that others have chosen, such as those of players, clans and places: on one line, and cut if too long.
namespace ForeignNames {

/// The name on one line, cut to this number of letters and ending in an ellipsis if it is longer.
std::string Cut(std::string_view name, std::size_t letters = 32);
/// The name for a text that reads colour codes, such as a message box.
std::string ForMessage(std::string_view name);
/// Shows the prefix and as much of the name as fits into the width.
void Show(ui::TextMesh& label, std::string_view name, float width, const std::string& prefix = {});

}  // namespace ForeignNames
