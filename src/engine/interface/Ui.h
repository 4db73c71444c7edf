#pragma once
/// The 2D interface, in the order in which to read it.
// clang-format off
#include "engine/interface/look/Look.h"              // colours, icons and parts
#include "engine/interface/Element.h"                // what can be seen
#include "engine/interface/Sprite.h"                 // images: icons, plates, pictures
#include "engine/interface/TextMesh.h"               // texts
#include "engine/interface/Layout.h"                 // rows, columns, grids, lists of copies
#include "engine/interface/Interface.h"              // the screen and the fingers on it
#include "engine/interface/controls/TouchItem.h"     // what answers them
#include "engine/interface/controls/Button.h"        // buttons, toggles and their groups
#include "engine/interface/controls/ScrollArea.h"    // what fingers move
#include "engine/interface/controls/Slider.h"        // sliders and scroll bars
#include "engine/interface/controls/TextInput.h"     // what takes keys
#include "engine/interface/controls/UpDownButton.h"  // buttons with looks of their own
#include "engine/interface/Anchor.h"                 // what keeps to the screen, wherever it lies
#include "engine/interface/Entrance.h"               // how panels come in
// clang-format on
