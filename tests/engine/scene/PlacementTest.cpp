#include "engine/physics/Collider.h"
#include "support/Stage.h"

using namespace engine;

namespace {
MATCHER_P3(IsAt, x, y, z, "") {
    *result_listener << fmt::format("it is {} {} {}", arg.x, arg.y, arg.z);
    return glm::distance(arg, glm::vec3(x, y, z)) < 1e-2f;
}
}  // namespace

TEST(Placement, YawTurnsRightPitchLooksDownAndAnglesReadBack) {
    EXPECT_THAT(FromEuler({0, 90, 0}) * glm::vec3(0, 0, 1), IsAt(1, 0, 0));
    EXPECT_THAT(FromEuler({90, 0, 0}) * glm::vec3(0, 0, 1), IsAt(0, -1, 0));
    EXPECT_THAT(ToEuler(FromEuler({-30, -100, 20})), IsAt(330, 260, 20));
    EXPECT_THAT(ToEuler(FromEuler({90, 40, 0})), IsAt(90, 40, 0));
    for (const glm::vec3& direction : {glm::vec3(0, 1, 0), glm::vec3(0, -1, 0), glm::vec3(.6, 0, -.8)})
        EXPECT_THAT(LookRotation(direction) * glm::vec3(0, 0, 1), IsAt(direction.x, direction.y, direction.z));
}

TEST(Placement, ANewParentKeepsTheWorldOrTheLocalPlace) {
    Stage stage;
    auto& truck = stage.Load("truck at=10,0,0 rotation=0,90,0 scale=2");
    auto &kept = stage.Load("kept at=10,0,-4"), &moved = stage.Load("moved at=0,0,1");
    kept.SetParent(truck);
    moved.SetParent(truck, Keep::Local);
    EXPECT_THAT(kept.Position(), IsAt(2, 0, 0));
    EXPECT_THAT(kept.WorldScale(), IsAt(1, 1, 1));
    EXPECT_THAT(moved.WorldPosition(), IsAt(12, 0, 0));
}

TEST(Placement, AlongAFlattenedAxisThePositionStaysAsItWas) {
    Stage stage;
    auto& label = *stage.Load("button at=5,0,0 scale=2,2,0\n  label at=0,0,7").Child("label");
    label.SetWorldPosition({9, 6, 3});
    EXPECT_THAT(label.Position(), IsAt(2, 3, 7));
    label.Parent()->SetScale(glm::vec3(0));
    label.SetWorldPosition({1, 1, 1});
    EXPECT_THAT(label.Position(), IsAt(2, 3, 7));
}

TEST(Collider, HasItsBoundsInTheWorld) {
    Stage stage;
    auto boundsOf = [&](std::string_view text) { return stage.Load(text).Get<Collider>()->WorldBounds(); };
    Bounds crate = boundsOf("crate at=1,0,0 rotation=0,90,0: BoxCollider size=4,1,2 center=0,0,3");
    EXPECT_THAT(crate.center, IsAt(4, 0, 0));
    EXPECT_THAT(crate.size, IsAt(2, 1, 4));
    EXPECT_THAT(boundsOf("ball scale=1,3,1: SphereCollider").size, IsAt(3, 3, 3));
    EXPECT_THAT(boundsOf("soldier rotation=0,0,90: CapsuleCollider").size, IsAt(2, 1, 1));
}

TEST(Math, ConversionsAreDefinedEverywhere) {
    EXPECT_EQ(std::tuple(RoundToInt(2.5), RoundToInt(3.5), RoundToInt(-0.5)), std::tuple(2, 4, 0));
    EXPECT_EQ(std::tuple(ToInt(1e30), ToInt(-1e30), ToInt(std::nan(""))), std::tuple(INT32_MAX, INT32_MIN, 0));
    EXPECT_EQ(ToInt<std::int64_t>(1e30), INT64_MAX);
    EXPECT_EQ(Normalized(glm::vec3(1e-6f, 0, 0)), glm::vec3(0));
}
