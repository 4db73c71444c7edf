/*
 * Builds a town out of box colliders and times three uses of its navigation mesh: baking it,
 * finding paths across it and moving nine agents over it. Each benchmark builds its own town, and
 * the mesh is baked after the colliders are there, as it is made from them.
 */
#include "Aim.h"
#include "Allocations.h"
#include "engine/navigation/NavAgent.h"
#include "engine/navigation/NavMesh.h"

using namespace engine;

namespace {

/// A town of 90 × 120 m: 48 plots, each with a house, a ramp to its roof and pieces of cover.
void BuildTown(Bench& bench) {
    // A fixed seed gives the same sequence of random numbers in each run, so that results can be
    // compared.
    bench.random.Seed(1);
    std::string text = "ground at=0,-0.5,0 scale=90,1,120: BoxCollider\n";
    for (int plot = 0; plot < 48; ++plot) {
        // Six plots to a row and eight rows, 15 apart. Plot 14 is in column 2 of row 2: x = 30 -
        // 38 = -8 and z = 30 - 53 = -23.
        const int x = plot % 6 * 15 - 38, z = plot / 6 * 15 - 53;
        text += fmt::format("house at={},1.4,{} scale=6,2.8,5: BoxCollider\n", x, z);
        // At 30 degrees, a length of 5.6 rises by 2.8, the height of the house.
        text += fmt::format("ramp at={},1.3,{} rotation=-30,0,0 scale=2,0.2,5.6: BoxCollider\n", x, z - 4.9);
        for (int i = 0; i < 6; ++i)
            text +=
                fmt::format("cover at={},0.6,{} rotation=0,{},0 scale=2,1.2,0.8: BoxCollider\n",
                            x + bench.random.Range(-7, 8), z + bench.random.Range(4, 8), bench.random.Range(0, 180));
    }
    bench.scenes.Root().Load(text);
}

void Bake(Bench& bench) {
    bench.scenes.Root().Load("navigation: NavMesh");
    if (!NavMesh::Sample({0, 0, 0}, 10)) throw std::runtime_error("the town has no navigation mesh");
}

glm::vec3 RandomPlace(Random& random) {
    // Stays a metre inside the edges of the ground. value() throws if no mesh is near.
    return NavMesh::Sample({random.Range(-44.f, 44.f), 0, random.Range(-59.f, 59.f)}, 10).value();
}

void BakeTheMeshOfATown(benchmark::State& state) {
    Bench bench;
    BuildTown(bench);
    for (auto _ : state) {
        Bake(bench);
        // Without this, the next round would bake with the previous mesh still in the scene. The
        // removal is timed as well.
        bench.scenes.Find("navigation")->DestroyNow();
    }
}
AIM(BakeTheMeshOfATown, Under, 300);

void PathThroughATown(benchmark::State& state) {
    Bench bench;
    BuildTown(bench);
    Bake(bench);
    std::array<glm::vec3, 256> places{};
    for (glm::vec3& place : places) place = RandomPlace(bench.random);
    for (std::size_t i = 0; auto _ : state) {
        // Each place is paired with the next, and the last with the first, which gives 256 routes.
        benchmark::DoNotOptimize(NavMesh::FindPath(places[i % places.size()], places[(i + 1) % places.size()]));
        ++i;
    }
}
AIM(PathThroughATown, Under, 0.1);

void FrameOfNineAgentsInATown(benchmark::State& state) {
    Bench bench;
    BuildTown(bench);
    Bake(bench);
    std::array<NavAgent*, 9> agents{};
    for (NavAgent*& agent : agents) {
        agent = bench.scenes.Root().Load("agent: NavAgent").Get<NavAgent>();
        agent->Warp(RandomPlace(bench.random));
    }
    bench.loop.RunFrame(1. / 60);
    RunWithoutAllocating(state, [&] {
        // Agents without a path get a new goal inside the measured part, so the search for paths
        // counts too.
        for (NavAgent* agent : agents)
            if (!agent->HasPath()) agent->SetDestination(RandomPlace(bench.random));
        bench.loop.RunFrame(1. / 60);
    });
}
AIM(FrameOfNineAgentsInATown, Under, 0.05);

}  // namespace
