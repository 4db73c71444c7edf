// The test ground's stored waypoints. After its scenery has changed, `WAYS_FILE=FILE ./test MapWays` writes them anew.
#include <gmock/gmock.h>

#include <fstream>

#include "engine/physics/Physics.h"
#include "game/features/battle/paths/GraphText.h"
#include "support/Battle.h"

using namespace testing;

namespace {
// A waypoint needs more room than a link, so a drone may pass gaps between two waypoints in which
// none could be placed.
constexpr float HEIGHT = 2, RADIUS = 1, ROOM_AT_A_WAYPOINT = .95f, ROOM_ON_A_LINK = .7f;
constexpr int STEP = 3, TOWN_EDGE = 30, MAP_EDGE = 60;

bool IsClear(engine::Physics& physics, glm::vec3 from, glm::vec3 to) {
    return !physics.SphereCast(from, ROOM_ON_A_LINK, to - from, glm::distance(from, to),
                               BattleLayers::TerrainLayerMask());
}

/// A grid that is twice as wide outside the town, spread from the main street wherever a drone can pass.
std::string Survey(engine::Physics& physics) {
    // The list is also the queue: places found below are appended and get their own turn, until
    // nothing new is reached.
    std::vector<glm::vec3> places{{0, HEIGHT, 0}};
    std::string text;
    for (std::size_t index = 0; index < places.size(); ++index) {
        // A copy, because push_back below may move the elements.
        const glm::vec3 from = places[index];
        std::vector<std::ptrdiff_t> links;
        for (int cell = 0; cell < 9; ++cell) {
            const int right = cell % 3 - 1, ahead = cell / 3 - 1;
            // Adding the direction makes the step the same both ways: from 30 outwards 31 gives 6
            // m to 36, and back from there 35 gives 6 m again, while 30 inwards gives 3.
            const int stepAcross = std::abs(int(from.x) + right) > TOWN_EDGE ? 2 * STEP : STEP;
            const glm::vec3 to = from + glm::vec3(right * stepAcross, 0, ahead * STEP);
            if (to == from || std::abs(to.x) > MAP_EDGE || std::abs(to.z - 3) > MAP_EDGE) continue;
            if (!physics.OverlapSphere(to, ROOM_AT_A_WAYPOINT, BattleLayers::TerrainLayerMask()).empty()) continue;
            if (!IsClear(physics, from, to) || !IsClear(physics, to, from)) continue;
            // For a new place, find returns the end, whose index is the one that push_back then
            // fills. Comparing floats exactly works as all coordinates are small whole numbers.
            links.push_back(std::ranges::find(places, to) - places.begin());
            if (links.back() == std::ssize(places)) places.push_back(to);
        }
        text +=
            fmt::format("{},{},{},{}\n{},{}\n", from.x, from.y, from.z, RADIUS, links.size(), fmt::join(links, ","));
    }
    return fmt::format("{}\n{}", places.size(), text);
}

TEST(MapWays, NoLinkLeadsThroughSceneryAndEveryStreetIsCovered) {
    Battle battle;
    auto& physics = battle.Get<engine::Physics>();
    // Writing does not replace the checks below, which read the stored text.
    if (const char* file = std::getenv("WAYS_FILE")) std::ofstream(file) << Survey(physics);

    const GraphText graph =
        GraphText::Parse(engine::Resources::Current().Read("resources/Marrowgate/ways/Marrowgate_1.txt").value());
    for (std::size_t index = 0; index < graph.nodes.size(); ++index)
        for (const int link : graph.links[index])
            ASSERT_TRUE(IsClear(physics, graph.nodes[index].position, graph.nodes[std::size_t(link)].position))
                << index;

    // Samples the three streets every 2 m and wants a waypoint within 5 m of each sample.
    for (float along = -54; along <= 54; along += 2)
        for (const glm::vec3& street : {glm::vec3(0, HEIGHT, along), {along, HEIGHT, -8.5f}, {along, HEIGHT, 30}})
            EXPECT_TRUE(std::ranges::any_of(
                graph.nodes, [&](const IPathGraph::Node& node) { return glm::distance(node.position, street) < 5; }))
                << street.x << ", " << street.z;
}

}  // namespace
