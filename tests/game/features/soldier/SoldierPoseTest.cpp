/*
 * Walks, turns and aims whole soldiers frame by frame and measures what their feet, hands, knees
 * and elbows do, then checks the controllers, hold records and angle smoothing in smaller tests.
 * Dummy answers the controller's questions about sight, aim and weapon, and counts the steps it is
 * told of. Drill loads such a soldier; its Run moves the body, turns the weapon, runs one frame
 * and only then lets Watch read the joints. Watch keeps the worst values seen, so a test steers,
 * runs, and judges the whole stretch at the end.
 */
#include "engine/animation/Animator.h"
#include "game/features/soldier/IKController.h"
#include "game/features/soldier/IKHangarController.h"
#include "game/features/soldier/WeaponKit.h"
#include "game/state/project/GameIdentity.h"
#include "support/Fuzz.h"
#include "support/Stage.h"

using namespace engine;

namespace {
// Height of the foot joint over the ground when the sole rests on it, for a body of scale 1; Watch
// multiplies it by the body's scale.
constexpr float ANKLE_HEIGHT = .13f;

// The sight is a direction in world space and does not turn with the body, so a test that turns
// him must set it anew, or he goes on looking the old way.
struct Dummy : Component, IIKSoldier {
    glm::vec3 CamSightPoint() const override { return Owner().WorldPosition() + glm::vec3(0, 1.3f, 0) + sight * 50.f; }
    bool IsAiming() const override { return isAiming; }
    WeaponKit* HeldWeaponKit() const override { return Owner().GetBelow<WeaponKit>(); }
    void StepSound() override { ++steps; }

    glm::vec3 sight{0, 0, 1};
    bool isAiming = true;
    int steps = 0;
};

/// A soldier who is moved by his root velocity, and whose limbs are watched in every frame.
struct Drill {
    Drill(Stage& stage, std::string_view kind = "Ranger", double framesPerSecond = 60)
        : body(stage.Load(fmt::format("soldier: Soldiers/{}, Animator controller=Soldiers/Battle, IKController, Dummy\n"
                                      "  weapon: Marrowgate/Weapon/WeaponSoldier/Sparrow",
                                      kind))),
          seconds(float(1 / framesPerSecond)) {
        // Soldier and targets are assigned before the first frame, and that frame goes unwatched,
        // so Watch first reads an animated pose and not the one he was loaded in.
        ik.AssignSoldierController(soldier);
        ik.SetTargets(kit.LeftHandTarget(), kit.RightHandTarget(), kit.LookTarget(), nullptr);
        animator.SetFloat("speedFactor", 2.08f);
        animator.SetFloat("runFactor", 1.76f);
        FrameLoop::Current().RunFrame(seconds);
    }
    // Several drills share one stage in turn, so the old soldier has to be gone before the next is
    // loaded.
    ~Drill() { body.DestroyNow(); }

    void Steer(const glm::vec2& axes) {
        animator.SetFloat("xAxis", axes.x);
        animator.SetFloat("yAxis", axes.y);
    }
    // Without a move the body follows the animator's smoothed root velocity. A given move replaces
    // that wholly: an empty lambda pins him to the spot, while an empty function lets him walk.
    void Run(float duration, const std::function<void()>& move = {}) {
        // Rounding keeps a quotient just under a whole number from costing a frame; half a second
        // at 144 frames per second gives 72.
        for (int frame = 0; frame < RoundToInt(duration / seconds); ++frame) {
            if (move) move();
            else body.SetPosition(body.Position() + smoother.Update(animator.Velocity()) * seconds);
            // Aimed after the move, since the sight point is reckoned from the body's new
            // position, and before the frame in which the hands are placed.
            kit.Owner().LookAt(soldier.CamSightPoint());
            FrameLoop::Current().RunFrame(seconds);
            Watch("left", plantedAt[0]);
            Watch("right", plantedAt[1]);
        }
    }
    // Must be called once after each frame. It takes the ground to be at height 0, so its slide
    // means nothing on a slope.
    void Watch(const std::string& side, std::optional<glm::vec3>& planted) {
        const glm::vec3 foot = At(side + "Foot");
        // At scale 1 a foot above .133 is in the air and its planting is forgotten. The first low
        // frame stores the spot and counts a planting; later low frames measure how far the foot
        // has strayed from that spot, not from the frame before, so slow creeping adds up.
        if (foot.y > (ANKLE_HEIGHT + .003f) * body.Scale().y) planted.reset();
        else if (!planted) planted = foot, ++plantings;
        else slide = std::max(slide, glm::distance(*planted, foot));

        handGap = std::max(handGap, glm::distance(At(side + "Hand"), At(side + "HandTarget")));
        // Points from the middle of the line between thigh and foot to the knee, which is the way
        // the leg bends. With the thigh at height 1, the foot at .1 and the knee at .5 and .1
        // ahead, it is (0, -.05, .1): forward, so no flip.
        const glm::vec3 knee = At(side + "Shin") - (At(side + "Thigh") + foot) / 2.f;
        flips += glm::dot(knee, body.Below("hips")->Forward()) < 0;
        const glm::vec3 elbow = At(side + "Forearm") - (At(side + "Arm") + At(side + "Hand")) / 2.f;
        // The reference points up and inwards, up plus right for the left arm and up minus right
        // for the right one. An elbow that leans that way has bent over the arm instead of down
        // and outwards.
        flips += glm::dot(elbow,
                          body.Below("chest")->Up() - body.Below("chest")->Right() * (side == "left" ? -1.f : 1.f)) > 0;
    }
    glm::vec3 At(const std::string& joint) const { return body.Below(joint)->WorldPosition(); }
    // Judges the worst frame since the drill began, or since a test last set a value back to 0.
    void ExpectSound() const {
        EXPECT_LT(slide, .05);
        EXPECT_LT(handGap, .03);
        EXPECT_EQ(flips, 0);
    }

    // Has to stay the first member: the references below are initialised from it in the order of
    // declaration, and kit in turn needs soldier.
    SceneObject& body;
    Animator& animator = *body.Get<Animator>();
    IKController& ik = *body.Get<IKController>();
    Dummy& soldier = *body.Get<Dummy>();
    WeaponKit& kit = *soldier.HeldWeaponKit();
    float seconds;
    // Run uses this only when no move is given, so a move that wants root motion must call Update
    // itself.
    SmoothVector3 smoother{{}, .05f};
    // Left foot first, then right; empty while that foot is in the air.
    std::array<std::optional<glm::vec3>, 2> plantedAt;
    float slide = 0, handGap = 0;
    // Flips are counted per joint and frame, so one bad frame can add up to four over both sides.
    int flips = 0, plantings = 0;
};

/// Lays other hold settings over the game's.
struct HoldSettingsFile : TempFolder {
    // The base has made the folder before this body runs, so path can be used. Make it ahead of
    // the Drill, so that the soldier loads with these settings and the folder outlives him.
    HoldSettingsFile(Stage& stage, std::string_view text) {
        std::filesystem::create_directories(path / "resources");
        WriteFile(path / "resources/WeaponSettings.txt", text);
        stage.resources.LayOver(path);
    }
};
}  // namespace

COMPONENT(Dummy);

// Three rates, two gaits and 24 headings make 144 soldiers, each walking for two seconds and then
// standing for one.
TEST(SoldierPose, PlantedFeetHoldInEveryDirectionAndAtEveryFrameRate) {
    Stage stage;
    for (double rate : {30, 60, 144})
        for (bool runs : {false, true})
            for (int heading = 0; heading < 360; heading += 15) {
                SCOPED_TRACE(fmt::format("{} frames, heading {}, runs: {}", rate, heading, runs));
                Drill drill(stage, "Ranger", rate);
                // A unit vector on the ground; heading 0 gives the axes (0, 1), straight ahead.
                const glm::vec3 direction = FromEuler({0, heading, 0}) * glm::vec3(0, 0, 1);
                drill.animator.SetBool("isRun", runs);
                drill.Steer({direction.x, direction.z});
                drill.Run(2);
                // The flag only asks for a run. The limits go by the state the animator is really
                // in, which need not be Run for each heading.
                const bool isRunning = drill.animator.CurrentState().shortHash == NameHash("Run");
                EXPECT_LT(Angle(drill.animator.Velocity(), direction), isRunning ? 10 : 1);
                if (heading % 45 == 0) EXPECT_NEAR(glm::length(drill.animator.Velocity()), isRunning ? 5.7 : 3.8, .03);
                // Allows 5 to 8 steps in the two seconds. It is read before the halt, whose own
                // steps would blur the count.
                EXPECT_NEAR(drill.soldier.steps, 6.5, 1.5);
                EXPECT_GE(drill.plantings, 6);
                // Coming to rest is watched as well, since the last steps could still drag a foot.
                drill.Steer({});
                drill.Run(1);
                drill.ExpectSound();
            }
    EXPECT_THAT(stage.errors, testing::IsEmpty());
}

TEST(SoldierPose, PlantedFeetHoldWhileHeTurnsAndChangesHisWayAtRandom) {
    Stage stage;
    for (double rate : {30, 60, 144}) {
        SCOPED_TRACE(rate);
        Drill drill(stage, "Ranger", rate);
        for (int change = 0; change < 120; ++change) {
            drill.Steer({stage.random.Range(-1, 2), stage.random.Range(-1, 2)});
            // Fixed for the whole half second: a draw of 1 at 60 frames per second is 2 degrees a
            // frame, 60 degrees until the next change.
            const float turn = float(stage.random.Range(-1, 2)) * 120 * drill.seconds;
            drill.Run(.5f, [&] {
                drill.body.SetPosition(drill.body.Position() +
                                       drill.smoother.Update(drill.animator.Velocity()) * drill.seconds);
                drill.body.SetAngles(drill.body.Angles() + glm::vec3(0, turn, 0));
                // Set after the turn, so that he keeps aiming straight ahead of his new heading.
                drill.soldier.sight = drill.body.Forward();
            });
        }
        // Without a least number of plantings and steps, feet that never came down would pass the
        // slide check.
        EXPECT_GT(drill.plantings, 20);
        EXPECT_GT(drill.soldier.steps, 60);
        drill.ExpectSound();
    }
}

TEST(SoldierPose, FeetFollowTheGroundReallyCovered) {
    Stage stage;
    for (std::string_view kind : {"Ranger", "Juggernaut"}) {
        Drill drill(stage, kind);
        drill.Steer({0, 1});
        // The axes ask for a walk but the body stays put, so no step may be heard, however the
        // clip plays.
        drill.Run(1, [] {});  // against a wall
        EXPECT_EQ(drill.soldier.steps, 0);
        // Carried 6 metres sideways in 3 seconds while the clip walks forward, he must take at
        // least one step per metre on average.
        drill.Run(3, [&] { drill.body.SetPosition(drill.body.Position() + glm::vec3(2, 0, 0) * drill.seconds); });
        EXPECT_GE(drill.soldier.steps, 6);

        drill.Steer({});
        drill.Run(.5f, [] {});
        // 180 degrees a second for two seconds bring him round once, with no root motion to prompt
        // the feet.
        drill.Run(2, [&] {  // a turn on the spot
            drill.body.SetAngles(drill.body.Angles() + glm::vec3(0, 180 * drill.seconds, 0));
            drill.soldier.sight = drill.body.Forward();
        });
        // Leaves time for the last step of the turn to end before the foot is compared with its
        // goal.
        drill.Run(1, [] {});
        EXPECT_LT(glm::distance(drill.At("leftFoot"), drill.At("leftFootGoal")), .07);
        drill.ExpectSound();
    }
}

TEST(SoldierPose, FeetStandOnASlope) {
    Stage stage;
    // The box is 1 high with its centre .5 down, so its top passes through the origin, and the
    // tilt makes it climb towards positive z.
    stage.Load("slope rotation=-25,0,0 layer=Terrain: BoxCollider center=0,-0.5,0 size=40,1,40");
    // About .466 of height per metre of z, so at z = 2 the ground lies at .93.
    const float rise = std::tan(glm::radians(25.f));
    for (float forward : {1.f, -1.f}) {
        Drill drill(stage);
        // Keeps x at 0 and puts the root exactly on the slope, so only the feet have to adapt to
        // it.
        auto climb = [&] {
            const float z =
                drill.body.Position().z + drill.smoother.Update(drill.animator.Velocity()).z * drill.seconds;
            drill.body.SetPosition({0, z * rise, z});
            // Taking z * rise from a foot's height leaves its height over the slope. The first
            // metre is exempt; after it even a moving foot may sink at most 4 cm below ankle
            // height.
            for (const glm::vec3& foot : {drill.At("leftFoot"), drill.At("rightFoot")})
                if (std::abs(z) > 1) EXPECT_GT(foot.y - foot.z * rise, ANKLE_HEIGHT - .04);
        };
        drill.Steer({0, forward});
        drill.Run(2, climb);
        drill.Steer({});
        drill.Run(2, climb);
        for (const glm::vec3& foot : {drill.At("leftFoot"), drill.At("rightFoot")})
            EXPECT_NEAR(foot.y - foot.z * rise, ANKLE_HEIGHT, .01);
        // ExpectSound is not used, because the slide it includes is measured against level ground.
        EXPECT_LT(drill.handGap, .03);
        EXPECT_EQ(drill.flips, 0);
    }
}

TEST(SoldierPose, HandsStayOnTheWeaponAndTheHeadFollowsAtEveryAim) {
    Stage stage;
    Drill drill(stage);
    for (float pitch = -80; pitch <= 80; pitch += 20)
        for (float yaw : {-30.f, 0.f, 30.f}) {
            SCOPED_TRACE(fmt::format("pitch {}, yaw {}", pitch, yaw));
            // A negative turn about x looks up, hence the sign: pitch 80 aims steeply upwards.
            drill.soldier.sight = FromEuler({-pitch, yaw, 0}) * glm::vec3(0, 0, 1);
            // The animator takes hundredths of a radian with the yaw reversed: yaw 30 becomes
            // -52.4, and pitch 80 below becomes 139.6.
            drill.animator.SetFloat("aimingXAngle", glm::radians(yaw) * -100);
            drill.animator.SetFloat("aimingYAngle", glm::radians(pitch) * 100);
            drill.Run(.3f);
            // The change from one aim to the next is not judged, only the .1 seconds after it has
            // settled. The slide is kept over all the aims.
            drill.handGap = 0;
            drill.flips = 0;
            drill.Run(.1f);
            drill.ExpectSound();
            EXPECT_LT(Angle(drill.body.Below("head")->Forward(), drill.soldier.sight), 3);
            EXPECT_LT(Angle(drill.body.Below("weaponMount")->Forward(), drill.soldier.sight), 3);
        }
    // With the target right behind him the head has to stop within 76 degrees of the chest instead
    // of following.
    drill.soldier.sight = {0, 0, -1};
    drill.Run(.3f);
    EXPECT_LT(Angle(drill.body.Below("head")->Forward(), drill.body.Below("chest")->Forward()), 76);
}

TEST(SoldierPose, GoalsOutOfReachOrNotFiniteBreakNothing) {
    Stage stage;
    Drill drill(stage);
    drill.kit.LeftHandTarget()->SetPosition({0, 0, 100});
    drill.kit.RightHandTarget()->SetPosition(glm::vec3(NAN));
    stage.RunFrames(3);
    // .525 is the arm at full stretch, pointing at a goal it cannot reach.
    EXPECT_NEAR(glm::distance(drill.At("leftHand"), drill.At("leftArm")), .525, .005);
    EXPECT_TRUE(IsFinite(drill.At("rightHand")));
    // Three frames ran with the bad goal, yet it may be reported only once.
    EXPECT_EQ(stage.Logged("not finite"), 1);
}

TEST(IKController, HearsEachFootOnceUntilItStops) {
    Stage stage;
    Drill drill(stage);
    drill.ik.LeftStep();
    drill.ik.LeftStep();
    drill.ik.RightStep();
    drill.ik.Stop();
    drill.ik.RightStep();
    // The second left step is a repeat and adds nothing. Stop clears the memory of the last foot,
    // so the final right step counts again: 1 + 0 + 1 + 1.
    EXPECT_EQ(drill.soldier.steps, 3);
}

TEST(IKController, AppliesTheHoldRecordAndFreesTheHandsByWeight) {
    Stage stage;
    // The record for weapon 1 comes twice; the bare second one must not displace the first, whose
    // values are expected below.
    const HoldSettingsFile file(stage,
                                "GlobalWeaponScale 2,2,2\nweapon 1 LeftPositionDelta=0,0,-0.1 "
                                "LeftAngleDelta=0,0,40 WeaponScale=0.5,0.5,0.5 useCustomScale=true\nweapon 1");
    Drill drill(stage);
    drill.Run(.1f);
    const SceneObject &target = *drill.kit.LeftHandTarget(), &hand = *drill.body.Below("leftHand");
    // The weapon's own scale of .5 wins over the global 2, because useCustomScale is set.
    EXPECT_EQ(drill.kit.Owner().Scale(), glm::vec3(.5f));
    EXPECT_LT(glm::distance(hand.WorldPosition(), target.ToWorld({0, 0, -.1f})), 1e-3);
    // The delta is multiplied on the right, so it turns about the target's own axes.
    EXPECT_LT(Angle(hand.WorldRotation(), target.WorldRotation() * FromEuler({0, 0, 40})), .1);

    drill.soldier.isAiming = false;
    drill.animator.SetFloat("LeftHand", .25f);
    drill.Run(.1f);
    // Once he stops aiming, the right hand is let go and the left one follows the LeftHand
    // parameter.
    EXPECT_EQ(drill.animator.Goal(IkGoal::RightHand).positionWeight, 0);
    EXPECT_EQ(drill.animator.Goal(IkGoal::LeftHand).rotationWeight, .25f);
}

TEST(IKController, ChangesToExtraPointsOnlyInVantorra) {
    Stage stage;
    Drill drill(stage);
    SceneObject& horn = drill.kit.Owner().Load("horn at=0,-0.1,0.15");
    drill.ik.SetExtraPoints(&horn, nullptr);
    // Runs .1 seconds after the choice, so that the hand has arrived before it is measured.
    auto distanceAfter = [&](const std::string& point) {
        drill.ik.SetTarget(point);
        drill.Run(.1f);
        return glm::distance(drill.At("leftHand"), horn.WorldPosition());
    };
    EXPECT_GT(distanceAfter("Horn"), .1);
    GameIdentity::SetCurrentGame(GameIdentity::Game::Vantorra);
    EXPECT_LT(distanceAfter("Horn"), .01);
    // No object was given for this point, and the hand is to stay at the horn.
    EXPECT_LT(distanceAfter("Shutter"), .01);
    EXPECT_GT(distanceAfter("Default"), .1);
}

TEST(IKHangarController, HoldsTheWeaponWhileHeBreathesAndLetsGoOfOneInTheShop) {
    Stage stage;
    SceneObject& body = stage.Load(
        "soldier: Soldiers/Gunner, Animator controller=Soldiers/Hangar, IKHangarController\n"
        "  weapon: Marrowgate/Weapon/WeaponSoldier/Bison");
    auto at = [&](std::string_view joint) { return body.Below(joint)->WorldPosition(); };
    stage.RunFrames();
    const glm::vec3 before = at("head");
    stage.Run(1.5);
    // More than 5 mm of head movement shows that the idle clip plays, so the hands are tested on a
    // moving body.
    EXPECT_GT(glm::distance(at("head"), before), .005);
    EXPECT_LT(glm::distance(at("leftHand"), at("leftHandTarget")), .01);
    EXPECT_LT(glm::distance(at("rightHand"), at("rightHandTarget")), .01);

    body.SetAngles({0, 25, 0});  // as on the turning stand
    stage.RunFrames();
    // In the hangar the feet must come along within the frame, with no step to catch up.
    EXPECT_LT(glm::distance(at("leftFoot"), at("leftFootGoal")), .01);

    SceneObject& other = stage.Load("other: WeaponKit id=9 weaponType=3 inshop=1\n  leftHandTarget");
    body.Get<IKHangarController>()->SetTargets(*other.Get<WeaponKit>());
    body.SetPosition({1, 0, 0});
    stage.RunFrames();
    // Moved off on purpose above, the body must be back at the origin after one frame.
    EXPECT_EQ(body.Position(), glm::vec3(0));
    EXPECT_EQ(body.Get<Animator>()->GetInteger("WeaponType"), 3);
    // The kit does have a left hand target; being in the shop is what frees the hand.
    EXPECT_EQ(body.Get<Animator>()->Goal(IkGoal::LeftHand).positionWeight, 0);
}

TEST(WeaponHoldSettings, TakesDeltasFromPointsAndComparesWithoutTheSwitches) {
    Stage stage;
    WeaponHoldSettings settings("weapon 2 Usefixtype=true");
    EXPECT_EQ(settings.GetSettingItem(1), nullptr);
    // Equal although Usefixtype was read as true, since the switches are left out of the
    // comparison.
    EXPECT_EQ(*settings.GetSettingItem(2), WeaponHoldSettings::SettingsItem{.weaponId = 2});
    const SceneObject& point = stage.Load("point at=1,2,3 rotation=0,-10,0");
    settings.ApplyPositionAndAngle(2, point, point);
    // Angles are kept from 0 to 360, so -10 comes back as 350.
    EXPECT_NEAR(settings.GetSettingItem(2)->RightAngleDelta.y, 350, 1e-3);
    EXPECT_NE(*settings.GetSettingItem(2), WeaponHoldSettings::SettingsItem{.weaponId = 2});
    EXPECT_THROW(settings.ApplyPositionAndAngle(1, point, point), MissingObject);
}

FUZZ(WeaponHoldSettings, Read, "GlobalWeaponScale 1,1,1\nweapon 1 LeftAngleDelta=0,0,40 useCustomScale=true") {
    // Input may be read or refused with a runtime_error that names the line; any other exception
    // escapes and fails the run.
    try {
        WeaponHoldSettings(input).GetSettingItem(1);
    } catch (const std::runtime_error& refusal) {
        EXPECT_THAT(refusal.what(), testing::HasSubstr("line"));
    }
}

TEST(Smoothing, AnAngleTakesTheShorterWay) {
    Stage stage;
    stage.RunFrames();
    SmoothFloatAngle angle(350, .06f);
    EXPECT_FALSE(angle.IsInitialized());
    EXPECT_GT(angle.Update(10), 350);
    for (int frame = 0; frame < 50; ++frame) angle.Update(10);
    // From 350 to 10 the shorter way is 20 degrees up, so the value settles at 370 and is not
    // wrapped back to 10.
    EXPECT_NEAR(angle.Update(10), 370, .01);
}
