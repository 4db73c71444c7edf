/*
 * Builds small scenes, battles and whole games from text, lets them run and checks what scenery
 * and the choice of a map show to the outside: poses, visible children, logged messages and the
 * texts of a page. Load creates the objects with their components, but their effects are looked at
 * after a call that runs the loop, such as Run, RunFrames or RunUntil. Stage is enough for a bare
 * scene, while Battle brings a player and Game brings settings and pages.
 */
#include "engine/animation/Animation.h"
#include "engine/graphics/MeshRenderer.h"
#include "engine/graphics/effects/LensFlare.h"
#include "engine/graphics/effects/Sketch.h"
#include "engine/sound/AudioSource.h"
#include "game/features/battle/camera/BattleCamera.h"
#include "game/state/project/MapId.h"
#include "game/state/project/SceneLoader.h"
#include "game/state/project/SettingsValues.h"
#include "game/state/project/quality/QualityManager.h"
#include "support/BotBattle.h"
#include "support/Places.h"

using namespace engine;
using namespace testing;

namespace {
TEST(Scenery, SpinsAboutItsOwnAxisAndIsFollowed) {
    Stage stage;
    // The tilt by 90 degrees lays the object's up axis along the world's z. A spin about the
    // world's y would turn that axis away, whereas a spin about its own leaves Up() as it is.
    SceneObject& sails = stage.Load("sails at=1,2,3 rotation=90,0,0: SpinningObject speed=90");
    const SceneObject& mover = stage.Load("mover: EffectMover\n  target");
    // The target keeps its local pose and so takes on that of the sails. The mover itself has no
    // parent there and has to copy position and rotation.
    mover.Child("target")->SetParent(sails, Keep::Local);
    stage.Run(1);
    EXPECT_NEAR(sails.Up().z, 1, 1e-3);
    EXPECT_NEAR(sails.Forward().x, 1, 1e-2);
    EXPECT_EQ(mover.WorldPosition(), glm::vec3(1, 2, 3));
    EXPECT_NEAR(mover.Forward().x, 1, 1e-2);
}

TEST(Scenery, CopiesOfAnAnimationGetTheirOwnTimeAndSpeed) {
    Stage stage;
    std::set<float> speeds;
    for (int copy = 0; copy < 3; ++copy) {
        auto& animation =
            *stage
                 .Load(
                     "ring: Animation clip=Ring playsAutomatically=true, AnimationTimeRandomizer "
                     "animComponent=self minOffsetTime=0.1 maxOffsetTime=0.15 minSpeed=0.2 maxSpeed=0.4\n  rim")
                 .Get<Animation>();
        stage.RunFrames();
        // The .01 above maxOffsetTime leaves room for what the clip plays during the frames just
        // run.
        EXPECT_THAT(animation.TimeOf("Ring"), testing::AllOf(Ge(.1f), Le(.16f)));
        speeds.insert(animation.SpeedOf("Ring"));
    }
    // A set drops duplicates, so three entries prove that no two copies drew the same speed.
    EXPECT_THAT(speeds, testing::AllOf(SizeIs(3), Each(testing::AllOf(Ge(.2f), Le(.4f)))));
}

TEST(Scenery, TheCutterTakesTheHighestSettingThatIsReachedOrElseTheFirst) {
    Game game;
    game.Until("options");
    // Level 2 has no setting of its own and takes that of level 1, which hides b. Level 0 reaches
    // none and takes the first in the list, that of level 3, which hides a.
    for (const auto& [quality, left] :
         std::map<int, std::string>{{0, "b c"}, {1, "a c"}, {2, "a c"}, {3, "b c"}, {4, "a b on"}}) {
        QualityManager::SetQualityLevel(quality);
        SceneObject& cutter = game.Load(R"(cutter: QualityCutter
  + settings qualityLevel=3 objectsToDisable=a
  + settings qualityLevel=1 objectsToDisable=b
  + settings qualityLevel=4 objectsToDisable=c objectsToEnable=on
  a
  b
  c
  on active=false)");
        game.RunFrames(2);
        EXPECT_EQ(ShownBelow(cutter), left) << quality;
        // A later setting adds to the earlier one and does not undo it. From level 0 to 4, a stays
        // hidden, c goes and "on" comes, which leaves "b on".
        QualityManager::SetQualityLevel(quality == 4 ? 3 : 4);
        game.RunFrames(2);
        EXPECT_EQ(ShownBelow(cutter), left.contains('b') ? "b on" : "a on") << quality;
        // The next round needs untouched children, as a cutter does not bring back what it has
        // hidden.
        cutter.DestroyNow();
    }
    game.Load("empty: QualityCutter");
    game.RunFrames(2);
    EXPECT_EQ(game.Logged("Quality cutter settings not found!"), 1);
}

TEST(Scenery, AFlareDimsWithTheDistanceAndAnAmbienceFollowsTheVolume) {
    Battle battle;
    battle.Run(1);
    auto& flare = *battle.Load("flare: Maps/Flare").Get<LensFlare>();
    const glm::vec3 eye = BattleCamera::Instance->Owner().WorldPosition();
    for (const auto& [distance, brightness] : std::map<float, float>{{35, .2425f}, {140, .085f}}) {
        flare.Owner().SetWorldPosition(eye + glm::vec3(0, 0, distance));
        battle.RunFrames();
        EXPECT_NEAR(flare.Brightness(), brightness, 1e-3);
        Sketch sketch({.eye = eye});
        flare.Draw(sketch);
        // The width in the world grows with the distance, so that the picture's share depends on
        // the brightness alone: about .8 · .2425 · 35 = 6.8 m at 35 m.
        EXPECT_NEAR(sketch.Finish().extent.Size().x / distance, .8f * brightness, .01f);
    }

    auto& source = *battle.Load("ambience: Maps/Ambience clip=Sounds/Ambience/Harbour").Get<AudioSource>();
    // Starting from full volume shows that the expected value is set while the battle runs, and is
    // not just what the prefab came with.
    source.volume = 1;
    battle.Run(1.1);
    EXPECT_FLOAT_EQ(source.volume, .7f * SettingsValues::SoundVolume());
}

TEST(Scenery, TheOwnUnitIsHiddenWhileTheCamerasTriggerTouchesIt) {
    Battle battle;
    SceneObject& volume =
        battle.Load("volume at=0,90,0: SphereCollider radius=0.3 isTrigger=true, VehicleCameraCollision");
    Dispatcher::Send(EventId::MainTankAppeared);
    battle.Run(1);
    // At 1 m the sphere touches the unit, which must vanish; at 90 m it is far away, and the unit
    // must come back. Each change has .2 s.
    for (const float height : {1.f, 90.f}) {
        volume.SetWorldPosition(battle.Me().Position() + glm::vec3(0, height, 0));
        battle.RunUntil([&] { return battle.Me().IsVisible() == (height > 1); }, .2);
    }
}

TEST(MapAids, ShowTheSpawnPointsTheDistanceAndTheFrameTime) {
    Battle battle;
    constexpr auto MARKS =
        "marks: VisibleSpawnPointsPM containerNames=SpawnPoints_D,SpawnPoints_T materialRed=Materials/RedShed "
        "scale=2,2,2";
    // The marks are loaded twice to show that one set remains: the second object destroys itself,
    // and its Ref then tests false.
    const engine::Ref<SceneObject> first = &battle.Load(MARKS), second = &battle.Load(MARKS);
    const auto& odometer = *battle.Show("odometer: TextMesh, Odometer").Get<ui::TextMesh>();
    const auto& frames = battle.Load("frames: Debug/FPSDisplay").Below<ui::TextMesh>("label");
    // Adding the difference sets the odometer to 12 whatever the unit has driven so far.
    battle.Me().AddToOdometer(12 - battle.Me().Odometer());
    // The second appearance must not add a second set of marks: ten children are expected after
    // both.
    for (int appearance = 0; appearance < 2; ++appearance) {
        battle.Run(1);
        Dispatcher::Send(EventId::MainTankAppeared);
    }
    battle.RunFrames();

    EXPECT_FALSE(second);
    EXPECT_EQ(first->Parent(), &battle.scenes.Survivors());
    ASSERT_THAT(first->Children(), SizeIs(10));
    EXPECT_EQ(first->Children()[0]->Get<MeshRenderer>()->WorldExtent().Center(), glm::vec3(0, 0, -36));
    EXPECT_THAT(odometer.Text(), MatchesRegex("Odometer: 12[.0-9]*m"));
    EXPECT_EQ(frames.Text(), "20.0 ms (50 fps)");
}

TEST(Maps, OnlyTheOneInPlayIsInMemory) {
    BotBattle battle(Battle::Mode::Deathmatch, Battle::Opponents::None, MapId::scnb_Marrowgate_1);
    // A weak pointer does not keep the model alive. Since the result of Load is gone after this
    // line, the model can only persist if something else holds it.
    const std::weak_ptr<const Model> ground = Model::Load("maps/harbour/ground");
    EXPECT_FALSE(ground.expired());
    SceneLoader::gotoLoadingScene();
    battle.Run(1);
    EXPECT_TRUE(ground.expired());
}

TEST(Maps, TheRandomOneAtThePagesEndTakesTwoClicksAndLeadsToAnOpenMap) {
    Game game;
    // After the first click on random_map the selection page is still open; only the second one,
    // with btnToBattle, starts the battle.
    game.Veteran().Take("--until menu --click btnToBattle --click random_map");
    EXPECT_THAT(game.Read(), Contains("page: MapSelection"));
    game.Take("--click random_map --click btnToBattle --until battle");
    EXPECT_THAT(game.Read(), Contains(StartsWith("map: scnb_Marrowgate_")));
}

TEST(Maps, OneThatTheServerListsAndThisBuildLacksIsRefusedWithAMessage) {
    Game game;
    // The server offers this one map and marks it as enabled, so its list gives no reason to
    // refuse it.
    game.Veteran().server.Configure(
        Json::Parse(R"({"options": {"Maps": [{"mapId": 801, "mapLevel": 1, "fuelRequired": 1, "isEnabled": true}]}})"));
    game.Take("--until menu --click btnToBattle --click scnb_Vantorra_1 --click btnToBattle");
    EXPECT_THAT(game.Read(), Contains(HasSubstr("This map is not part of your version")));
    game.Take("--click okButton --wait 5");
    EXPECT_THAT(game.Read(), Contains("page: MainMenu"));
}
}  // namespace
