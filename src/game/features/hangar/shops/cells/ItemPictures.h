#pragma once
#include "engine/interface/look/Image.h"

class Pattern;

/// The pictures of what the shops sell; null if one cannot be drawn. Each is drawn once and kept for the run, since
/// cells are renewed often.
namespace ItemPictures {

/// A soldier's head and shoulders.
ui::ImagePointer OfSoldier(const std::string& technicalName);
/// A swatch of the pattern.
ui::ImagePointer OfPattern(Pattern& pattern);
ui::ImagePointer OfWeapon(int weaponId);

}  // namespace ItemPictures
