#include "engine/physics/ContactListeners.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "support/Stage.h"

using namespace engine;

namespace {
/// Writes down its contacts: "+name" for an entry, "-name" for an exit, "!name" for a collision.
class ContactDiary : public Component, public ITriggerListener, public ICollisionListener {
public:
    void OnTriggerEnter(Collider& other) override {
        entries += "+" + other.Name();
        if (destroys) other.Owner().DestroyNow();
    }
    void OnTriggerStay(Collider&) override { ++stays; }
    void OnTriggerExit(Collider& other) override { entries += "-" + other.Name(); }
    void OnCollisionEnter(const Collision& collision) override {
        entries += "!" + collision.other.Name();
        relativeVelocity = collision.relativeVelocity;
    }

    std::string entries;
    int stays = 0;
    glm::vec3 relativeVelocity{0};
    bool destroys = false;
};

struct Bodies : testing::Test, Stage {
    using Stage::Run;
    Bodies() { Load("floor at=0,-0.5,0 layer=Terrain: BoxCollider size=200,1,200"); }
    ~Bodies() override { EXPECT_TRUE(errors.empty()); }
    RigidBody& Body(std::string_view text) { return *Load(text).Get<RigidBody>(); }
    /// What an object has written down since it was last asked.
    std::string News(std::string_view name) { return std::exchange(Find(name).Get<ContactDiary>()->entries, {}); }
};
}  // namespace

COMPONENT(ContactDiary, destroys);

TEST_F(Bodies, FallAndComeToRestOnEveryShape) {
    for (auto [shape, height] : {std::pair{"SphereCollider radius=0.2", .2},
                                 {"BoxCollider size=0.6,0.6,0.6", .3},
                                 {"CapsuleCollider radius=0.1 height=0.8", .1}}) {
        RigidBody& body = Body(fmt::format("thing at=30,2,30 rotation=20,0,30: RigidBody angularDrag=2, {}", shape));
        Run(.4);
        EXPECT_NEAR(body.Velocity().y, -9.81 * .4, .01);
        Run(12);
        EXPECT_NEAR(body.Position().y, height, .02) << shape;
        EXPECT_LT(glm::length(body.Velocity()), .03) << shape;
        body.Owner().DestroyNow();
    }
}

TEST_F(Bodies, FollowDragAccelerationFrozenAxesAndTheirObject) {
    RigidBody& body = Body("drone at=0,5,0: RigidBody frozen=y,rotationX drag=1, SphereCollider");
    body.SetAngularVelocity({3, 1, 0});
    body.AddAcceleration({500, 0, 0});
    Run(1);
    EXPECT_NEAR(body.Velocity().x, 10 / std::numbers::e, .1);
    EXPECT_EQ(body.Position().y, 5);
    EXPECT_NEAR(body.Owner().Up().y, 1, 1e-4);
    EXPECT_NEAR(ToEuler(body.Rotation()).y, 56, 1);
    body.Owner().SetPosition({-9, 5, 0});
    EXPECT_EQ(body.Position().x, -9);
    body.SetKinematic(true);
    Run(1);
    EXPECT_EQ(body.Owner().Position().x, -9);
}

TEST_F(Bodies, AreDrawnEvenlyBetweenSteps) {
    RigidBody& body = Body("ball at=0,5,0: RigidBody useGravity=false velocity=0,0,10");
    RunFrames(2);
    for (int frame = 0; frame < 50; ++frame) {
        const float before = body.Owner().Position().z;
        loop.RunFrame(1. / 144);
        EXPECT_NEAR(body.Owner().Position().z - before, 10. / 144, 1e-4);
    }
}

TEST_F(Bodies, AThrownOneRollsLittleWithContactLoss) {
    constexpr auto GRENADE = "grenade at={},0.1,0: RigidBody velocity=0,0,16 contactLoss={}, SphereCollider radius=0.1";
    RigidBody &slowed = Body(fmt::format(GRENADE, 0, .5)), &plain = Body(fmt::format(GRENADE, 5, 0));
    Run(4);
    EXPECT_LT(slowed.Position().z, 1);
    EXPECT_GT(plain.Position().z, 30);
}

TEST_F(Bodies, NoneOf200FastBallsPassesAThinWall) {
    Load("wall at=0,0,10: BoxCollider size=190,60,0.1");
    random.Seed(1);
    for (double rate : {30, 60, 144}) {
        std::vector<RigidBody*> balls;
        for (int i = 0; i < 200; ++i) {
            balls.push_back(
                &Body(fmt::format("ball at={},{},{} rotation={},0,0: RigidBody isContinuous=true, {}", i % 50 - 25,
                                  2 + i / 50, random.Range(0.f, 5.f), i * 7,
                                  i % 2 ? "SphereCollider radius=0.05" : "CapsuleCollider radius=0.04 height=0.2")));
            balls.back()->SetVelocity(FromEuler({random.Range(-20.f, 20.f), random.Range(-40.f, 40.f), 0}) *
                                      glm::vec3(0, 0, 30));
        }
        for (int frame = 0; frame < rate; ++frame) loop.RunFrame(1 / rate);
        for (RigidBody* ball : balls) {
            EXPECT_LT(ball->Position().z, 10);
            EXPECT_GT(ball->Position().y, 0);
            ball->Owner().DestroyNow();
        }
    }
}

TEST_F(Bodies, ACollisionIsToldOnceToBothSidesAndTheirBodies) {
    Load("wall at=0,5,3: BoxCollider, ContactDiary");
    RigidBody& cart = Body(
        "cart at=0,5,0: RigidBody useGravity=false velocity=0,0,4, ContactDiary\n"
        "  nose: SphereCollider, ContactDiary");
    Run(1);
    EXPECT_EQ(News("wall") + News("cart") + News("nose"), "!nose!wall!wall");
    EXPECT_EQ(Find("wall").Get<ContactDiary>()->relativeVelocity, glm::vec3(0, 0, 4));
    EXPECT_NEAR(cart.Position().z, 2, .05);
}

TEST_F(Bodies, TheTableOfLayersSaysWhoBlocksAndTriggersIgnoreIt) {
    struct Case {
        const char *mover, *obstacle, *news;
    };
    for (const Case& each : {Case{"Player", "Enemy", "+zone!post"},
                             {"Default", "Landmine", "+zone!post"},
                             {"Bot9", "Landmine", "+zone-zone"},
                             {"Turret", "Player", "+zone-zone"},
                             {"TankBumper", "Default", "+zone-zone"},
                             {"ParallelWorld", "Default", ""}}) {
        SceneObject& post = Load(fmt::format(
            "post at=0,5,3 layer={}: BoxCollider\n  zone: SphereCollider radius=1 isTrigger=true", each.obstacle));
        SceneObject& mover = Load(fmt::format(
            "mover at=0,5,0 layer={}: RigidBody useGravity=false velocity=0,0,3, SphereCollider, ContactDiary",
            each.mover));
        Run(2);
        EXPECT_EQ(News("mover"), each.news) << each.mover << " and " << each.obstacle;
        mover.DestroyNow();
        post.DestroyNow();
    }
}

TEST_F(Bodies, KinematicOnesSetOffKinematicTriggersUntilSwitchedOff) {
    SceneObject& soldier = Load("soldier at=9,5,0: RigidBody isKinematic=true, ContactDiary\n  chest: CapsuleCollider");
    constexpr auto MINE = "{} at=0,5,0: RigidBody isKinematic=true, SphereCollider isTrigger=true, ContactDiary";
    auto& mine = *Load(fmt::format(MINE, "mine")).Get<ContactDiary>();
    Load("sign at=9,5,0: BoxCollider\nfog at=0,-0.5,0: BoxCollider isTrigger=true, ContactDiary");
    RunFrames();
    soldier.SetPosition({0, 5, 0});
    RunFrames(11);
    EXPECT_EQ(News("mine") + News("soldier") + News("fog"), "+chest+mine");
    EXPECT_EQ(mine.stays, 10);
    SceneObject& second = Load(fmt::format(MINE, "second"));
    RunFrames();
    EXPECT_EQ(News("second"), "+chest+mine");
    second.DestroyNow();
    EXPECT_EQ(News("soldier") + News("mine"), "+second-second+second-second");
    soldier.Child("chest")->SetActive(false);
    EXPECT_EQ(News("mine") + News("soldier"), "-chest-mine");
    RunFrames(2);
    EXPECT_EQ(News("mine"), "");
}

TEST_F(Bodies, AHandlerMayDestroyWhatEnters) {
    Load("pit at=0,5,0: BoxCollider size=9,1,9 isTrigger=true, ContactDiary destroys=true");
    Load("a at=0,5,0: RigidBody, SphereCollider, ContactDiary\nb at=0.9,5,0: RigidBody, SphereCollider, BoxCollider");
    RunFrames(3);
    EXPECT_EQ(News("pit"), "+a-a+b-b");
}

TEST_F(Bodies, WhatAWalkerCarriesDoesNotPushHim) {
    RigidBody& soldier = Body(
        "soldier: RigidBody isWalking=true, CapsuleCollider center=0,1,0\n"
        "  grenade at=0.3,1,0: RigidBody isKinematic=true, SphereCollider radius=0.1");
    Run(1);
    EXPECT_LT(glm::length(soldier.Position()), .001);
}

TEST_F(Bodies, AWalkerStepsOutOfANudgingBodyAndIsOnlyStoppedByAnother) {
    for (const bool isNudging : {true, false}) {
        Load(fmt::format("post: RigidBody isKinematic=true isNudging={}, CapsuleCollider center=0,1,0", isNudging));
        RigidBody& soldier = Body("soldier at=0.2,0,0: RigidBody isWalking=true, CapsuleCollider center=0,1,0");
        Run(2);
        EXPECT_NEAR(soldier.Position().x, isNudging ? 1 : .2, .05);
        soldier.SetPosition({3, 0, 0});
        for (int step = 0; step < 100; ++step, Run(.02)) soldier.SetVelocity({-3, 0, 0});
        EXPECT_NEAR(soldier.Position().x, 1, .05);
        soldier.Owner().DestroyNow();
        Find("post").DestroyNow();
    }
}

TEST_F(Bodies, AColliderBelongsToTheNearestBodyAboveIt) {
    RigidBody& soldier = Body("soldier: RigidBody isKinematic=true");
    SceneObject& grenade = Load("grenade: SphereCollider");
    const Collider& collider = *grenade.Get<Collider>();
    EXPECT_EQ(collider.Body(), nullptr);
    grenade.SetParent(soldier.Owner());
    EXPECT_EQ(collider.Body(), &soldier);
    RigidBody& own = grenade.Add<RigidBody>();
    EXPECT_EQ(collider.Body(), &own);
    own.DestroyNow();
    EXPECT_EQ(collider.Body(), &soldier);
}
