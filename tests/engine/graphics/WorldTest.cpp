#include "engine/graphics/World.h"

#include "engine/graphics/FramePacer.h"
#include "engine/graphics/MeshRenderer.h"
#include "engine/graphics/Quality.h"
#include "engine/graphics/Screen.h"
#include "support/Stage.h"

using namespace engine;

namespace {
constexpr auto YARD = R"(
yard
  camera at=0,2,0: Camera
  daylight rotation=45,0,0: Daylight
  walker at=0,0,10: MeshRenderer model=props/barrel
  scenery: Scenery
    ground at=0,0,10: MeshRenderer model=hangar/floor ground=true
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

    auto vertices = [](const View& view) { return view.solid.at(1).mesh->vertices.size(); };
    stage.Find("near").SetActive(false);
    EXPECT_LT(vertices(FirstView()), vertices(before));
}

TEST(World, TheQualitySaysWhoThrowsShadowsAndHowFar) {
    Stage stage;
    stage.Load(YARD);
    auto castersAt = [](int level) {
        Quality::Current().SetLevel(level);
        const View view = FirstView();
        return view.shadows.empty() ? 0 : view.shadows[0].casters.size();
    };
    EXPECT_EQ(castersAt(0), 0u);
    EXPECT_EQ(castersAt(1), 1u);
    EXPECT_EQ(castersAt(2), 2u);
    Quality::Current().SetShadowDistance(9);
    EXPECT_EQ(castersAt(2), 1u);
    EXPECT_EQ(castersAt(99), 2u);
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
