/*
 * Checks map objects that break when a soldier touches them or a shot arrives, and the wrecks and
 * remains that dead players leave. The breakable kinds share a fixture that loads a thing on a
 * street, moves the soldier against it and lets frames run. What follows is read from the scene,
 * the pool of playing sounds and the log. The wrecks are tested in a plain battle, where events
 * sent through the Dispatcher set them off.
 */
#include "engine/graphics/MeshRenderer.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/physics/RigidBody.h"
#include "game/features/battle/maps/crashable/CrashTriggerShot.h"
#include "game/features/battle/maps/crashable/CrashableObjectBase.h"
#include "game/features/battle/maps/crashable/Wreck.h"
#include "game/features/sound/AudioDispatcher.h"
#include "support/BotBattle.h"

using namespace engine;
using namespace testing;

namespace {
constexpr glm::vec3 STREET{0, 0, -40};

// Counts sources that are playing at this moment, so a sound that has ended no longer shows. It
// must be asked soon after the crash.
int CrashSounds() {
    return int(std::ranges::count_if(AudioDispatcher::Instance->Pool(), [](const AudioSourceInsert& insert) {
        return insert.channel == AudioDispatcher::Channel::Crash && insert.source->IsPlaying();
    }));
}

// Both bases have a member called Run, the one in gtest's Test being private, so the using
// declaration is needed to make the name unambiguous. Put hides the base's method of that name,
// which is why a bot is placed with BotBattle::Put.
struct Crashable : BotBattle, Test {
    using BotBattle::Run;

    // The soldier is moved 4 m away before the thing is loaded, since he may still stand where the
    // last one broke. The check after the run makes sure that nothing has crashed by itself.
    SceneObject& Put(std::string_view kind) {
        Me().Owner().SetWorldPosition(STREET - glm::vec3(0, 0, 4));
        SceneObject& thing = Load(fmt::format("thing at=0,0,-40: Maps/Breakable/{}", kind));
        Run(.1);
        EXPECT_FALSE(thing.GetBelow<CrashableObjectBase>()->IsCrashed());
        return thing;
    }
    void RunInto() {
        Me().Owner().SetWorldPosition(STREET - glm::vec3(0, 0, .3f));
        Run(.1);
    }
};

TEST_F(Crashable, EachKindLeavesItsOwnRemainsAndSoundsOnce) {
    // The values are patterns for the name of the one model still shown. "^$" matches only the
    // empty name, which stands for no model at all.
    const std::map<std::string, std::string> remains{{"Fence", "^$"},
                                                     {"Signpost", "broken_signpost"},
                                                     {"Pot", "shards|spilt_pot"},
                                                     {"Sapling", "stump"},
                                                     {"Box", "^$"}};
    for (const auto& [kind, model] : remains) {
        SCOPED_TRACE(kind);
        SceneObject& thing = Put(kind);
        RunInto();
        EXPECT_EQ(CrashSounds(), 1);
        Run(3.3);
        const auto shown = thing.GetAllBelow<MeshRenderer>();
        ASSERT_THAT(shown, SizeIs(Le(1)));
        EXPECT_THAT(shown.empty() ? "" : shown[0]->Model()->Name(), ContainsRegex(model));

        // A second crash of the same thing must stay silent. The expected 0 also requires that the
        // first sound has ended within the 3.3 s.
        thing.Get<CrashTriggerBase>()->CallCrash();
        EXPECT_EQ(CrashSounds(), 0);
        thing.DestroyNow();
    }
    EXPECT_EQ(Logged("Missed reference"), 0);
    EXPECT_THAT(AllErrors(), IsEmpty());
}

TEST_F(Crashable, ATreeFallsAwayFromTheSoldierAndDoesNotPushHim) {
    const SceneObject& tree = *Put("Sapling").Child("tree");
    RunInto();
    Run(2);
    // He stands on the -z side, so away from him is +z. More than 0.9 means that the trunk lies
    // within about 26 degrees of that direction.
    EXPECT_GT(tree.Up().z, .9f);
    EXPECT_GT(tree.WorldPosition().y, -.3f);
    EXPECT_LT(glm::distance(Me().Position(), STREET - glm::vec3(0, 0, .3f)), .05f);
}

TEST_F(Crashable, BotsAndRemoteSoldiersBreakThingsTooWithEffects) {
    const auto* fence = Put("Fence").GetBelow<CrashableObjectBase>();
    AddPlayer("Ann", 0, STREET);
    Run(.1);
    EXPECT_TRUE(fence->IsCrashed());
    EXPECT_TRUE(std::ranges::any_of(scenes.FindAll<ParticleSystem>(), [](const ParticleSystem* system) {
        return system->Name().starts_with("Splinters") && system->Count() > 0;
    }));

    const auto* pot = Load("pot at=0,0,-32: Maps/Breakable/Pot").GetBelow<CrashableObjectBase>();
    BotBattle::Put(AddBot(Kind::Target), {0, 0, -32}, {0, 0, 1});
    Run(.1);
    EXPECT_TRUE(pot->IsCrashed());
}

TEST_F(Crashable, AShotBreaksWhatIsListedOnceAndWarnsOfWhatIsGone) {
    // The fence is listed twice but may sound only once, and the destroyed entry must not keep the
    // ones after it from breaking.
    SceneObject& trigger = Load(R"(trigger: CrashTriggerShot crashableObjects=gone,fence,fence
  gone: CrashableObjectDisappear
  fence: CrashableObjectDisappear sounds=Sounds/Crash/Wood1)");
    trigger.Child("fence")->SetWorldPosition(Me().Position());
    trigger.Child("gone")->DestroyNow();
    trigger.Get<CrashTriggerShot>()->ReceiveShot();
    EXPECT_FALSE(trigger.Child("fence")->IsActive());
    EXPECT_EQ(CrashSounds(), 1);
    EXPECT_EQ(Logged("Missed reference! CrashableObjectBase not found."), 1);
}

TEST(Wrecks, AreSqueezedRestoredAndGoWithTheirPlayer) {
    Battle battle;
    const engine::Ref<SceneObject> wreck = &battle.Load(R"(wreck: CrashTransformVehicleSqueezer
  body at=0,1,0: MeshRenderer model=props/marker
  turret at=0,2,0: MeshRenderer model=props/marker)");
    const engine::Ref<SceneObject> yard = &battle.Load(R"(yard: GraveYard
  crashedVehicle: MeshRenderer model=props/marker material=Materials/CoolHouse
  grave)");
    const SceneObject &body = *wreck->Child("body"), &turret = *wreck->Child("turret");
    battle.Run(1.9);
    EXPECT_EQ(body.Scale().y, 1);
    battle.RunUntil([&] { return !body.IsActive(); }, 6);
    // The squeeze takes 46 steps. The body sinks by 0.01 a step from height 1 to 0.54 and the
    // turret by 0.02 from height 2 to 1.08, so both lose the same share of their height.
    EXPECT_NEAR(body.Scale().y, .08f, 1e-4);
    EXPECT_NEAR(body.Position().y, 1 - 46 * .01f, 1e-3);
    EXPECT_NEAR(turret.Position().y, 2 - 46 * .02f, 1e-3);
    wreck->Get<Wreck>()->SetEnabled(false);
    EXPECT_EQ(std::tuple(body.Scale().y, turret.Position().y), std::tuple(1.f, 2.f));

    // AddPlayer runs once per pass, so the wreck and the yard belong to different players. When
    // number 3 leaves, only the yard may go.
    for (const auto& object : {wreck, yard}) object->Get<Wreck>()->Init(Battle::UnitOf(battle.AddPlayer()));
    EXPECT_EQ(yard->GetBelow<MeshRenderer>()->Material()->DrawOrder(), 3002);
    yard->Get<GraveYard>()->SetVisible(false);
    EXPECT_FALSE(yard->Child("grave")->IsActive() || yard->Child("crashedVehicle")->IsActive());
    Dispatcher::Send(EventId::TankLeftTheGame, EventInfo_I(3));
    battle.RunFrames();
    EXPECT_TRUE(wreck && !yard);
}

TEST(Wrecks, TellOfTheOwnSoldiersDeathAlone) {
    Battle battle;
    battle.Load("remains: MortalSoldier");
    const auto& ends = battle.Listen(EventId::DeathAnimationDone);
    for (const int victim : {2, battle.Me().PlayerId()})
        Dispatcher::Send(EventId::TankKilled, EventInfo_II(victim, victim));
    EXPECT_THAT(ends, SizeIs(1));
}
}  // namespace
