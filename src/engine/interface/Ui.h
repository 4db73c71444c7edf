#pragma once
/// The 2D interface, in the order in which to read it.
#include "engine/interface/Element.h"       // what can be seen
#include "engine/interface/Sprite.h"        // images: icons, plates, pictures
#include "engine/interface/TextMesh.h"      // texts
#include "engine/interface/Layout.h"        // rows, columns, grids, lists of copies
#include "engine/interface/Interface.h"     // the screen and the fingers on it
#include "engine/interface/TouchItem.h"     // what answers them
#include "engine/interface/Button.h"        // buttons, toggles and their groups
#include "engine/interface/ScrollArea.h"    // what fingers move
#include "engine/interface/Slider.h"        // sliders and scroll bars
#include "engine/interface/TextInput.h"     // what takes keys
#include "engine/interface/UpDownButton.h"  // buttons with looks of their own
#include "engine/interface/Anchor.h"        // what keeps to the screen, wherever it lies
#include "engine/interface/Entrance.h"      // how panels come in

namespace ui {

/// Reads a folder of the look: its palette, its icons, and its parts and widgets for scene texts.
void LoadLook(const std::string& folder);

}  // namespace ui
