#include "backend/videoads/StandInClip.h"

#include <algorithm>

#include "engine/interface/look/Monogram.h"
#include "engine/video/Film.h"

namespace backend {

using namespace engine;

namespace {

constexpr glm::ivec2 SIZE{960, 540};
constexpr int FRAMES_PER_SECOND = 15, FRAMES = STAND_IN_CLIP_SECONDS * FRAMES_PER_SECOND;
constexpr std::uint32_t BACKGROUND = 0xFF302618, TROUGH = 0xFF4A3926, BAR = 0xFF3AE2B6;  // alpha, blue, green, red

void Fill(ui::Pixels& picture, const glm::ivec2& corner, const glm::ivec2& size, std::uint32_t color) {
    for (int row = corner.y; row < corner.y + size.y; ++row)
        std::fill_n(picture.colors.begin() + std::ptrdiff_t(row) * picture.width + corner.x, size.x, color);
}

ui::Pixels PaintFrame(ui::Pixels picture, int frame) {
    constexpr glm::ivec2 CORNER{80, 400}, WHOLE{800, 24};
    Fill(picture, CORNER, WHOLE, TROUGH);
    Fill(picture, CORNER, {WHOLE.x * (frame + 1) / FRAMES, WHOLE.y}, BAR);
    return picture;
}

Samples Tones() {
    constexpr std::string_view TEXT = "instrument bell partials=1,.3 volume=.3 decay=.4\nplay bell A4 A4 D5";
    return Synthesize(Recipe::Read("stand-in", TEXT));
}

std::string MakeClip() {
    ui::Pixels empty{SIZE.x, std::vector(std::size_t(SIZE.x) * SIZE.y, BACKGROUND)};
    ui::PaintLine(empty, "Stand-in video", 88, {SIZE.x / 2, 230});
    ui::PaintLine(empty, "no real advertisement", 44, {SIZE.x / 2, 310});
    Film film{.size = SIZE, .framesPerSecond = FRAMES_PER_SECOND, .frames = {}, .sound = Tones()};
    for (int frame = 0; frame < FRAMES; ++frame) film.frames.push_back(ui::EncodeJpeg(PaintFrame(empty, frame)));
    return WriteAvi(film);
}

}  // namespace

const std::string& StandInClip() {
    static const std::string CLIP_BYTES = MakeClip();
    return CLIP_BYTES;
}

}  // namespace backend
