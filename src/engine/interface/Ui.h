#pragma once
/// The 2D interface, in the order in which to read it.
// clang-format off
#include "engine/interface/look/Look.h"              // colours, icons and parts
#include "engine/interface/Element.h"                // the base of images and texts
#include "engine/interface/Sprite.h"                 // images: icons, plates, pictures
#include "engine/interface/TextMesh.h"               // texts
#include "engine/interface/Layout.h"                 // rows, columns, grids, lists of copies
#include "engine/interface/Interface.h"              // the screen, and input from fingers and keys
#include "engine/interface/controls/TouchItem.h"     // objects that react to fingers
#include "engine/interface/controls/Button.h"        // buttons, toggles and their groups
#include "engine/interface/controls/ScrollArea.h"    // scrolling lists and pages
#include "engine/interface/controls/Slider.h"        // sliders and scroll bars
#include "engine/interface/controls/TextInput.h"     // text fields
#include "engine/interface/controls/UpDownButton.h"  // buttons with looks of their own
#include "engine/interface/Anchor.h"                 // objects at an edge of the screen
#include "engine/interface/Entrance.h"               // panels that slide or fade in
// clang-format on
