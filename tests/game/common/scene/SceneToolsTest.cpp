#include "engine/particles/ParticleSystem.h"
#include "game/common/async/CoroutineController.h"
#include "game/common/async/CoroutineHelper.h"
#include "game/common/localization/Localizer.h"
#include "game/features/diagnostics/panels/DebugPanel.h"
#include "game/features/loading/AdviceManager.h"
#include "game/ui/alignment/Centerer.h"
#include "game/ui/prices/MoneyIcon.h"
#include "support/Game.h"

using RoutineExtensions::StartRoutineEx;

/// Notes when it is switched.
struct TimedParticles : engine::ParticleSystem {
    void Play() override { times.push_back(engine::Time().scaled); }
    void Stop() override { times.push_back(engine::Time().scaled); }
    std::vector<double> times{0};
};
COMPONENT(TimedParticles);

namespace {

SteppedRoutine CountSeconds(int& count, int last) {
    while (++count < last) co_yield engine::Seconds(1);
}

engine::Routine CountFrames(engine::Component&, std::shared_ptr<int> count) {
    for (;; ++*count) co_await engine::NextFrame();
}

void ChangeScene(Stage& stage, std::string text) {
    stage.scenes.Load("next", engine::Template::FromText("next", std::move(text)));
    stage.RunFrames(2);
}

}  // namespace

TEST(CoroutineController, PausesResumesAndGoesOnWhereItStood) {
    Stage stage;
    int count = 0;
    const auto controller = StartRoutineEx(stage.Add<ui::Layout>(), CountSeconds(count, 5));
    EXPECT_THROW(controller->Start(), std::logic_error);
    stage.Run(1.5);
    controller->Pause();
    stage.Run(5);
    EXPECT_EQ(count, 2);
    controller->Resume();
    stage.RunFrames();
    EXPECT_EQ(count, 3);

    controller->Stop();
    stage.Run(5);
    controller->Restart();
    EXPECT_EQ(std::pair(count, controller->State()), std::pair(4, CoroutineState::Running));
    stage.Run(5);
    EXPECT_EQ(std::pair(count, controller->State()), std::pair(5, CoroutineState::Finished));
}

TEST(CoroutineController, AFailedActionEndsTheRoutine) {
    Stage stage;
    int count = 0;
    const auto controller = StartRoutineEx(stage.Add<ui::Layout>(), CountSeconds(count, 5));
    controller->TryExecute([] { throw std::runtime_error("no ammunition"); });
    stage.Run(5);
    EXPECT_EQ(count, 1);
    EXPECT_THAT(stage.log, testing::ElementsAre(testing::ContainsRegex("CountSeconds.*no ammunition")));
}

TEST(CoroutineHelper, RunsRoutinesAcrossScenesAndToleratesNoSecondHost) {
    Game game;
    game.Get<CoroutineHelper>();
    const auto count = std::make_shared<int>();
    engine::Routine routine = CoroutineHelper::Start([&](engine::Component& host) { return CountFrames(host, count); });
    ChangeScene(game, "second: CoroutineHelper");
    CoroutineHelper::Stop(routine);
    game.RunFrames();
    EXPECT_EQ(*count, 2);
    EXPECT_EQ(game.scenes.Find("second"), nullptr);
}

TEST(IndestructibleObject, OnlyTheFirstSurvives) {
    Stage stage;
    ChangeScene(stage, "first: IndestructibleObject");
    ChangeScene(stage, "second: IndestructibleObject");
    EXPECT_NE(stage.scenes.Find("first"), nullptr);
    EXPECT_EQ(stage.scenes.Find("second"), nullptr);
}

TEST(ParticleBreaker, WorksAndRestsForVaryingTimes) {
    Stage stage;
    const auto& times = stage.Load("smoke: TimedParticles, ParticleBreaker workTime=4 silenceTime=1 randomizeRatio=0.5")
                            .Get<TimedParticles>()
                            ->times;
    stage.RunUntil([&] { return times.size() > 10; });
    std::set<int> workingFrames;
    for (std::size_t phase = 0; phase < 10; ++phase) {
        const double seconds = times[phase + 1] - times[phase], longest = phase % 2 ? 1 : 4;
        EXPECT_NEAR(seconds, longest * 0.75, longest * 0.25 + Stage::FRAME) << phase;
        if (phase % 2 == 0) workingFrames.insert(engine::RoundToInt(seconds / Stage::FRAME));
    }
    EXPECT_GT(workingFrames.size(), 1u);

    stage.Load("stone: ParticleBreaker");
    EXPECT_EQ(stage.Logged("stone has no particle system"), 1);
}

TEST(Centerer, MovesTheBoxAroundAllOntoItself) {
    Stage stage;
    auto& group = stage.Load(
        "group\n  left at=0,0.5,7 size=2,1\n  right at=2,1.5 size=2,1\n  here at=10,10,5: Centerer "
        "renderers=left,right");
    group.Below<Centerer>("here").AlignObjects();
    EXPECT_EQ(group.Below("left")->WorldPosition(), glm::vec3(9, 9.5, 7));
    EXPECT_EQ(group.Below("right")->WorldPosition(), glm::vec3(11, 10.5, 0));
}

TEST(MoneyIcon, ShowsOneCoinFromItsStartOn) {
    Stage stage;
    auto& icon = stage.Load("icon: MoneyIcon\n  goGoldIcon\n  goSilverIcon");
    const auto shown = [&] {
        return std::pair(icon.Below("goGoldIcon")->IsActive(), icon.Below("goSilverIcon")->IsActive());
    };
    icon.Get<MoneyIcon>()->SetIsGold(false);
    EXPECT_EQ(shown(), std::pair(true, true));
    stage.RunFrames();
    EXPECT_EQ(shown(), std::pair(false, true));
    icon.Get<MoneyIcon>()->SetIsGold(true);
    EXPECT_EQ(shown(), std::pair(true, false));
}

TEST(AdviceManager, AdvisesInThePlayersLanguageIfItKnowsAnything) {
    Game game;
    game.RunUntil([&] { return game.Get<Localizer>().Loaded(); });
    std::set<std::string> advices;
    for (std::string last; int draw : std::views::iota(0, 300)) {
        const std::string advice = game.Get<AdviceManager>().GetRandomAdvice();
        EXPECT_NE(advice, std::exchange(last, advice)) << draw;
        advices.insert(advice);
    }
    EXPECT_EQ(advices.size(), 11u);
    EXPECT_FALSE(advices.contains(""));

    EXPECT_EQ(game.Add<AdviceManager>().GetRandomAdvice(), "");
    EXPECT_EQ(game.Logged("Cant get advice => advices == null:False | advices.Count == 0:True"), 1);
}

TEST(DebugPanel, TheFirstOneCollectsLinesAlsoWhileItIsClosed) {
    Stage stage;
    DebugPanel::Log("lost");
    EXPECT_THAT(stage.errors, testing::ElementsAre("Instance = NULL. Cant Log to DebugPanel!"));

    auto& panel = stage.Show("panel: Common/DebugPanel");
    stage.Show("second: Common/DebugPanel").DestroyNow();
    for (const char* line : {"one", "two"}) DebugPanel::Log(line);
    stage.Tap("btnToggle");
    stage.RunFrames();
    EXPECT_EQ(panel.Below<ui::TextMesh>("lines").Text(), "one\ntwo");
    stage.Tap("btnClear");
    stage.RunFrames();
    EXPECT_EQ(panel.Below<ui::TextMesh>("lines").Text(), "");
}
