#pragma once
#include "engine/graphics/View.h"
#include "engine/interface/look/Image.h"

namespace engine {

/// A view that the window is to draw into an image.
struct PictureJob {
    /// An image whose pixels are all clear. Its sides are kept between 1 and 4096.
    static std::shared_ptr<ui::Image> Blank(std::string name, const glm::ivec2& size);

    std::weak_ptr<ui::Image> image;
    View view;
    bool isRepeated = false;  // in every frame; a picture that is drawn once can afford smooth edges
};

}  // namespace engine
