#include "Aim.h"
#include "Allocations.h"
#include "engine/physics/Physics.h"

using namespace engine;

namespace {
/// 90 by 120 m, with 364 turned boxes on its ground.
void BuildTown(Bench& bench) {
    Random& random = bench.random;
    random.Seed(1);
    std::string text = "ground at=0,-0.5,0: BoxCollider size=90,1,120\n";
    for (int i = 0; i < 364; ++i) {
        const float most = i % 6 == 0 ? 7 : 2;
        text += fmt::format("box at={},0,{} rotation=0,{},0: BoxCollider size={},{},{}\n", random.Range(-45.f, 45.f),
                            random.Range(-60.f, 60.f), random.Range(0, 90), random.Range(1.f, most),
                            random.Range(1.f, 2 * most), random.Range(1.f, most));
    }
    bench.scenes.Root().Load(text);
}

void CastInTown(benchmark::State& state, float radius, float distance) {
    Bench bench;
    BuildTown(bench);
    Random& random = bench.random;
    std::vector<std::pair<glm::vec3, glm::vec3>> rays(1024);
    for (auto& [origin, direction] : rays) {
        origin = {random.Range(-45.f, 45.f), 1.6f, random.Range(-60.f, 60.f)};
        direction = FromEuler({random.Range(-3.f, 5.f), random.Range(0.f, 360.f), 0}) * glm::vec3(0, 0, 1);
    }
    RunWithoutAllocating(state, [&, next = std::size_t(0)]() mutable {
        const auto& [origin, direction] = rays[next++ % rays.size()];
        benchmark::DoNotOptimize(Physics::Current().SphereCast(origin, radius, direction, distance));
    });
}
}  // namespace

static void RayInATown(benchmark::State& state) { CastInTown(state, 0, 200); }
AIM(RayInATown, Under, 0.005);

static void CameraSweepInATown(benchmark::State& state) { CastInTown(state, .16f, 4.5f); }
BENCHMARK(CameraSweepInATown);
