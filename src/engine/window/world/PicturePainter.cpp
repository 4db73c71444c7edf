#include "engine/window/world/PicturePainter.h"

using namespace engine;

namespace window {

ui::ImagePointer PicturePainter::Paint(PictureJob job) {
    _kept.DropUnused();
    const std::shared_ptr<ui::Image> image = job.image.lock();
    if (!image) return nullptr;
    if (job.view.backdrop == Backdrop::Nothing) {
        job.view.backdrop = Backdrop::Color;
        job.view.background = glm::vec4(0);
    }
    if (job.isRepeated) return PaintAgain(std::move(job.view), image) ? image : nullptr;
    PaintOnce(job.view, *image);
    return image;
}

void PicturePainter::PaintOnce(const View& view, ui::Image& image) {
    const glm::ivec2 size(image.size);
    if (!_smoothing || _smoothing->smooth.Size() != size) _smoothing.emplace(size);
    const auto& [sampled, smooth] = *_smoothing;
    _painter.Draw(view, sampled, View::WHOLE_PICTURE, false);
    sampled.CopyTo(smooth);
    image.pixels = smooth.ReadPixels(true);
}

bool PicturePainter::PaintAgain(View view, const std::shared_ptr<ui::Image>& image) {
    Kept& kept = _kept.Of(image, [](const ui::Image& blank) { return std::make_unique<Kept>(blank.size); });
    const Extent changed = kept.shown ? view.ChangedSince(*kept.shown) : View::WHOLE_PICTURE;
    if (changed.IsEmpty()) return false;
    _painter.Draw(view, kept.target, changed, false);
    kept.shown = std::move(view);
    image->pixels = kept.target.ReadPixels(true);
    return true;
}

}  // namespace window
