#pragma once
#include "engine/interface/look/Image.h"

/// Draws the scene's scenery from straight above, in quiet colours: the ground light, and what stands on it dark.
/// `area` is the part of the world that is drawn, in x and z; z runs up the picture. It needs no window.
ui::ImagePointer DrawMapPicture(std::string name, const ui::Rect& area, const glm::ivec2& size);
