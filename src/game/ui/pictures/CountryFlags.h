#pragma once
#include "engine/interface/look/Image.h"

namespace CountryFlags {

/// The flag of a two-letter country code in any letter case. Any other text gives the neutral flag "xx".
ui::ImagePointer Of(std::string_view countryCode);

}  // namespace CountryFlags
