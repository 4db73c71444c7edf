#include "engine/graphics/World.h"

#include "engine/graphics/FramePacer.h"
#include "engine/graphics/MeshRenderer.h"
#include "engine/graphics/Quality.h"
#include "engine/graphics/Screen.h"
#include "engine/graphics/light/OctagonShadow.h"
#include "engine/graphics/pictures/Portrait.h"
#include "support/Stage.h"

using namespace engine;

namespace {
constexpr auto YARD = R"(
yard
  camera at=0,2,0: Camera
  daylight rotation=45,0,0: Daylight
  walker at=0,0,10: MeshRenderer model=props/barrel
  scenery: Scenery
    ground at=0,0,10: MeshRenderer model=hangar/floor
    near at=1,0,8: MeshRenderer model=props/barrel
    alsoNear at=-1,0,8: MeshRenderer model=props/crate
    behind at=0,0,-60: MeshRenderer model=props/crate)";

View FirstView() { return World::Current().Views().at(0); }
bool IsNear(const glm::vec3& one, const glm::vec3& other) { return glm::distance(one, other) < 1e-2f; }
}  // namespace

TEST(Camera, ConvertsBetweenTheWorldAndTheScreen) {
    Stage stage;
    Screen::Current().SetSize({200, 100});
    const Camera& camera = *stage.Load("camera at=0,1,0 rotation=0,90,0 scale=3: Camera fieldOfView=90").Get<Camera>();
    const glm::vec3 upperRight(10, 11, -20);
    EXPECT_TRUE(IsNear(camera.WorldToScreen(upperRight), {200, 100, 10}));
    EXPECT_TRUE(IsNear(camera.ViewportToWorld({1, 1, 10}), upperRight));
    EXPECT_LT(camera.WorldToViewport({-5, 1, 0}).z, 0);
    const glm::vec4 drawn = camera.ToClip() * glm::vec4(upperRight, 1);
    EXPECT_TRUE(IsNear(glm::vec3(drawn.x, drawn.y, 0) / drawn.w, {1, 1, 0}));
}

TEST(Camera, TheyComeByDepthAndSeeOnlyTheirLayers) {
    Stage stage;
    EXPECT_FALSE(Camera::Main());
    stage.Load("over: Camera main=false depth=5 layers=2");
    SceneObject& main = stage.Load("main: Camera layers=1");
    SceneObject& barrel = stage.Load("barrel at=0,0,5: MeshRenderer model=props/barrel");
    barrel.SetLayer(1);
    EXPECT_EQ(Camera::Main(), main.Get<Camera>());
    const std::vector<View> views = World::Current().Views();
    EXPECT_EQ(views.at(0).solid.size(), 0u);
    EXPECT_EQ(views.at(1).solid.size(), 1u);

    main.DestroyNow();
    EXPECT_FALSE(Camera::Main());
}

TEST(World, JoinsSceneryOnceAndLeavesOutWhatIsNotSeen) {
    Stage stage;
    stage.Load(YARD);
    const View before = FirstView();
    EXPECT_EQ(before.solid.size(), 3u);  // the ground, the two near things as one, the walker
    EXPECT_TRUE(FirstView().ChangedSince(before).IsEmpty());

    stage.Find("walker").SetPosition({.5f, 0, 10});
    const Extent changed = FirstView().ChangedSince(before);
    EXPECT_FALSE(changed.IsEmpty());
    EXPECT_LT(changed.Size().x, .5f);

    auto vertices = [](const View& view) {
        return view.solid.at(0).mesh->vertices.size() + view.solid.at(1).mesh->vertices.size();
    };
    stage.Find("near").SetActive(false);
    EXPECT_LT(vertices(FirstView()), vertices(before));
}

TEST(World, SceneryLosesItsFineEdgesOnlyFromAfar) {
    Stage stage;
    stage.Load("yard\n  camera: Camera\n  scenery: Scenery\n    crate at=0,0,30: MeshRenderer model=props/crate");
    const MeshPointer near = FirstView().solid.at(0).mesh;
    stage.Find("camera").SetPosition({0, 0, -150});
    const MeshPointer far = FirstView().solid.at(0).mesh;
    EXPECT_LT(far->indices.size(), near->indices.size());
    EXPECT_EQ(far->extent, near->extent);
}

TEST(World, TheQualitySaysWhichShadowsThereAreAndHowFar) {
    Stage stage;
    stage.Load(YARD);
    stage.Find("walker").Add<OctagonShadow>();
    auto shadowsAt = [](int level) {
        Quality::Current().SetLevel(level);
        const View view = FirstView();
        return fmt::format("{}{}{}", view.sceneryShadows ? "scenery " : "", view.movingShadows ? "moving " : "",
                           view.translucent.empty() ? "" : "octagon ");
    };
    EXPECT_EQ(shadowsAt(0), "");
    EXPECT_EQ(shadowsAt(1), "octagon ");
    EXPECT_EQ(shadowsAt(2), "scenery moving ");
    stage.Find("walker").SetPosition({0, 0, 35});
    EXPECT_EQ(shadowsAt(2), "scenery octagon ");
    Quality::Current().SetShadowDistance(30);
    EXPECT_EQ(shadowsAt(2), "scenery ");
    EXPECT_EQ(shadowsAt(99), "scenery octagon ");
}

TEST(World, AnOctagonLiesOnTheRampBelowAJumper) {
    Stage stage;
    stage.Load("ramp rotation=-30,0,0: BoxCollider size=9,1,9 center=0,-0.5,0");
    const Piece octagon = stage.Load("jumper at=0,3,0: OctagonShadow").Get<OctagonShadow>()->OnTheGround();
    const glm::vec3 normal = stage.Find("ramp").Up();
    for (const Mesh::Vertex& vertex : octagon.mesh->vertices)
        EXPECT_NEAR(glm::dot(glm::vec3(octagon.toWorld * glm::vec4(vertex.position, 1)), normal), .02, .005);
}

TEST(World, TheShadowMapsStayOnTheirTexelsWhileTheCameraMoves) {
    Stage stage;
    stage.Load(YARD);
    const View first = FirstView();
    auto inTexels = [](const View& view) {
        return glm::vec2(view.movingShadows->toClip * glm::vec4(.3f, 0, 10, 1)) * (float(view.movingShadows->side) / 2);
    };
    for (int step = 1; step < 20; ++step) {
        stage.Find("camera").SetPosition({float(step) * .037f, 2, float(step) * .113f});
        stage.Find("camera").SetAngles({0, float(step) * .7f, 0});
        const View view = FirstView();
        const glm::vec2 shift = inTexels(view) - inTexels(first);
        EXPECT_LT(glm::distance(shift, glm::round(shift)), .01f);
        EXPECT_EQ(view.sceneryShadows, first.sceneryShadows);
    }
}

TEST(World, SmallRowsAreLeftOutWithDistanceUnlessTheLensIsLong) {
    Stage stage;
    Camera& camera = *stage.Load("camera: Camera").Get<Camera>();
    SceneObject& thing = stage.Load("thing at=0,0,3: MeshRenderer");
    thing.Get<MeshRenderer>()->SetModel(std::make_shared<Model>("", "box wood 1,1,1\nbox rust .05,.05,.05 at=0,1,0"));
    auto triangles = [] {
        const Piece piece = FirstView().solid.at(0);
        return (piece.mesh->indices.size() - piece.firstIndex) / 3;
    };
    EXPECT_EQ(triangles(), 24u);
    thing.SetPosition({0, 0, 60});
    EXPECT_EQ(triangles(), 12u);
    camera.SetFieldOfView(5);
    EXPECT_EQ(triangles(), 24u);
}

TEST(Camera, ItsPlanesAndCullDistancesDecideWhatIsDrawnAndVisible) {
    Stage stage;
    Camera& camera = *stage.Load("camera: Camera").Get<Camera>();
    MeshRenderer& barrel =
        *stage.Load("barrel at=0,0,30 layer=Water: MeshRenderer model=props/barrel").Get<MeshRenderer>();
    const std::pair<std::function<void()>, bool> STEPS[] = {
        {[&] { camera.SetCullDistance(0, 10); }, true},
        {[&] { camera.SetCullDistance(barrel.Owner().Layer(), 20); }, false},
        {[&] { camera.SetCullDistance(barrel.Owner().Layer(), 0); }, true},
        {[&] { camera.SetFar(25); }, false},
        {[&] { camera.SetFar(50); }, true},
        {[&] { camera.SetNear(35); }, false},
        {[&] { camera.SetNear(0); }, true},
        {[&] { barrel.SetEnabled(false); }, false},
    };
    for (int step = 0; const auto& [change, isSeen] : STEPS) {
        change();
        EXPECT_EQ(barrel.IsVisible(), isSeen) << ++step;
        EXPECT_EQ(FirstView().solid.size(), isSeen ? 1u : 0u) << step;
    }
}

TEST(Portrait, HasItsSizeAndIsBlankWithoutAWindow) {
    Stage stage;
    const ui::ImagePointer portrait = Portrait{.size = {10, 30}}.Of(Template("Soldiers/Ranger"));
    stage.RunFrames();
    EXPECT_EQ(portrait->size, glm::vec2(10, 30));
    EXPECT_EQ(portrait->pixels, std::vector<std::uint32_t>(300));
    EXPECT_FALSE(stage.scenes.Find<MeshRenderer>(Inactive::Too));
}

TEST(FramePacer, SleepsUpToTheLimitButNeverHurriesToCatchUp) {
    FramePacer pacer;
    std::this_thread::sleep_for(std::chrono::milliseconds(30));
    pacer.WaitForFrame(.002);
    const std::clock_t processorTime = std::clock();
    double seconds = 0;
    for (int frame = 0; frame < 10; ++frame) seconds += pacer.WaitForFrame(.004);
    EXPECT_GT(seconds, .02);
    EXPECT_LT(double(std::clock() - processorTime) / CLOCKS_PER_SEC, .01);
}
