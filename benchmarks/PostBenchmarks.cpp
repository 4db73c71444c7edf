#include "Aim.h"
#include "engine/interface/look/Pixels.h"

/// Gradients with some noise: harder to encode than a real screenshot.
static void EncodeAPostOf1920x1080(benchmark::State& state) {
    constexpr std::uint32_t WIDTH = 1920, HEIGHT = 1080;
    ui::Pixels picture{WIDTH, {}};
    for (std::uint32_t index = 0; index < WIDTH * HEIGHT; ++index)
        picture.colors.push_back((index % WIDTH / 8 | index / WIDTH / 5 << 8) ^ (index * 2654435761U >> 8 & 0x1F1F1F));
    for (auto _ : state) benchmark::DoNotOptimize(ui::EncodeJpeg(picture));
}
AIM(EncodeAPostOf1920x1080, Under, 60);
