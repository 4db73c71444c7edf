/*
 * Checks which frame rate and vertical sync the game sets for hangar and battle, depending on the
 * device, the screen and the build's target. The limiters write their choice to the current
 * engine::Screen, and Limit reads it back as a pair. Device and build are global records, so a
 * test fills them in before it creates a limiter or calls it. Most later changes are set off by
 * published messages.
 */
#include "engine/graphics/Screen.h"
#include "game/common/exchange/messages/HangarMessages.h"
#include "game/common/exchange/messages/SettingsMessages.h"
#include "game/features/events/Dispatcher.h"
#include "game/state/project/framerate/DevicePerformanceAnalyzer.h"
#include "game/state/project/framerate/FpsLimitedEditor.h"
#include "game/state/project/framerate/FpsLimiterProject.h"
#include "game/state/project/framerate/SceneFpsLimiter.h"
#include "platform/Build.h"
#include "platform/Device.h"
#include "support/Game.h"

using namespace Novaru::Global::Messages;
using namespace Novaru::ProjectLayer::FpsLimiter;
using platform::Target;

namespace {

struct FrameRate : testing::Test, Game {
    // Replaces the whole device record, so nothing set by an earlier test remains. With 8192 MB a
    // device does not count as weak unless a test says otherwise.
    FrameRate() { platform::Device() = {.memoryMB = 8192}; }

    template <class Message> void Publish(Message message) {
        Get<Novaru::Exchange::IMessageBrokerGlobal>().Publish(message);
    }
    template <class Limiter> Limiter& Create() { return Started().Create<Limiter>(); }
    /// Vertical sync and target.
    std::pair<int, int> Limit() { return {screen.verticalSyncCount, screen.targetFrameRate}; }

    // Base classes are built before members, so the game already exists when its screen is asked
    // for here.
    engine::Screen& screen = engine::Screen::Current();
};

TEST_F(FrameRate, ADeviceIsWeakOnlyWithBothASlowProcessorAndLittleMemory) {
    const DevicePerformanceAnalyzer analyzer(Get<FpsLimiterProject>().Limits());
    const struct {
        // 60 is the answer for a weak device, -1 for any other. 1690 MHz with 5900 MB is weak, but
        // 1700 MHz or 6144 MB is enough to escape. A 0 stands for an unknown fact, and the number
        // of processors then decides: with 2048 MB two are weak and four are not.
        int megahertz, megabytes, processors, rate;
    } PHONES[] = {{1690, 5900, 8, 60}, {1700, 5900, 8, -1}, {1690, 6144, 8, -1}, {0, 2048, 4, -1},
                  {0, 2048, 2, 60},    {1000, 0, 4, 60},    {1000, 0, 5, -1}};
    for (const auto& [megahertz, megabytes, processors, rate] : PHONES) {
        platform::Device() = {.type = platform::DeviceType::Handheld,
                              .memoryMB = megabytes,
                              .processorCount = processors,
                              .processorFrequency = megahertz};
        EXPECT_EQ(analyzer.GetRecommendedBattleFPS(), rate) << analyzer.GetDeviceInfo();
    }
    platform::Device() = {.processorType = "Abacus", .processorCount = 2, .processorFrequency = 0};
    // Facts that read 0 are shown as estimates, here 1.2 GHz and 8 GB, with the 0 MB that the
    // system gave beside them.
    EXPECT_THAT(analyzer.GetDeviceInfo(), testing::HasSubstr("Abacus (2 cores, 1.2 GHz)\nRAM: 8 GB (System: 0 MB)"));
}

TEST_F(FrameRate, IsThirtyInTheHangarAndSetAnewWithEachQuality) {
    Play("menu");
    EXPECT_EQ(Limit(), std::pair(0, 30));
    // Spoiled by hand, so that the next check can pass only if the message sets the limit again.
    screen.targetFrameRate = 5;
    Publish(QualityLevelChangedMessage{1});
    EXPECT_EQ(Limit(), std::pair(0, 30));
}

TEST_F(FrameRate, IsTheScreensHighestInABattle) {
    screen.refreshRate = 59.94;
    Create<FpsLimiterBattle>();
    // The rate is cut to a whole number, not rounded: 59.94 gives 59. Once the screen lists its
    // resolutions, the highest rate among them counts, even if it belongs to a smaller picture.
    EXPECT_EQ(Limit(), std::pair(0, 59));
    screen.resolutions = {{1280, 720, 120}, {1920, 1080, 60}};
    Publish(QualityLevelChangedMessage{1});
    EXPECT_EQ(Limit(), std::pair(0, 120));
}

TEST_F(FrameRate, IsSixtyInABattleOnAWeakDevice) {
    platform::Device() = {.memoryMB = 2048, .processorFrequency = 1200};
    // The screen could show 120, so the 60 must come from the device.
    screen.refreshRate = 120;
    Create<FpsLimiterBattle>();
    EXPECT_EQ(Limit(), std::pair(0, 60));
}

TEST_F(FrameRate, FollowsThePresetsOfOtherBuilds) {
    SceneFpsLimiter &hangar = Create<FpsLimiterHangar>(), &battle = Create<FpsLimiterBattle>();
    // syncBefore is the vertical sync found by the limiter. On Windows the preset overrules it, 1
    // to 0 in the hangar and 0 to 1 in battle. A battle on the web keeps it: with 0 the target is
    // 60, with 1 it is -1.
    const struct {
        Target target;
        SceneFpsLimiter& limiter;
        int syncBefore;
        std::pair<int, int> limit;
    } CASES[] = {{Target::IOS, hangar, 1, {0, 30}},     {Target::Windows, hangar, 1, {0, 50}},
                 {Target::Windows, battle, 0, {1, -1}}, {Target::Web, hangar, 0, {0, 50}},
                 {Target::Web, battle, 0, {0, 60}},     {Target::Web, battle, 1, {1, -1}}};
    for (const auto& [target, limiter, syncBefore, limit] : CASES) {
        platform::Build().target = target;
        screen.verticalSyncCount = syncBefore;
        limiter.SetUpPresets();
        EXPECT_EQ(Limit(), limit) << engine::NameOf(target);
    }
}

TEST_F(FrameRate, CanBeLimitedByAComponentOfAScene) {
    auto* limits = Load("limits: FpsLimitedEditor hangarLimitFPS_Mobile=24").Get<FpsLimitedEditor>();
    Publish(AfterHangarInitMessage{});
    EXPECT_EQ(Limit(), std::pair(0, 24));
    Publish(SquadWentToBattleMessage{});
    EXPECT_EQ(Limit(), std::pair(1, -1));

    // The same handler must also work when subscribed to an event of the Dispatcher, after the
    // battle has replaced the hangar's 24.
    Dispatcher::Subscribe(EventId::OnExitToHangar, engine::On<&FpsLimitedEditor::OnHangarInit>(limits));
    Dispatcher::Send(EventId::OnExitToHangar);
    EXPECT_EQ(Limit(), std::pair(0, 24));
}

}  // namespace
