#pragma once
#include "engine/graphics/View.h"
#include "engine/interface/look/Image.h"

namespace engine {

/// A view that the window is to draw into an image.
struct PictureJob {
    std::weak_ptr<ui::Image> image;
    View view;
};

}  // namespace engine
