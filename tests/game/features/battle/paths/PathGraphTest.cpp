/*
 * Holds two path finders to the same answers: one gets its waypoints and links from a text, the
 * other from nodes placed in a scene. Both describe three waypoints in a row and one out of reach,
 * and Way reduces a result to x coordinates for comparison. The parser of the text is tested apart
 * from them, with bad lines and with fuzzed input.
 */
#include <gmock/gmock.h>

#include "game/features/battle/paths/PathGraph.h"
#include "game/features/battle/paths/PathGraphOptimized.h"
#include "support/Fuzz.h"
#include "support/Game.h"

using namespace testing;
using Node = IPathGraph::Node;

namespace {
/// Three in a row, and one apart.
constexpr const char* ROW = "4\r\n0,0,0,2\r\n1,1\n3,0,0,2,true\n2,0,2\n6,0,0,2,False\n1,1\n20,0,0,2\n0\n";
// No links are given here. With radii of 2, neighbours 3 m apart overlap and those 6 m apart do
// not, which matches the links in ROW.
constexpr const char* PLACED_ROW = R"(graph: PathGraph
  a: PathNode Radius=2
  b at=3,0,0: PathNode Radius=2
  c at=6,0,0: PathNode Radius=2
  d at=20,0,0: PathNode Radius=2)";

std::pair<bool, std::vector<float>> Way(IPathGraph& graph, float from, float to) {
    std::vector<Node> path;
    std::pair<bool, std::vector<float>> way{graph.FindPath({from, 0, 0}, {to, 0, 0}, path), {}};
    for (const Node& node : path) way.second.push_back(node.position.x);
    return way;
}

TEST(PathGraph, BothKindsGiveTheWayBackwards) {
    Stage stage;
    auto& stored = stage.Add<PathGraphOptimized>();
    // ROW mixes line ends, spellings of true and false, and lines without the fifth value; the
    // parser has to accept them all.
    stored.Init(GraphText::Parse(ROW));
    for (IPathGraph* graph : std::array<IPathGraph*, 2>{&stored, stage.Load(PLACED_ROW).Get<PathGraph>()}) {
        // The goal comes first and the start's own waypoint, 0, is left out.
        EXPECT_THAT(Way(*graph, 0, 7), Pair(true, ElementsAre(7, 6, 3)));
        EXPECT_THAT(Way(*graph, -9, 1), Pair(true, ElementsAre(1)));
        EXPECT_THAT(Way(*graph, 19, 0), Pair(false, IsEmpty()));
        // Without a way the result is false, but the path still leads to the reachable waypoint
        // nearest to the goal, 6.
        EXPECT_THAT(Way(*graph, 0, 20), Pair(false, ElementsAre(6, 3)));
        // 2 lies within both 0 and 3. GetNode takes the first that contains it, although 3 is
        // nearer.
        EXPECT_EQ(graph->GetNode({2, 0, 0})->position.x, 0);
        EXPECT_EQ(graph->GetNearestNode({1.9f, 0, 0})->position.x, 3);
        EXPECT_EQ(graph->GetCurrentOrNearestNode({2, 0, 0})->position.x, graph == &stored ? 3 : 0);
        EXPECT_FALSE(graph->GetNode({12, 0, 0}));
    }
    EXPECT_THAT(stored.GetNodes(), Contains(Node{{3, 0, 0}, 2, true}));
}

TEST(PathGraph, AnExclusionCutsOneDirectionAndTheToolsPlaceWaypoints) {
    Stage stage;
    stage.Load("floor at=0,-5.5,0 layer=Terrain: BoxCollider size=50,1,50");
    auto& object = stage.Load(
        "graph: PathGraph\n  a: PathNode Radius=5 exclude=1\n"
        "  b at=8,0,0: PathNode Radius=5 isFixedY=true");
    auto& graph = *object.Get<PathGraph>();
    const PathNode &a = object.Below<PathNode>("node 0"), &b = object.Below<PathNode>("node 1");
    // The exclusion names the node with index 1, so a no longer leads to b, while b still leads to
    // a.
    EXPECT_FALSE(Way(graph, 0, 8).first);
    EXPECT_TRUE(Way(graph, 8, 0).first);
    // The centres are 8 m apart, so the circles meet at x = 4 and z = ±√(5² - 4²) = ±3.
    EXPECT_THAT(PathGraph::searchIntersection(a, b), Optional(ElementsAre(glm::vec2(4, -3), glm::vec2(4, 3))));
    graph.CalculateNodesHeight(2);
    // The floor's top is at -5.5 + .5 = -5, and 2 m above it is -3. The node with isFixedY keeps
    // its 0.
    EXPECT_NEAR(a.position.y, -3, .01);
    EXPECT_EQ(b.ToString(), "8,0,0,5,True");
}

TEST(GraphText, ABadTextIsRefusedWithItsLine) {
    const std::pair<const char*, int> cases[] = {
        {"", 1},
        {"-1", 1},
        {"2000000000\n0,0,0,1\n0", 4},
        {"1\n0,0,0\n0", 2},
        {"1\n0,nan,0,1\n0", 2},
        {"1\n0,0,0,-1\n0", 2},
        {"1\n0,0,0,1,yes\n0", 2},
        {"1\n0,0,0,1\n2,0", 3},
        {"1\n0,0,0,1\n1,1", 3},
    };
    for (const auto& [text, line] : cases)
        EXPECT_THAT([&] { GraphText::Parse(text); },
                    ThrowsMessage<std::invalid_argument>(StartsWith(fmt::format("line {}:", line))))
            << text;
}

TEST(PathGraph, AMissingTextIsLoggedAndLeavesNoWaypoints) {
    Game game;
    auto& graph = *game.Load("graph: PathGraphOptimized graphName=Nowhere").Get<PathGraphOptimized>();
    EXPECT_THAT(graph.GetNodes(), IsEmpty());
    EXPECT_FALSE(graph.GetNearestNode({}));
    EXPECT_GT(game.Logged("ways/Nowhere.txt"), 0);
    EXPECT_EQ(game.Logged("PathGraph. Граф не был считан"), 1);
}

// Any input either gives links that stay within the nodes or an invalid_argument that names a
// line; another exception would escape the catch.
FUZZ(GraphText, Parse, ROW) {
    try {
        const GraphText graph = GraphText::Parse(input);
        for (const std::vector<int>& links : graph.links)
            EXPECT_THAT(links, Each(AllOf(Ge(0), Lt(std::ssize(graph.nodes)))));
    } catch (const std::invalid_argument& fault) {
        EXPECT_THAT(fault.what(), StartsWith("line "));
    }
}

}  // namespace
