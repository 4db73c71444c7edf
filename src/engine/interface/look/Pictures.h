#pragma once
#include "engine/Engine.h"
#include "engine/interface/look/Image.h"

namespace ui {

/// "Common/white" is `assets/resources/Common/white.png` or `.jpg`. None if it is absent; throws if it is no picture.
ImagePointer LoadPicture(std::string_view path);
/// The same on a worker. Here a damaged file gives none, too.
engine::Task<ImagePointer> LoadPictureAsync(std::string path);

}  // namespace ui
