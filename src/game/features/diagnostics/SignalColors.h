#pragma once
#include "engine/interface/look/Color.h"

/// The status colours of the debug displays.
namespace SignalColors {

inline const ui::Color RED{1, 0, 0}, YELLOW{1, .92156863f, .015686275f}, GREEN{0, 1, 0}, BLUE{0, 0, 1};

}  // namespace SignalColors
