#pragma once
#include <string>

namespace ui {

/// Reads a folder of the look: its palette, its icons, and its parts and widgets for scene texts.
void LoadLook(const std::string& folder);

}  // namespace ui
