#pragma once
#include <string>
#include <string_view>

namespace ui {
class TextMesh;
}

/// Shows names that others have chosen, such as those of players, clans and places.
namespace ForeignNames {

/// The name for a text that reads colour codes, such as a message box.
std::string ForMessage(std::string_view name);
/// Shows the prefix and as much of the name as fits into the width.
void Show(ui::TextMesh& label, std::string_view name, float width, const std::string& prefix = {});

}  // namespace ForeignNames
