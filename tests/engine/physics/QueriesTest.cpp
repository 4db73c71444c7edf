#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "support/Stage.h"

using namespace engine;

namespace {
constexpr glm::vec3 AHEAD{0, 0, 1};

struct Queries : testing::Test, Stage {
    std::string NameAhead(LayerMask layers = DEFAULT_LAYERS, Triggers triggers = Triggers::Count) {
        const auto hit = physics.Raycast({}, AHEAD, 100, layers, triggers);
        return hit ? hit->collider->Name() : "";
    }
    static std::string Names(const std::vector<Ref<Collider>>& colliders) {
        return fmt::format("{}", fmt::join(colliders | std::views::transform(&Collider::Name), " "));
    }
    Physics& physics = Get<Physics>();
};
}  // namespace

TEST_F(Queries, HitEveryShapeExactlyAt200MetresButNotFromInside) {
    // Each has its near side at z = 200.
    for (auto shape : {"at=0,0,200.15 rotation=0,0,30: BoxCollider size=0.3,0.3,0.3", "at=0,0,200.5: SphereCollider",
                       "at=0,0.3,201 scale=2: CapsuleCollider", "at=0,-1,202.5: MeshCollider model=houses/storey",
                       "at=0,-1,202.5 scale=-1,1,1: ModelCollider model=houses/storey"}) {
        SceneObject& thing = Load(fmt::format("thing {}", shape));
        for (float radius : {0.f, .16f}) {
            SCOPED_TRACE(fmt::format("{}, radius {}", shape, radius));
            const auto hit = physics.SphereCast({}, radius, AHEAD * 7.f);
            ASSERT_TRUE(hit);
            EXPECT_NEAR(hit->distance, 200 - radius, .001);
            EXPECT_LT(glm::distance(hit->point, AHEAD * 200.f), .01);
            EXPECT_LT(Angle(hit->normal, -AHEAD), 1);
            EXPECT_FALSE(physics.SphereCast({}, radius, AHEAD, 199.8f));
            EXPECT_FALSE(physics.SphereCast(AHEAD * 200.1f, radius, AHEAD));
            EXPECT_FALSE(physics.SphereCast(AHEAD * 200.1f, radius, -AHEAD));
        }
        thing.DestroyNow();
    }
}

TEST_F(Queries, ASweptSphereRoundsAnEdge) {
    Load("box at=0.5,0,5.5: BoxCollider");
    const auto hit = physics.SphereCast({-.3f, 0, 0}, .5f, AHEAD);
    ASSERT_TRUE(hit);
    EXPECT_NEAR(hit->distance, 4.6, .001);
    EXPECT_LT(Angle(hit->normal, {-.6f, 0, -.8f}), .5);
    EXPECT_FALSE(physics.SphereCast({-.51f, 0, 0}, .5f, AHEAD));
    EXPECT_TRUE(physics.Linecast({.5f, 0, 0}, {.5f, 0, 5.01f}));
    EXPECT_FALSE(physics.Linecast({.5f, 0, 0}, {.5f, 0, 4.99f}));
}

TEST_F(Queries, SweepsAgreeWithTheExactDistanceToBoxesOfAnySize) {
    random.Seed(1);
    auto any = [&](float least, float most) {
        return glm::vec3{random.Range(least, most), random.Range(least, most), random.Range(least, most)};
    };
    auto& box = *Load("box at=40,0,-70: BoxCollider").Get<BoxCollider>();
    for (int i = 0; i < 3000 && !HasFailure(); ++i) {
        const glm::vec3 half = glm::exp(any(-3, 4));
        box.SetSize(half * 2.f);
        box.Owner().SetAngles(i % 2 ? any(0, 360) : glm::vec3(0));
        auto distanceTo = [&](const glm::vec3& point) {
            return glm::length(glm::max(glm::abs(box.Owner().ToLocal(point)) - half, 0.f));
        };
        const float radius = random.Range(.05f, .6f);
        const glm::vec3 goal = box.Owner().ToWorld(half * any(-1, 1)) + Normalized(any(-1, 1)) * radius * .95f;
        const glm::vec3 origin = goal + any(-30, 30);
        if (distanceTo(origin) < radius + .01f) continue;
        const auto hit = physics.SphereCast(origin, radius, goal - origin);
        ASSERT_TRUE(hit) << i;
        const glm::vec3 center = origin + Normalized(goal - origin) * hit->distance;
        EXPECT_NEAR(distanceTo(center), radius, .005) << i;
        EXPECT_NEAR(distanceTo(center + hit->normal), radius + 1, .01) << i;
    }
}

TEST_F(Queries, SeeEveryChangeAtOnce) {
    Load("wall at=0,0,9 layer=Terrain: BoxCollider");
    SceneObject& cart = Load("cart at=3,0,5\n  ball: SphereCollider");
    auto& ball = *cart.GetBelow<SphereCollider>();
    EXPECT_EQ(NameAhead(), "wall");
    ball.SetRadius(3.1f);
    EXPECT_EQ(NameAhead(), "ball");
    cart.SetPosition({4, 0, 5});
    EXPECT_EQ(NameAhead(), "wall");
    cart.SetPosition({0, 0, 5});
    EXPECT_EQ(NameAhead(), "ball");
    EXPECT_EQ(NameAhead(LayerMask::Of({"Terrain"})), "wall");
    ball.SetTrigger(true);
    EXPECT_EQ(NameAhead(), "ball");
    EXPECT_EQ(NameAhead(DEFAULT_LAYERS, Triggers::Ignore), "wall");
    ball.Owner().SetLayer(Layers::Named("Ignore Raycast"));
    EXPECT_EQ(NameAhead(), "wall");
    EXPECT_EQ(NameAhead(ALL_LAYERS), "ball");
    cart.SetActive(false);
    EXPECT_EQ(NameAhead(ALL_LAYERS), "wall");
    cart.SetActive(true);
    EXPECT_EQ(NameAhead(ALL_LAYERS), "ball");
}

TEST_F(Queries, OverlapsFollowTheShapesAndNameEachColliderOnce) {
    Load(
        "house at=0,0,20: MeshCollider model=houses/storey\nbox at=2,0,2: BoxCollider\n"
        "zone at=-2,0,2: CapsuleCollider isTrigger=true");
    EXPECT_EQ(Names(physics.OverlapSphere({}, 30)), "house box zone");
    EXPECT_EQ(Names(physics.OverlapSphere({}, 30, ALL_LAYERS, Triggers::Ignore)), "house box");
    EXPECT_EQ(Names(physics.OverlapSphere({}, 2.1f)), "");
    EXPECT_EQ(Names(physics.OverlapSphere({}, 2.2f)), "box");
    EXPECT_EQ(Names(physics.OverlapSphere({2, 0, 2}, .1f)), "box");
    EXPECT_EQ(Names(physics.OverlapBox({}, {.1f, 1, 3}, FromEuler({0, 45, 0}))), "box");
    EXPECT_EQ(Names(physics.OverlapBox({}, {.1f, 1, 3}, FromEuler({0, -45, 0}))), "zone");
}

TEST_F(Queries, FixedTrianglesAreThoseOfLastingSolidsAndFaceOutwards) {
    Load(
        "box: BoxCollider\nzone: BoxCollider isTrigger=true\ngate: BoxCollider moves=true\n"
        "bumper layer=TankBumper: BoxCollider\ncart: RigidBody\n  load: BoxCollider");
    const std::vector<glm::vec3> corners = physics.FixedTriangles();
    ASSERT_EQ(corners.size(), 36u);
    for (std::size_t i = 0; i < corners.size(); i += 3)
        EXPECT_GT(glm::dot(glm::cross(corners[i + 1] - corners[i], corners[i + 2] - corners[i]), corners[i]), 0);
}

TEST_F(Queries, BadNumbersAreLoggedOnceAndBreakNothing) {
    Load(
        "dot at=0,0,2 scale=0: BoxCollider, SphereCollider, CapsuleCollider, RigidBody\n"
        "sheet at=0,0,9 scale=1,1,0: BoxCollider");
    SceneObject& ball = Load("ball at=0,0,5: SphereCollider, RigidBody useGravity=false");
    RunFrames();
    for (int i = 0; i < 2; ++i) {
        EXPECT_FALSE(physics.Raycast({NAN, 0, 0}, AHEAD));
        EXPECT_FALSE(physics.Raycast({}, {}));
        EXPECT_TRUE(physics.OverlapSphere({}, NAN).empty());
        ball.Get<RigidBody>()->SetVelocity({INFINITY, 0, 0});
        ball.SetPosition({0, NAN, 0});
        EXPECT_EQ(NameAhead(), "ball");
        RunFrames(2);
        EXPECT_EQ(ball.Position(), glm::vec3(0, 0, 5));
    }
    ball.DestroyNow();
    EXPECT_EQ(NameAhead(), "sheet");
    for (auto what : {"a ray", "an overlap", "a velocity", "a place"}) EXPECT_EQ(Logged(what), 1) << what;
    EXPECT_TRUE(errors.empty());
}
