/*
 * Looks at what the hangar does for the features around it: clearing up after a battle, showing
 * the right unit and weapon, taking a pending pack and dealing with a stuck shop. Some of this
 * depends on the platform, which the tests switch through the build target in the middle of a run.
 * The outcome is often visible only in the log, so the fixture counts lines and empties the log
 * each time. The order of the checks therefore matters.
 */
#include "InHangar.h"
#include "game/common/exchange/messages/HangarMessages.h"
#include "game/common/exchange/messages/ProfileMessages.h"
#include "game/common/exchange/messages/SettingsMessages.h"
#include "game/features/hangar/lobby/HangarCrashPrevention.h"
#include "game/features/hangar/shops/ParameterMaxima.h"
#include "game/features/hangar/shops/units/VehicleShop.h"
#include "platform/Build.h"
#include "realtime/LocalPlayer.h"

using namespace Novaru::Global::Messages;

namespace {
struct HangarNeighbours : InHangar {
    /// How many lines of the log contain the text; the log is then cleared.
    std::ptrdiff_t Logged(std::string_view text) {
        // Takes the lines out of the log as it counts, so a call sees only what was written since
        // the one before. A second question about the same lines would find none.
        return std::ranges::count_if(std::exchange(log, {}),
                                     [&](const std::string& line) { return line.contains(text); });
    }
};
}  // namespace

TEST_F(HangarNeighbours, TheStartClearsWhatTheLastBattleAndTheLastHangarLeft) {
    Play("menu");
    realtime::LocalPlayer& player = *realtime::LocalPlayer::Instance;
    // Sets every property that the next hangar is to remove, and also \"st\", which has to
    // survive.
    for (const char* key : {"hl", "at", "ra", "sp", "rf", "ir", "sc", "dt", "kl", "st"})
        player.SetCustomProperties({{key, 1}});
    GameData::allOffersList->emplace_back();
    Leave();
    ComeBackToMenu();
    EXPECT_TRUE(player.CustomProperties() == (realtime::Table{{"st", 1}}));
    EXPECT_TRUE(GameData::allOffersList->empty());
    EXPECT_EQ(Logged("First launch weapon"), 0);
}

TEST_F(HangarNeighbours, OnlyAnIphonesFirstHangarWaitsForTheWeaponBeforeItIsAnnounced) {
    const auto& inits = Play("hangar").Heard<AfterHangarInitMessage>();
    // The target is changed while the hangar is starting, before the start reaches the step that
    // depends on it.
    platform::Build().target = platform::Target::IOS;
    RunUntil([] { return Hangar().IsInitialized(); });
    // The hangar is initialized but not yet announced, because the announcement waits for the
    // weapon. By the time of the menu it has gone out once.
    EXPECT_TRUE(inits.empty());
    Until("menu");
    EXPECT_EQ(inits.size(), 1u);
    EXPECT_EQ(Logged("Weapon fully loaded"), 1);

    Leave();
    ComeBackToMenu();
    // The log was emptied by the check above, so this count covers the second entry alone.
    EXPECT_EQ(Logged("First launch weapon"), 0);
}

TEST_F(HangarNeighbours, OnlyAnIphoneRestoresTheWeaponAfterTheUnitShop) {
    Play("menu");
    for (const auto& [target, restores] : {std::pair{platform::Target::Android, 0}, {platform::Target::IOS, 1}}) {
        platform::Build().target = target;
        GUIPager::SetActivePage("VehicleShopWindow");
        GUIPager::Back();
        EXPECT_EQ(Logged("Restoring weapon 1"), restores);
    }
    // The target is still IOS here, so it is the page left, and not the platform, that makes the
    // difference.
    GUIPager::SetActivePage("Settings");
    GUIPager::Back();
    EXPECT_EQ(Logged("Restoring weapon"), 0);
}

TEST_F(HangarNeighbours, TheBankAFreeUnitAndSubmittedSettingsBringTheCurrentUnitBack) {
    Play("menu");
    UsePages({"Bank", "FreeTankDetails", "Quests"});
    // Unit 2 is put in view before each page. Leaving the bank or the free unit returns to the
    // current unit 1, while leaving Quests keeps the 2.
    for (const auto& [page, unitId] : {std::pair{"Bank", 1}, {"FreeTankDetails", 1}, {"Quests", 2}}) {
        VehicleShop::ForcedShowVehicle(2);
        GUIPager::SetActivePage(page);
        GUIPager::Back();
        EXPECT_EQ(Shop::VehicleInViewId(), unitId) << page;
    }
    EXPECT_GT(ParameterMaxima::Instance->Max(ParameterMaxima::UnitParameter::Armor, 1), 0);
    // Unit 2 is still in view from the last round, so the return to unit 1 can only come from the
    // settings.
    Publish<SettingsSubmitedMessage>();
    EXPECT_EQ(Shop::VehicleInViewId(), 1);
}

TEST_F(HangarNeighbours, APendingPackIsTakenOnceWithTheNextProfile) {
    Play("menu");
    preferences.SetInt("PendingPackPurchase", 1);
    preferences.SetString("PendingPackId", "7");
    // The first profile takes the pack and erases both keys, so the second finds nothing, and the
    // pack is logged once.
    Publish<ProfileInfoLoadedFromServerMessage>();
    EXPECT_FALSE(preferences.HasKey("PendingPackPurchase") || preferences.HasKey("PendingPackId"));
    Publish<ProfileInfoLoadedFromServerMessage>();
    EXPECT_EQ(Logged("pack 7"), 1);
}

TEST_F(HangarNeighbours, AStuckUnitShopStopsTheLoadingOfModels) {
    Play("menu");
    HangarCrashPrevention::Instance->StartOperation(HangarCrashPrevention::UNIT_SHOP_FILL);
    // Long enough for the 30 seconds until the operation counts as stuck and for all three
    // attempts to help it, each of which stops the loading once.
    Run(40);
    EXPECT_EQ(Logged("All vehicle loading stopped"), 3);
}
