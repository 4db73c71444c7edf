#pragma once
#include <string>

class SquadPlayerModel;
namespace ui {
struct Color;
}

/// A squad player's nickname for a text that reads colour codes: cut short, on one line, and without codes of its own.
namespace SquadNames {

std::string Plain(const SquadPlayerModel& player);
std::string Colored(const SquadPlayerModel& player, const ui::Color& color);

}  // namespace SquadNames
