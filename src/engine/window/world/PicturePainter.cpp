#include "engine/window/world/PicturePainter.h"

namespace window {

void PicturePainter::Paint(const engine::PictureJob& job) {
    const std::shared_ptr<ui::Image> image = job.image.lock();
    if (!image) return;
    const glm::ivec2 size(image->size);
    if (!_targets || _targets->smooth.Size() != size) _targets.emplace(size);
    const auto& [sampled, smooth] = *_targets;
    _painter.Draw(job.view, sampled, engine::View::WHOLE_PICTURE, false);
    sampled.CopyTo(smooth);
    image->pixels = smooth.ReadPixels(true);
}

}  // namespace window
