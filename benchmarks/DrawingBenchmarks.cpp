#include "Aim.h"
#include "engine/animation/Animator.h"
#include "engine/graphics/Quality.h"
#include "engine/graphics/World.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/window/Window.h"

namespace {
const std::string MAP =
    "world: Maps/Marrowgate_1\ncamera at=0.95,2.12,-4.3 rotation=3.3,2.2,0: Camera fieldOfView=42\n";

constexpr int LOWEST = 0, LOW = 1, MEDIUM = 2, HIGH = 3, ULTRA = 4;
constexpr int EXTRA_TRUCKS = 49;

/// A world at 1280 by 720, under plates of three sprites and a text; a hundred cover most of it.
struct Drawing : Bench {
    Drawing(std::string_view world, int level, int plates = 100) {
        engine::Screen::Current().SetSize({1280, 720});
        engine::Quality::Current().SetLevel(level);
        engine::Quality::Current().SetKeyword("QUALITY_LOW", level == LOWEST);
        window.Open("", false);
        resources.LayOver(engine::Resources::FindFolder().parent_path() / "tests/data/ground");
        scenes.Root().Load(world);
        engine::SceneObject& canvas = scenes.Root().Load("canvas: Canvas");
        for (int i = 0; i < plates; ++i)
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
    std::string world = MAP;
    for (int i = 0; i < 10; ++i) world += fmt::format("soldier at={},0,{}: Soldiers/Ranger\n", i % 3 * 2 - 2, i * 2);
    Drawing(world, level).Measure(state, "camera");
}

/// The test ground with 55,000 triangles of scenery in view, ten running soldiers, 300 particles and twenty plates.
std::string BattleWorld() {
    std::string world = MAP + "more: Scenery\n";
    for (int i = 0; i < EXTRA_TRUCKS; ++i)
        world += fmt::format("  truck at={},{},{}: MeshRenderer model=props/truck\n", i % 7 * 4 - 12, i / 21 * 3,
                             i / 7 % 3 * 8 + 30);
    for (int i = 0; i < 10; ++i)
        world += fmt::format(
            "soldier at={},0,{}: Soldiers/Ranger, Animator controller=Soldiers/Battle, IKController\n"
            "dust at={},1,{} rotation=-90,0,0: ParticleSystem rate=30 loops=true size=0.1,0.4 "
            "colors=#DCC391C0,#DCC39100\n",
            i % 3 * 2 - 2, i * 2, i % 4 * 2 - 3, i * 2 + 2);
    return world;
}

std::string CountsOf(const engine::View& view, const engine::Scenes& scenes) {
    std::size_t triangles = 0;
    int particles = 0;
    for (const engine::Piece& piece : view.solid) triangles += piece.isStill ? piece.mesh->indices.size() / 3 : 0;
    for (const auto* system : scenes.FindAll<engine::ParticleSystem>()) particles += system->Count();
    return fmt::format("{} triangles of scenery, {} particles", triangles, particles);
}

void Battle(benchmark::State& state, int level) {
    constexpr double STEP = 1. / 60;
    Drawing drawing(BattleWorld(), level, 20);
    engine::SceneObject& camera = *drawing.scenes.Find("camera");
    const std::vector<engine::Animator*> runners = drawing.scenes.FindAll<engine::Animator>();
    int frame = 0;
    auto run = [&] {
        const float stride = ++frame / 30 % 2 ? -.09f : .09f;
        for (engine::Animator* runner : runners) {
            runner->SetBool("isRun", true);
            runner->SetFloat("yAxis", 1);
            runner->Owner().SetAngles({0, stride > 0 ? 0 : 180, 0});
            runner->Owner().SetPosition(runner->Owner().Position() + glm::vec3(0, 0, stride));
        }
        camera.SetAngles({3, frame % 8, 0});
        drawing.loop.RunFrame(STEP);
    };
    while (frame < 60) run();
    drawing.window.DrawAndWait();
    for (auto _ : state) {
        run();
        drawing.window.DrawAndWait();
    }
    state.SetLabel(CountsOf(engine::World::Current().Views().at(0), drawing.scenes));
}

void MapInBattleAtLowest(benchmark::State& state) { Battle(state, LOWEST); }
void MapInBattleAtMedium(benchmark::State& state) { Battle(state, MEDIUM); }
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
AIM(MapInBattleAtLowest, Under, 20);
AIM(MapInBattleAtMedium, Under, 28);
BENCHMARK(MapWithTenSoldiersAtLowest);
BENCHMARK(MapWithTenSoldiersAtMedium);
BENCHMARK(MapWithTenSoldiersAtUltra);
