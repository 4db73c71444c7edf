#pragma once
#include <string>

class PhotonPlayerModel;
namespace ui {
struct Color;
}

/// A squad player's nickname for a text that reads colour codes: cut short, on one line, and without codes of its own.
namespace SquadNames {

std::string Plain(const PhotonPlayerModel& player);
std::string Colored(const PhotonPlayerModel& player, const ui::Color& color);

}  // namespace SquadNames
