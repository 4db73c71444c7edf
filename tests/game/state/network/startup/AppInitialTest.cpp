#include "game/state/network/startup/AppInitial.h"

#include "support/Stage.h"

using namespace Novaru::Core::Network;
using enum AppInitialFlags;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {
struct StartupFlags : testing::Test, Stage {
    AppInitial& flags = services.Bind<AppInitial>();
};
}  // namespace

TEST_F(StartupFlags, AnOutcomeStartsTheNextStageOneFrameLater) {
    const auto& changes = Record(flags.ChangeFlagsRX(~None));
    flags.AddFlags(CountryCodeDetectionError);
    EXPECT_TRUE(flags.HasAny(ServersListUpdateState));
    EXPECT_THAT(changes, IsEmpty());

    RunFrames();
    EXPECT_THAT(changes, ElementsAre(CountryCodeDetectionState, CountryCodeDetectionError, ServersListUpdateState));
}

TEST_F(StartupFlags, AChangeHoldsOnlyNewFlagsAndTwoAtOnceStartNothing) {
    const auto& changes = Record(flags.ChangeFlagsRX(ServersListUpdateSuccess | PingsUpdated));
    flags.AddFlags(CountryCodeDetectionState | ServersListUpdateSuccess | PingsUpdated);
    flags.AddFlags(PingsUpdated);
    RunFrames();
    EXPECT_THAT(changes, ElementsAre(ServersListUpdateSuccess | PingsUpdated));
    EXPECT_FALSE(flags.HasAny(ServerSelectionState));
}

TEST_F(StartupFlags, EveryFailedLoadAsksThePlayerAgain) {
    const auto& changes = Record(flags.ChangeFlagsRX(ManualServerSelection | OptionsLoadState));
    RunFrames();
    for (const auto outcome : {ServerSelectionSuccess, OptionsLoadFail, PingsUpdated, ServerSelectionSuccess,
                               OptionsLoadFail, OptionsLoadFail})
        flags.AddFlags(outcome);
    RunFrames();
    EXPECT_THAT(changes, ElementsAre(OptionsLoadState, ManualServerSelection, OptionsLoadState, ManualServerSelection,
                                     ManualServerSelection));
    EXPECT_EQ(flags.Flags(), CountryCodeDetectionState | ManualServerSelection);
}

TEST_F(StartupFlags, AProxyChoiceRestartsTheSelectionOnlyBeforeAServerIsChosen) {
    flags.AddFlags(PingsUpdated);
    flags.AddFlags(ProxyUserChoiceChanged);
    EXPECT_EQ(flags.Flags(), ManualServerSelection);

    flags.RemoveFlags(ManualServerSelection);
    flags.AddFlags(ServerSelectionSuccess);
    flags.AddFlags(ProxyUserChoiceChanged);
    EXPECT_EQ(flags.Flags(), ServerSelectionSuccess | OptionsLoadState | ProxyUserChoiceChanged);
}
