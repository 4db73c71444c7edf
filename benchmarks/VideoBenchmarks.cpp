#include <ctime>

#include "Aim.h"
#include "backend/http/HttpServer.h"
#include "engine/graphics/FramePacer.h"
#include "engine/graphics/Quality.h"
#include "engine/graphics/Screen.h"
#include "engine/interface/look/Pixels.h"
#include "engine/network/HttpStatus.h"
#include "engine/video/RenderTexture.h"
#include "engine/video/VideoPlayer.h"
#include "engine/window/Window.h"

namespace {
constexpr glm::ivec2 SIZE{1280, 720};
constexpr int RATE = 30, SECONDS = 3, MEDIUM = 2;

/// As detailed as a photo: soft shapes with some grain.
std::string PaintJpeg(int number) {
    ui::Pixels picture{SIZE.x, std::vector<std::uint32_t>(std::size_t(SIZE.x) * SIZE.y)};
    std::uint32_t grain = 1;
    for (int y = 0; y < SIZE.y; ++y)
        for (int x = 0; x < SIZE.x; ++x) {
            grain = grain * 1664525 + 1013904223;
            const auto shade = [&](int step) {
                return std::uint32_t(96 + 80 * std::sin((x + step * y + 40 * number) / 60.) + (grain >> 28));
            };
            picture.colors[std::size_t(y) * SIZE.x + x] = 0xFF000000 | shade(1) | shade(2) << 8 | shade(3) << 16;
        }
    return ui::EncodeJpeg(picture);
}

std::string MakeFilm() {
    engine::Film film{.size = SIZE, .framesPerSecond = RATE, .frames = {}};
    for (int frame = 0; frame < 8; ++frame) film.frames.push_back(PaintJpeg(frame));
    while (film.frames.size() < RATE * SECONDS) film.frames.push_back(film.frames[film.frames.size() % 8]);
    return engine::WriteAvi(film);
}

/// The time from one shown picture to the next, while a film plays in real time over the hangar.
void PictureOfAFilm(benchmark::State& state) {
    const std::string film = MakeFilm();
    backend::HttpServer server({});
    server.Serve([&](backend::Exchange& exchange) {
        exchange.response.status = engine::HttpStatus::OK;
        exchange.response.body = film;
    });
    for (auto _ : state) {
        Bench bench;
        engine::Screen::Current().SetSize(SIZE);
        engine::Quality::Current().SetLevel(MEDIUM);
        auto& window = bench.services.Create<window::Window>();
        window.Open("", false);
        engine::SceneObject& root = bench.scenes.Root();
        root.Load("world: Hangar/World\nsoldier at=0,0.1,0: Soldiers/Ranger");
        engine::SceneObject& canvas =
            root.Load("canvas: Canvas\n  player: VideoPlayer\n  screen stretch=1,1: RenderTexture");
        auto& screen = *canvas.GetBelow<engine::RenderTexture>();
        auto& player = *canvas.GetBelow<engine::VideoPlayer>();
        player.SetTargetTexture(&screen);
        player.url = server.Address();
        player.Prepare();
        while (!player.IsPrepared()) bench.loop.RunFrameAhead(.02);
        window.DrawAndWait();  // the hangar is there before the film

        player.Play();
        const std::clock_t start = std::clock();
        engine::FramePacer pacer;
        int pictures = 0;
        double seconds = 0;
        for (ui::ImagePointer shown; player.IsPlaying();) {
            const double frame = pacer.WaitForFrame(1. / 60);
            seconds += frame;
            bench.loop.RunFrame(frame);
            window.DrawAndWait();
            pictures += std::exchange(shown, screen.Picture()) != screen.Picture();
        }
        state.SetIterationTime(seconds / pictures);
        state.SetLabel(
            fmt::format("{:.1f} ms of processor time", (std::clock() - start) * 1e3 / CLOCKS_PER_SEC / pictures));
    }
}
BENCHMARK(PictureOfAFilm)->UseManualTime()->Iterations(1);
const bool HAS_AIM = (Aim::Under("PictureOfAFilm", 1000. / RATE * 1.05), true);

}  // namespace
