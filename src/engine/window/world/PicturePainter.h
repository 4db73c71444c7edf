#pragma once
#include "engine/graphics/pictures/PictureJob.h"
#include "engine/window/world/ViewPainter.h"

namespace window {

/// Draws views into the pixels of images.
class PicturePainter {
public:
    explicit PicturePainter(ViewPainter& painter) : _painter(painter) {}
    void Paint(const engine::PictureJob& job);

private:
    static constexpr int SAMPLES = 4;  // for smooth edges
    struct Targets {
        explicit Targets(const glm::ivec2& size) : sampled(size, true, SAMPLES), smooth(size, false) {}
        Target sampled, smooth;
    };

    ViewPainter& _painter;
    std::optional<Targets> _targets;  // kept for the next picture: making them takes longer than drawing a soldier
};

}  // namespace window
