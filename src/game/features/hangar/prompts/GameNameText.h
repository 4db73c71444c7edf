#pragma once

#include <string>
#include <string_view>

#include "engine/interface/look/Color.h"

/// A localised text that names the game in a colour of its own.
std::string GameNameText(std::string_view key, const ui::Color& textColor, const ui::Color& gameNameColor);
