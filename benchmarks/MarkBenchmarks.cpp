// What the marks over units, the pointers, the hit arcs and the minimap cost.
#include "Aim.h"
#include "game/features/battle/hud/minimap/MapPicture.h"
#include "support/ItemRange.h"

using namespace engine;

namespace {
/// The frame hooks of components, called one by one, so that the rest of the frame is not measured.
struct Hooks : Component {
    static void RunFrame(Component& component) {
        (component.*&Hooks::OnFrame)();
        (component.*&Hooks::OnLateFrame)();
    }
};

/// Nine enemies move in and around the view.
void HudFrameWithTenSoldiers(benchmark::State& state) {
    ItemRange range;
    std::array<VehicleController*, 9> enemies{};
    for (int index = 0; auto& enemy : enemies)
        enemy = &Battle::UnitOf(range.AddAt(range.Ahead(14) + range.Me().Owner().Right() * float(index++ * 3 - 12)));
    range.Run(1);
    const std::vector<Component*> all = range.Stage::Find("hud").GetAllBelow<Component>();
    const glm::vec3 forward = range.Me().Owner().Forward();
    for (int frame = 0; auto _ : state) {
        const float step = ++frame / 100 % 2 == 0 ? .08f : -.08f;
        for (VehicleController* enemy : enemies) enemy->Owner().SetWorldPosition(enemy->Position() + forward * step);
        for (Component* component : all)
            if (component->IsWorking()) Hooks::RunFrame(*component);
    }
}

void DrawingTheMinimapsPicture(benchmark::State& state) {
    const Battle battle;
    for (auto _ : state) benchmark::DoNotOptimize(DrawMapPicture("map", {{-32, -53}, {32, 63}}, {240, 432}));
}

AIM(HudFrameWithTenSoldiers, Under, 0.1);
AIM(DrawingTheMinimapsPicture, Under, 20);
}  // namespace
