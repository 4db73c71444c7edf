#pragma once
#include "engine/graphics/pictures/PictureJob.h"
#include "engine/window/world/ViewPainter.h"

namespace window {

/// Draws views into the pixels of images.
class PicturePainter {
public:
    explicit PicturePainter(ViewPainter& painter) : _painter(painter) {}
    /// Returns the job's image if its pixels have changed.
    ui::ImagePointer Paint(engine::PictureJob job);

private:
    /// What is kept of a picture that is drawn in every frame.
    struct Kept {
        explicit Kept(const glm::ivec2& size) : target(size, true) {}
        Target target;
        std::optional<engine::View> shown;
    };
    /// What a picture that is drawn once is drawn with, for its smooth edges.
    struct Smoothing {
        static constexpr int SAMPLES = 4;
        explicit Smoothing(const glm::ivec2& size) : sampled(size, true, SAMPLES), smooth(size, false) {}
        Target sampled, smooth;
    };
    void PaintOnce(const engine::View& view, ui::Image& image);
    bool PaintAgain(engine::View view, const std::shared_ptr<ui::Image>& image);

    ViewPainter& _painter;
    Twins<ui::Image, Kept> _kept;
    std::optional<Smoothing> _smoothing;  // kept for the next picture: making it takes longer than drawing a soldier
};

}  // namespace window
