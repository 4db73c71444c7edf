// The rules of docs/maps.md, on every map that the local server lists.
#include "MapSurvey.h"
#include "SharedPlanes.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/MeshRenderer.h"
#include "engine/interface/look/Pictures.h"
#include "engine/physics/MeshCollider.h"
#include "engine/physics/RigidBody.h"
#include "engine/text/Strings.h"
#include "game/common/localization/Localizer.h"
#include "game/features/battle/maps/Map.h"
#include "game/features/battle/maps/MapField.h"
#include "game/features/battle/maps/MapParticles.h"
#include "game/features/battle/maps/crashable/CrashableObjectBase.h"
#include "game/features/battle/maps/scenery/QualityCutter.h"
#include "game/features/battle/paths/GraphSurvey.h"
#include "game/features/battle/paths/PathGraphOptimized.h"
#include "game/state/project/MapId.h"

using namespace engine;
using namespace testing;
using Places = MapSurvey::Places;

namespace {
constexpr glm::vec3 UP{0, 1, 0}, ORIGIN{0};

// Random and disabled entries are left out, so enabling a map in the server's list is enough to
// have it tested. This runs while gtest registers the tests, before any map is loaded.
std::vector<MapId> ListedMaps() {
    std::vector<MapId> maps;
    for (const Json list = Json::Parse(*ReadFile(Resources::FindFolder() / "server/options/Maps.json"));
         const Json& row : list.Items())
        if (const auto id = MapId(row["mapId"].AsInteger()); id != MapId::random_map && row["isEnabled"].AsBool())
            maps.push_back(id);
    return maps;
}

// Compares the registered name of the component's exact class, so a derived component does not
// answer to the name of its base.
bool Bears(const SceneObject& object, std::string_view component) {
    return std::ranges::any_of(object.Components(), [&](const Component* each) {
        return ComponentClass::Of(typeid(*each)).name == component;
    });
}

// Expects at least one place. With none, 0 / 0 gives NaN, which fails the comparisons made with
// the result.
float Mean(const Places& places, const auto& measure) {
    float sum = 0;
    for (const glm::vec3& place : places) sum += measure(place);
    return sum / float(places.size());
}

// ---- what the scene holds

void CheckHoldings(MapSurvey& map, const std::string& name) {
    SceneObject& root = map.scenes.Root();
    // Fatal, because the lines below and CheckObjects use the level's root without asking again.
    ASSERT_TRUE(Map::LevelObjectsRoot() && MapParticles::Instance);
    // A map called scnb_X must keep its objects under a root called Level_X.
    EXPECT_EQ(Map::LevelObjectsRoot()->Name(), Replace(name, "scnb_", "Level_"));
    EXPECT_EQ(Map::CameraInitialPlace()->Name(), "cameraInitialPlace");
    EXPECT_THAT(MapParticles::Instance->CameraParticles(), Not(IsEmpty()));
    for (const char* component : {"Daylight", "QualityCutter", "AmbienceSound", "TankUnderground", "MapField"})
        EXPECT_TRUE(root.FirstBelow([&](SceneObject& object) { return Bears(object, component); })) << component;
    EXPECT_TRUE(root.GetBelow<CrashableObjectBase>());

    EXPECT_THAT(map.Read(), Contains("map: " + name));
    EXPECT_THAT(Localizer::Instance->GetText(name), Not(HasSubstr("scnb_")));
    EXPECT_TRUE(ui::LoadPicture("Maps/Map_Selection_" + name)) << "scripts/photograph.py takes its picture";
    EXPECT_THAT(map.AllErrors(), IsEmpty());
}

/// All players have the same ground, whatever has broken or was cut on their client.
void CheckObjects(MapSurvey& map) {
    const SceneObject& level = *Map::LevelObjectsRoot();
    level.ForEachBelow([&](SceneObject& object) {
        const auto expect = [&](bool holds, const char* rule) {
            map.Expect(holds, rule, object.WorldPosition(), object.Name());
        };
        // Counts for parts too: a plank below a breakable fence breaks with it.
        const bool breaks = object.GetAbove<CrashableObjectBase>() != nullptr;
        if (breaks || Bears(object, "SpinningObject") || Bears(object, "Animation"))
            expect(!object.GetAbove<Scenery>(), "What breaks or moves lies outside of Scenery");
        for (const Collider* collider : object.GetAll<Collider>()) {
            if (!collider->IsEnabled()) continue;
            // Triggers are held to this as well, so the collider that sets off a crash has to lie
            // outside of what breaks.
            expect(!breaks, "What breaks is not solid");
            // The rays in these checks look only at the layers in map.solids. A solid on another
            // layer would stop soldiers without being seen here, except for what is marked with
            // Overhangs, which is exempt.
            if (collider->IsTrigger())
                expect(object.Layer() == Layers::Named("Ignore Raycast"), "A trigger lies on Ignore Raycast");
            else if (!Bears(object, "Overhangs"))
                expect(map.solids.Has(object.Layer()), "A solid lies on Terrain or Default");
        }
    });
    // Empty entries in the list are passed over. The origin is given only to fill the place in the
    // report, where the object's name tells what is meant.
    for (const auto& setting : level.GetBelow<QualityCutter>()->Settings())
        for (const auto& object : setting.objectsToDisable)
            if (object)
                map.Expect(!object->GetBelow<Collider>() && !object->GetAbove<Scenery>(),
                           "What is cut has no collider and lies outside of Scenery", ORIGIN, object->Name());
}

/// Where two colours fight for the same pixels, the picture flickers as the player moves.
void CheckFaces(MapSurvey& map) {
    SharedPlanes planes;
    for (const MeshRenderer* renderer : map.scenes.FindAll<MeshRenderer>()) planes.Add(*renderer);
    for (const SharedPlanes::Place& place : planes.Find()) {
        // Lifted 2 cm off the shared plane, so that the line of sight ends just before the surface
        // and is not stopped by it.
        const glm::vec3 eye = place.middle + place.normal * .02f;
        const bool isSeen = std::ranges::any_of(map.ground, [&](const glm::vec3& ground) {
            const glm::vec3 way = eye - ground - MapSurvey::HEAD;
            // The first term is in metres, as way is not normalised: the viewer's head must be
            // more than about 0.3 m in front of the plane. For a floor seen from 1.5 m above it is
            // 0.02 - 1.5 = -1.48. The ray comes last because it costs most.
            return glm::dot(way, place.normal) < -.3f && glm::length(way) < 15 &&
                   !Physics::Current().Linecast(ground + MapSurvey::HEAD, eye, map.solids, Triggers::Ignore);
        });
        map.Expect(!isSeen, "No two colours lie in one plane", place.middle, place.models);
    }
}

/// A soldier who runs at a rock or a wall must not end up inside of it.
void CheckSolids(MapSurvey& map) {
    constexpr float CHEST = 1, KNEE = .3f, REACH = 4, DEEPEST = .25f;
    // Trees is not among the solid layers, so the copies are found by rays that ask for them and
    // stay invisible to those that look for solids.
    const LayerMask shownOnes = LayerMask::Of({"Trees"});
    std::vector<SceneObject*> copies;  // of what is drawn, for rays
    for (const MeshRenderer* renderer : map.scenes.FindAll<MeshRenderer>()) {
        if (!Bears(renderer->Owner(), "ModelCollider")) continue;
        SceneObject& copy = *copies.emplace_back(&map.Load("copy layer=Trees: MeshCollider"));
        // Keeping the local transform puts the copy exactly over its parent, with the same turn
        // and scale.
        copy.SetParent(renderer->Owner(), Keep::Local);
        copy.Get<MeshCollider>()->SetSharedMesh(renderer->Mesh());
    }
    for (const glm::vec3& place : map.ground)
        for (float angle = 0; angle < 360; angle += 22.5f) {
            const glm::vec3 chest = place + UP * CHEST, direction = FromEuler({0, angle, 0}) * glm::vec3(0, 0, 1);
            // Two rays go out at chest height in each of 16 directions. This one finds the
            // collider, and the next looks for the drawn face in front of it, no farther than the
            // collider itself. Without a hit in both there is nothing to compare.
            const auto stop = Physics::Current().Raycast(chest, direction, REACH, map.solids, Triggers::Ignore);
            const auto shown =
                stop ? Physics::Current().Raycast(chest, direction, stop->distance, shownOnes) : std::nullopt;
            // The drawn face must belong to the same object as the collider. A copy hangs directly
            // below its original, hence the comparison with the parent.
            if (!shown || shown->collider->Owner().Parent() != &stop->collider->Owner()) continue;
            // Measured again at knee height, because a low solid may stop the body before the
            // chest gets that far.
            const float way = map.Reach(place + UP * KNEE, direction, stop->distance);
            // The way past the drawn face, taken at right angles to the solid. With the face at 2
            // m and the solid at 2.4 m, running straight on gives 0.4 m and breaks the rule, while
            // at 60 degrees from the normal it is 0.2 m and passes. If the knee is stopped before
            // the face, the depth is negative.
            const float depth = (way - shown->distance) * -glm::dot(direction, stop->normal);
            map.Expect(depth <= DEEPEST, "A solid ends where it is seen", shown->point,
                       fmt::format("{:.2f} m, {}", depth, stop->collider->Name()));
        }
    // The later checks cast rays and run bodies in the same scene, so the copies must not outlive
    // this one.
    for (SceneObject* copy : copies) copy->DestroyNow();
}

// ---- the ground

void CheckGround(MapSurvey& map) {
    const glm::vec3 size = map.scenes.Root().GetBelow<MapField>()->Bounds().size;
    // Tests the shorter and the longer side, so a map may stretch along either axis.
    EXPECT_THAT(std::min(size.x, size.z), testing::AllOf(Ge(60), Le(90)));
    EXPECT_THAT(std::max(size.x, size.z), testing::AllOf(Ge(70), Le(120)));
    // Fatal, since the ways below, and those from the bases later, are measured to this point.
    ASSERT_TRUE(NavMesh::Sample(ORIGIN, .3f)) << "the world's origin cannot be walked on";

    for (const glm::vec3& place : map.ground) {
        // PathLength gives infinity where no way exists.
        map.Expect(MapSurvey::PathLength(place, ORIGIN) < INFINITY, "A way leads to the origin", place);
        // The rays go 7 m, so a result of 7 means that nothing was hit. The extra centimetre
        // allows for rounding at exactly 6 m.
        map.Expect(std::ranges::min(map.ReachAround(place + UP * .9f, 7)) < 6.01f, "Cover is within 6 m", place);
        // Starts 0.6 m above the place and ends 1.4 m below it, as the navigation mesh need not
        // lie exactly on the floor. The rules after it need a floor to measure.
        const auto floor = Physics::Current().Raycast(place + UP * .6f, -UP, 2, map.solids, Triggers::Ignore);
        if (!floor) continue;
        map.Expect(floor->collider->Owner().Layer() == Layers::Named("Terrain"), "The floor lies on Terrain", place,
                   floor->collider->Owner().Name());
        // Half a degree is allowed on top of the 30. The normal's height is the cosine of the
        // slope, so it may not fall to 0.862 or below.
        map.Expect(floor->normal.y > std::cos(glm::radians(30.5f)), "The floor slopes by at most 30 degrees", place);
        // The ray starts 1 m above the floor and has to get more than 2.95 m up, so a ceiling at
        // 3.9 m fails.
        map.Expect(map.Reach(floor->point + UP, UP, 3) > 2.95f, "The ceiling is 4 m high", place);
    }
}

// Takes each third place of the ground and gathers the length of the view in all directions tried.
// After sorting, the entry at eight tenths bounds the shorter views: of 1000 it is index 800, so
// at least 800 are no longer than it.
void CheckViews(MapSurvey& map) {
    std::vector<float> views;
    for (std::size_t i = 0; i < map.ground.size(); i += 3)
        std::ranges::copy(map.ReachAround(map.ground[i] + MapSurvey::HEAD, 200, true), std::back_inserter(views));
    std::ranges::sort(views);
    EXPECT_LT(views[views.size() * 8 / 10], 35) << "four of five views end within 35 m";
    EXPECT_GE(views.back(), 60) << "one view is long";
}

void CheckGraph(MapSurvey& map) {
    const auto holders = map.scenes.FindAllWithTag("Graph Map");
    ASSERT_THAT(holders, SizeIs(1));
    auto& flown = *holders[0]->Get<PathGraphOptimized>();
    // Surveys the finished scene anew and compares it with the graph stored in the map, so a map
    // that gained or lost nodes since its graph was saved is noticed. A mismatch ends only this
    // check, and the following ones still run.
    const GraphText graph = SurveyGraph(Bots::WaypointsManager::Instance->Region());
    ASSERT_EQ(flown.GetNodes().size(), graph.nodes.size());
    for (std::size_t index = 0; index < graph.nodes.size(); ++index) {
        const glm::vec3 node = graph.nodes[index].position;
        std::vector<IPathGraph::Node> path;
        // Only one node in ten is tried, which keeps the number of searches down. The links are
        // checked for all nodes.
        if (index % 10 == 0) map.Expect(flown.FindPath(ORIGIN, node, path), "A drone finds its way", node);
        for (const int link : graph.links[index])
            map.Expect(!Physics::Current().Linecast(node, graph.nodes[link].position, map.solids, Triggers::Ignore),
                       "No link passes through a solid", node);
    }
    for (const glm::vec3& place : map.ground)
        map.Expect(glm::distance(flown.GetNearestNode(place + 2.f * UP)->position, place + 2.f * UP) < 6,
                   "Drones get within 6 m", place);
}

// ---- where soldiers and pick-ups appear

void CheckSpawnPoints(MapSurvey& map, const Places& points, std::size_t least) {
    EXPECT_GE(points.size(), least);
    for (const glm::vec3& point : points) {
        map.Expect(NavMesh::Sample(point, .3f).has_value(), "A spawn point lies on the navigation mesh", point);
        // One height finds low things such as kerbs and crates, the other what hangs or sticks out
        // at the chest. The rays end at 2 m, so a result of 2 means that nothing is in the way.
        for (const float height : {.45f, 1.5f})
            map.Expect(std::ranges::min(map.ReachAround(point + UP * height, 2)) >= 2,
                       "A spawn point has 2 m free all round", point);
        const auto isNear = [&](const glm::vec3& other) { return glm::distance(point, other) <= 4; };
        // The point counts itself, so 1 means that it is alone. Two points at the same place would
        // both count 2.
        map.Expect(std::ranges::count_if(points, isNear) == 1, "Spawn points lie more than 4 m apart", point);
    }
}

void CheckDeathmatch(MapSurvey& map) {
    const Places points = map.PointsOf("SpawnPoints_D/0");
    CheckSpawnPoints(map, points, 16);
    for (const glm::vec3& point : points) {
        // Each place adds 1 if it sees the point, so the mean is a share: 100 of 400 places give
        // 0.25 and still pass.
        const float share = Mean(map.ground, [&](const glm::vec3& place) { return map.Sees(place, point) ? 1.f : 0; });
        map.Expect(share <= .25f, "At most a quarter of the ground sees a deathmatch point", point,
                   fmt::format("{:.0f} %", share * 100));
    }
}

void CheckBases(MapSurvey& map) {
    const std::array bases{map.PointsOf("SpawnPoints_T/0"), map.PointsOf("SpawnPoints_T/1")};
    const Places bonuses = map.PointsOf("BonusPoints");
    EXPECT_GE(bonuses.size(), 8);
    // The point is lowered by the metre it floats, and the mesh must then be within 0.35 m.
    for (const glm::vec3& point : bonuses)
        map.Expect(NavMesh::Sample(point - UP, .35f).has_value(), "A bonus point lies 1 m above the mesh", point);

    std::array<glm::vec3, 2> middles{};
    std::array<float, 2> toMiddle{}, toBonus{};
    for (const int team : {0, 1}) {
        CheckSpawnPoints(map, bases[team], 8);
        for (const glm::vec3& point : bases[team]) middles[team] += point / float(bases[team].size());
        toMiddle[team] = Mean(bases[team], [](const glm::vec3& point) { return MapSurvey::PathLength(point, ORIGIN); });
        // For each spawn point the way to its nearest bonus is taken, and these are averaged over
        // the team. A bonus that cannot be reached counts as infinitely far and loses to any
        // other.
        toBonus[team] = Mean(bases[team], [&](const glm::vec3& point) {
            float nearest = INFINITY;
            for (const glm::vec3& bonus : bonuses)
                nearest = std::min(nearest, MapSurvey::PathLength(point, bonus - UP));
            return nearest;
        });
    }
    // The ratio may be off by 0.09, so 43 m against 40 m passes with 1.075 while 44 m against 40 m
    // fails with 1.1.
    EXPECT_NEAR(toMiddle[0] / toMiddle[1], 1, .09) << toMiddle[0] << " m and " << toMiddle[1] << " m to the origin";
    EXPECT_NEAR(toBonus[0] / toBonus[1], 1, .09) << toBonus[0] << " m and " << toBonus[1] << " m to a bonus point";
    // The mean over all pairs of points, so with 8 points a side it takes 64 ways.
    const float apart = Mean(bases[0], [&](const glm::vec3& from) {
        return Mean(bases[1], [&](const glm::vec3& to) { return MapSurvey::PathLength(from, to); });
    });
    EXPECT_THAT(apart, testing::AllOf(Ge(70), Le(110))) << "metres between the bases";

    for (const int team : {0, 1})
        for (const glm::vec3& point : bases[team]) {
            // The other half is the ground nearer to the other team's middle, as the crow flies.
            // The search stops at the first place that sees the point, so one watcher is reported
            // for each point.
            const auto watcher = std::ranges::find_if(map.ground, [&](const glm::vec3& place) {
                return glm::distance(place, middles[1 - team]) < glm::distance(place, middles[team]) &&
                       map.Sees(place, point);
            });
            if (watcher != map.ground.end())
                map.Expect(false, "The other half does not see a team's point", point,
                           "from " + MapSurvey::Text(*watcher));
        }
}

/// A battle begins with a view along a street, and not with the nose at a wall.
void CheckFirstViews(MapSurvey& map) {
    constexpr float FREE = 12;
    constexpr glm::vec3 LENS{.95f, 1.87f, 0};  // it looks past his right shoulder
    const SceneObject* start = nullptr;
    for (const char* group : {"SpawnPoints_D/0", "SpawnPoints_T/0", "SpawnPoints_T/1"})
        for (const SceneObject* point : map.scenes.Root().Below(group)->Children()) {
            const glm::vec3 place = point->WorldPosition();
            float free = FREE;
            // Looks ahead both from the soldier's head and from where the camera stands in the
            // spawn point's own space. The shorter view counts, and since it is cut off at 12 m,
            // only an open view reaches the limit.
            for (const glm::vec3& eye : {place + MapSurvey::HEAD, point->ToWorld(LENS)})
                free = std::min(free, map.Reach(eye, point->Forward(), FREE, true));
            map.Expect(free >= FREE, "A spawn point looks 12 m ahead", place, fmt::format("{:.1f} m", free));
            // Finds the point he was put at, which must be one of a team's. It serves as the
            // reference for the directions below.
            if (glm::distance(place, map.Me().Position()) < 1 && std::string_view(group).contains("_T")) start = point;
        }
    ASSERT_TRUE(start) << "the player does not stand at a point of his team";
    const glm::vec3 ahead = start->Forward();
    // 0.95 lets the soldier be turned by about 18 degrees from his point, and 0.99 the camera by
    // about 8. The camera's direction is first laid flat, so that looking down does not count
    // against it.
    EXPECT_GT(glm::dot(ahead, map.Me().Owner().Forward()), .95f);
    EXPECT_GT(glm::dot(ahead, Normalized(ProjectOnPlane(Camera::Main()->Owner().Forward(), UP))), .99f);
}

// ---- running at the edges

/// A soldier's body that passes through the others.
struct Runner {
    engine::Ref<RigidBody> body;
    glm::vec3 start, direction;

    // Keeps the vertical speed, so that a runner who has left the ground goes on falling.
    void Run(const glm::vec3& velocity) const { body->SetVelocity({velocity.x, body->Velocity().y, velocity.z}); }
    // Leads to the nearest point of the mesh within 3 m, or back to the start if there is none.
    // The height is dropped because runners are steered only sideways.
    glm::vec3 WayToMesh() const {
        return ProjectOnPlane(NavMesh::Sample(body->Position(), 3).value_or(start) - body->Position(), UP);
    }
};

/// One for each square of 5 m and direction in which the mesh ends: at a wall, a ledge or the fence.
std::vector<Runner> LineUp(MapSurvey& map) {
    constexpr float SQUARE = 5;
    std::vector<Runner> runners;
    std::set<std::array<int, 4>> taken;
    for (const glm::vec3& place : map.ground)
        for (int side = 0; side < 4; ++side) {
            const glm::vec3 direction = FromEuler({0, float(side) * 90 + 12, 0}) * glm::vec3(0, 0, 1);
            // If the mesh goes on 1.5 m ahead, there is no edge to run at. The directions are 12,
            // 102, 192 and 282 degrees.
            if (NavMesh::Sample(place + direction * 1.5f, .6f)) continue;
            // Squares are 5 m wide but only 2 m high, so floors above one another get their own
            // runners. The place (12, 3, -7) falls into (2, 1, -2).
            const glm::ivec3 square = glm::floor(place / glm::vec3(SQUARE, 2, SQUARE));
            if (!taken.insert({square.x, square.y, square.z, side}).second) continue;
            // The capsule's centre is at half its height, so the object's position is at the feet.
            // It starts 0.1 m up so as not to begin inside the floor, and its frozen rotation
            // keeps it upright.
            SceneObject& runner = map.Load(fmt::format(
                "runner at={} layer=Trees: RigidBody isWalking=true mass=1000 isContinuous=true frozen=rotationX,"
                "rotationY,rotationZ, CapsuleCollider center=0,0.78,0 radius=0.35 height=1.56",
                MapSurvey::Text(place + UP * .1f)));
            runners.push_back({runner.Get<RigidBody>(), place, direction});
        }
    return runners;
}

void CheckEdges(MapSurvey& map) {
    constexpr float SPEED = 7;
    constexpr int RUNNING_FRAMES = 25, FALLING_FRAMES = 50, RETURNING_FRAMES = 20;
    std::vector<Runner> runners = LineUp(map);
    // All runners move in the same frames, so their number does not lengthen the run. The speed is
    // set anew each frame because collisions take it away.
    for (int frame = 0; frame < RUNNING_FRAMES; ++frame, map.RunFrames())
        for (const Runner& runner : runners) runner.Run(runner.direction * SPEED);

    // Whoever is back on the mesh has passed; the others fall, and then try to walk back.
    const auto hasPassed = [](const Runner& runner) {
        const bool isBack = runner.body->IsGrounded() && NavMesh::Sample(runner.body->Position(), .35f);
        // The body is destroyed inside the predicate. This works because erase_if asks exactly
        // once for each runner and then drops those that passed.
        if (isBack) runner.body->Owner().DestroyNow();
        return isBack;
    };
    for (int frame = 0; frame < FALLING_FRAMES + RETURNING_FRAMES; ++frame, map.RunFrames()) {
        std::erase_if(runners, hasPassed);
        for (const Runner& runner : runners) runner.Run(Normalized(runner.WayToMesh()) * SPEED / 2.f);
    }
    for (const Runner& runner : runners)
        map.Expect(false, "Who runs at an edge neither gets out nor stuck", runner.body->Position(),
                   "from " + MapSurvey::Text(runner.start));
}

struct EveryMap : TestWithParam<MapId> {};

TEST_P(EveryMap, KeepsTheRules) {
    MapSurvey map(GetParam());
    // Comes first because the others rely on the level's root. The helpers' fatal failures leave
    // only the helper itself, so the macro is needed to end the test.
    ASSERT_NO_FATAL_FAILURE(CheckHoldings(map, std::string(NameOf(GetParam()))));
    CheckObjects(map);
    CheckFaces(map);
    CheckSolids(map);
    ASSERT_NO_FATAL_FAILURE(CheckGround(map));
    CheckViews(map);
    CheckGraph(map);
    CheckDeathmatch(map);
    CheckBases(map);
    ASSERT_NO_FATAL_FAILURE(CheckFirstViews(map));
    // Comes last, as it puts bodies into the scene and lets 95 frames pass, while the checks
    // before it look at the map as it was loaded.
    CheckEdges(map);
    // Broken rules are gathered by map.Expect and fail the test together here, so one run shows
    // them all with their places.
    if (const std::string report = map.Report(); !report.empty()) ADD_FAILURE() << NameOf(GetParam()) << report;
    map.log.clear();  // the start of the game would bury the report
}

// The names come from the maps so that a single one can be picked with a filter. gtest requires
// them to be unique and to consist of letters, digits and underscores.
INSTANTIATE_TEST_SUITE_P(, EveryMap, ValuesIn(ListedMaps()),
                         [](const auto& test) { return std::string(NameOf(test.param)); });
}  // namespace
