/*
 * Checks the timer behind the bots' repeated tasks, the reading of their settings and the second
 * set of bot classes. Settings are parsed from JSON first on their own and then as assets over
 * which the downloaded options are laid. Faulty input must leave usable defaults or a null result,
 * not a half-read object.
 */
#include "game/common/data/JsonPrefs.h"
#include "game/features/battle/bots/PeriodicTask.h"
#include "game/features/battle/bots/settings/BotConsumableSettings.h"
#include "game/features/battle/bots/v2/BotsContainer.h"
#include "support/Game.h"

using namespace testing;
using engine::Json;

TEST(PeriodicTask, RunsAtOnceAndThenOnceInItsInterval) {
    Stage stage;
    int fixedRuns = 0, drawnRuns = 0;
    PeriodicTask fixed([&] { ++fixedRuns; }, .49f), drawn([&] { ++drawnRuns; }, ParamsRange{.1f, .3f});
    // Both tasks are asked on every frame and decide for themselves whether their time has come.
    for (int frame = 0; frame < 110; ++frame) {
        stage.RunFrames();
        fixed.TryExecute();
        drawn.TryExecute(true);
    }
    // One run at the first call and one after each of four intervals make five. The drawn interval
    // varies between .1 and .3 s, so its count can only be bounded.
    EXPECT_EQ(fixedRuns, 5);
    EXPECT_THAT(drawnRuns, AllOf(Gt(7), Lt(22)));
    // After a restart the next call runs at once, without waiting for the interval to end.
    fixed.Restart();
    fixed.TryExecute();
    EXPECT_EQ(fixedRuns, 6);
}

TEST(BotSettings, FindsItsConsumablesByExactClassOrById) {
    Stage stage;
    auto settings = BotSettings::Parse(R"({"burstSize": 3, "bonusSeekingRadius": {"min": 4, "max": 4}, "consumables": [
        {"kind": "TurretDrone", "consumableID": 8}, {"kind": "Grenade", "consumableID": 2, "maxUsageCount": 5}]})");
    EXPECT_EQ(settings->BurstSize(), 3);
    // The JSON does not name this value, so 7 is the default.
    EXPECT_EQ(settings->MinAgrDistance(), 7);
    // Equal limits make the random draw predictable.
    EXPECT_EQ(settings->BonusSeekingRadius().RandWithinRange(), 4);
    EXPECT_EQ(settings->GetSettings<BotGrenadeSettings>()->MaxUsageCount(), 5);
    EXPECT_EQ(settings->GetSettings<BotTurretDroneSettings>(), settings->GetSettingsByID(8));
    // The entry for the TurretDrone must not be returned for another class of drone.
    EXPECT_FALSE(settings->GetSettings<BotDroneSettings>());
    EXPECT_FALSE(settings->GetSettingsByID(9));

    // Text that breaks off, an array in place of the object, and an unknown kind: each gives null
    // and logs one error.
    for (const char* faulty : {"{", "[]", R"({"consumables": [{"kind": "Cake"}]})"})
        EXPECT_FALSE(BotSettings::Parse(faulty)) << faulty;
    EXPECT_EQ(stage.errors.size(), 3);
}

TEST(BotConsumableSettings, LoadsTheAssetsAndLaysTheOptionsOverThem) {
    Game game;
    auto& all = game.services.Create<Bots::BotConsumableSettings>();
    const auto load = [&](const Json& options) {
        all.LoadBotSettings(options);
        game.Run(1);
    };
    // Settings may not be read before they are loaded.
    EXPECT_ANY_THROW(all.TargetSettings());
    load({});
    // This reference is kept across the second load and must show the new values afterwards.
    const BotSettings& agressor = all.AgressorSettings();
    EXPECT_GT(agressor.MinAgrDistance(), all.TargetSettings().MinAgrDistance());
    EXPECT_EQ(agressor.TargetTurretChance(), 0);

    // Mixes good values with useless ones: a text for a number, a number for a whole bot, a 7
    // among the consumables and the id 77. Only the good ones may have an effect.
    load(Json::Parse(R"({"targetBot": {"maxTurretRotation": "often"}, "fighterBot": 3, "agressorBot":
        {"maxTurretRotation": 25, "consumables": [7, {"id": 77, "chance": 1}, {"id": 2, "chance": 80}]}})"));
    EXPECT_EQ(agressor.TargetTurretChance(), 25);
    // The options give the chance in percent, so 80 becomes .8.
    EXPECT_FLOAT_EQ(agressor.GetSettings<BotGrenadeSettings>()->ChanceOfActivation(), .8f);
    // The text "often" is ignored and the value from the asset stays.
    EXPECT_EQ(all.TargetSettings().TargetTurretChance(), 50);
    EXPECT_EQ(all.FighterSettings().TargetTurretChance(), 0);

    EXPECT_GT(game.Until("options").Get<Bots::BotConsumableSettings>().TutorialSettings().AimingSpeed(), 0);
}

TEST(BotsV2, HoldsNineAgressorsWhoseLogicIsNotImplemented) {
    using namespace BotsV2;
    Stage stage;
    BotsContainerVtaDM container;
    EXPECT_THROW(container.aiSetPool->GetAgressorPressetBot(), NotImplemented);

    Pool& agressors = dynamic_cast<AiSetPoolDM&>(*container.aiSetPool).agressors;
    std::vector<PooledAi> taken;
    while (PooledAi ai = agressors.GetObject()) taken.push_back(std::move(ai));
    // The loop above empties the pool until it returns null, and keeps every object in hand
    // meanwhile.
    ASSERT_EQ(taken.size(), 9);
    PrioritySelectionDM& priorities = dynamic_cast<AiSetDM&>(*taken[0]).decisionMakingDm.prioritySelection;
    EXPECT_TRUE(dynamic_cast<const Agressor*>(&priorities.TacticsSelection().State()));
    EXPECT_THROW(priorities.Execute(), NotImplemented);
    EXPECT_THROW(priorities.TacticsSelection().ProcessIncomingFire(), NotImplemented);
}
