#include "engine/graphics/MeshRenderer.h"
#include "engine/physics/Collider.h"
#include "support/Stage.h"

TEST(Rotateobject, SpinsFromAnAngleOfItsOwn) {
    Stage stage;
    stage.random.Seed(1);
    auto &first = stage.Load("a: Rotateobject speed=90"), &second = stage.Load("b: Rotateobject speed=90");
    stage.RunFrames();
    const float start = first.Angles().y;
    EXPECT_GT(std::abs(second.Angles().y - start), 1);
    stage.Run(1);
    EXPECT_NEAR(first.Angles().y, std::fmod(start + 90, 360), .1f);
}

TEST(UiKitMeshColliderCrutch, GivesTheColliderTheShownMesh) {
    Stage stage;
    auto& rifle = stage.Load("rifle: MeshRenderer model=weapons/sparrow, MeshCollider, UiKitMeshColliderCrutch");
    EXPECT_TRUE(engine::AreEqual(rifle.Get<engine::Collider>()->WorldBounds().size,
                                 rifle.Get<engine::MeshRenderer>()->WorldExtent().Size()));
}

TEST(ProfilerEnabler, LogsEachFrameIntoTheDataFolder) {
    Stage stage;
    stage.Load("first: ProfilerEnabler\nsecond: ProfilerEnabler");
    stage.RunFrames(3);
    EXPECT_EQ(std::ranges::count(engine::ReadFile(stage.DataFolder() / "profiler.raw").value(), '\n'), 3);
    EXPECT_GT(stage.Logged("profiler.raw"), 0);
}
