#include "Aim.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Quality.h"
#include "engine/window/Window.h"

namespace {
constexpr int LOWEST = 0, LOW = 1, MEDIUM = 2, HIGH = 3, ULTRA = 4;

/// A world at 1280 by 720, with 300 sprites and 100 texts that cover most of it.
struct Drawing : Bench {
    Drawing(std::string_view world, int level) {
        engine::Screen::Current().SetSize({1280, 720});
        engine::Quality::Current().SetLevel(level);
        engine::Quality::Current().SetKeyword("QUALITY_LOW", level == LOWEST);
        window.Open("", false);
        scenes.Root().Load(world);
        engine::SceneObject& canvas = scenes.Root().Load("canvas: Canvas");
        for (int i = 0; i < 100; ++i)
            canvas
                .Load(R"(
plate size=160,96: Sprite image=plate16 color=raised
  left at=-40,16 size=48,48: Sprite image=gold color=gold
  right at=40,16 size=48,48: Sprite image=silver color=silver
  text at=0,-26: TextMesh text="Сапёр 98 500")")
                .SetPosition({i % 10 * 190 - 855, i / 10 * 106 - 477, 0});
    }
    /// Each frame turns the object a little.
    void Measure(benchmark::State& state, std::string_view turning) {
        engine::SceneObject& object = *scenes.Find(turning);
        const glm::vec3 angles = object.Angles();
        window.DrawAndWait();
        for (int frame = 0; auto _ : state) {
            object.SetAngles(angles + glm::vec3(0, ++frame % 8, 0));
            window.DrawAndWait();
        }
    }
    window::Window& window = services.Create<window::Window>();
};

void Hangar(benchmark::State& state, int level, std::string_view turning) {
    Drawing("world: Hangar/World\nsoldier at=0,0.1,0: Soldiers/Ranger", level).Measure(state, turning);
}

void Map(benchmark::State& state, int level) {
    std::string world = "world: Maps/Marrowgate_1\n";
    for (int i = 0; i < 10; ++i) world += fmt::format("soldier at={},0,{}: Soldiers/Ranger\n", i % 3 * 2 - 2, i * 2);
    Drawing(world, level).Measure(state, "camera");
}

void HangarAtLowest(benchmark::State& state) { Hangar(state, LOWEST, "soldier"); }
void HangarAtLow(benchmark::State& state) { Hangar(state, LOW, "soldier"); }
void HangarAtMedium(benchmark::State& state) { Hangar(state, MEDIUM, "soldier"); }
void HangarAtHigh(benchmark::State& state) { Hangar(state, HIGH, "soldier"); }
void HangarAtUltra(benchmark::State& state) { Hangar(state, ULTRA, "soldier"); }
void HangarFromATurningCameraAtLowest(benchmark::State& state) { Hangar(state, LOWEST, "camera"); }
void HangarFromATurningCameraAtMedium(benchmark::State& state) { Hangar(state, MEDIUM, "camera"); }
void HangarFromATurningCameraAtUltra(benchmark::State& state) { Hangar(state, ULTRA, "camera"); }
void MapWithTenSoldiersAtLowest(benchmark::State& state) { Map(state, LOWEST); }
void MapWithTenSoldiersAtMedium(benchmark::State& state) { Map(state, MEDIUM); }
void MapWithTenSoldiersAtUltra(benchmark::State& state) { Map(state, ULTRA); }
}  // namespace

AIM(HangarAtLowest, Under, 8);
AIM(HangarAtLow, Under, 16);
AIM(HangarAtMedium, Under, 16);
AIM(HangarAtHigh, Under, 16);
AIM(HangarAtUltra, Under, 16);
BENCHMARK(HangarFromATurningCameraAtLowest);
BENCHMARK(HangarFromATurningCameraAtMedium);
BENCHMARK(HangarFromATurningCameraAtUltra);
BENCHMARK(MapWithTenSoldiersAtLowest);
BENCHMARK(MapWithTenSoldiersAtMedium);
BENCHMARK(MapWithTenSoldiersAtUltra);
