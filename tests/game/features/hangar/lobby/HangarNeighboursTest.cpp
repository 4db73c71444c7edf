#include "InHangar.h"
#include "game/common/exchange/messages/ProfileMessages.h"
#include "game/common/exchange/messages/SettingsMessages.h"
#include "game/features/hangar/lobby/HangarCrashPrevention.h"
#include "game/features/hangar/shops/ParameterMaxima.h"
#include "game/features/hangar/shops/units/VehicleShop.h"
#include "game/features/hangar/showcase/CurrentSoldierWeapon.h"
#include "game/features/hangar/showcase/HangarVehiclesSwitcher.h"
#include "game/features/hangar/showcase/SoldierModelRecovery.h"
#include "platform/Build.h"
#include "realtime/LocalPlayer.h"

using namespace Novaru::Global::Messages;

/// Counts how often it is stopped.
struct CountingSwitcher : HangarVehiclesSwitcher {
    void StopLoading() override { ++stops; }
    int stops = 0;
};
COMPONENT(CountingSwitcher);

namespace {
/// Notes what the hangar asks of the features around it.
struct Neighbours : engine::Service, CurrentSoldierWeapon, SoldierModelRecovery {
    engine::Task<> InitializeCurrentSoldierWeaponAsync(engine::CancelToken) override {
        co_await engine::Seconds(1);
        calls += "weapon;";
    }
    engine::Flow RestoreWeaponAfterShopExit(engine::CancelToken) override {
        calls += "restore;";
        co_return;
    }
    void CleanUpAllSoldierClones() override { calls += "clones;"; }
    std::vector<int> GetSoldierIdsFromPack(const std::string& packId) override { return {std::stoi(packId)}; }
    engine::Flow HandlePackPurchase(std::vector<int> unitIds) override {
        calls += fmt::format("pack {};", unitIds.at(0));
        co_return;
    }

    std::string calls;
};

struct HangarNeighbours : InHangar {
    std::string Calls() { return std::exchange(neighbours.calls, ""); }

    Neighbours& neighbours = services.Bind<Neighbours, CurrentSoldierWeapon, SoldierModelRecovery>();
};
}  // namespace

TEST_F(HangarNeighbours, TheStartClearsWhatTheLastBattleAndTheLastHangarLeft) {
    Play("menu");
    realtime::LocalPlayer& player = *realtime::LocalPlayer::Instance;
    for (const char* key : {"hl", "at", "ra", "sp", "rf", "ir", "sc", "dt", "kl", "st"})
        player.SetCustomProperties({{key, 1}});
    GameData::allOffersList->emplace_back();
    Leave();
    ComeBackToMenu();
    EXPECT_TRUE(player.CustomProperties() == (realtime::Table{{"st", 1}}));
    EXPECT_TRUE(GameData::allOffersList->empty());
    EXPECT_EQ(Calls(), "");
}

TEST_F(HangarNeighbours, OnlyAnIphonesFirstHangarWaitsForTheWeaponBeforeItIsAnnounced) {
    const auto& inits = Play("hangar").Heard<AfterHangarInitMessage>();
    platform::Build().target = platform::Target::IOS;
    Run(0.5);
    EXPECT_TRUE(Hangar().IsInitialized() && inits.empty());
    Until("menu");
    EXPECT_EQ(std::pair(Calls(), inits.size()), std::pair(std::string("weapon;"), 1uz));

    Leave();
    ComeBackToMenu();
    EXPECT_EQ(Calls(), "");
}

TEST_F(HangarNeighbours, OnlyAnIphoneRestoresTheWeaponAfterTheUnitShop) {
    Play("menu");
    for (const auto& [target, calls] :
         {std::pair{platform::Target::Android, ""}, {platform::Target::IOS, "restore;"}}) {
        platform::Build().target = target;
        GUIPager::SetActivePage("VehicleShopWindow");
        GUIPager::Back();
        EXPECT_EQ(Calls(), calls);
    }
    GUIPager::SetActivePage("Settings");
    GUIPager::Back();
    EXPECT_EQ(Calls(), "");
}

TEST_F(HangarNeighbours, TheBankAFreeUnitAndSubmittedSettingsBringTheCurrentUnitBack) {
    Play("menu");
    UsePages({"Bank", "FreeTankDetails", "Quests"});
    for (const auto& [page, unitId] : {std::pair{"Bank", 1}, {"FreeTankDetails", 1}, {"Quests", 2}}) {
        VehicleShop::ForcedShowVehicle(2);
        GUIPager::SetActivePage(page);
        GUIPager::Back();
        EXPECT_EQ(Shop::VehicleInViewId(), unitId) << page;
    }
    EXPECT_GT(ParameterMaxima::Instance->Max(ParameterMaxima::UnitParameter::Armor, 1), 0);
    Publish<SettingsSubmitedMessage>();
    EXPECT_EQ(Shop::VehicleInViewId(), 1);
}

TEST_F(HangarNeighbours, APendingPackIsTakenOnceWithTheNextProfile) {
    Play("menu");
    preferences.SetInt("PendingPackPurchase", 1);
    preferences.SetString("PendingPackId", "7");
    Publish<ProfileInfoLoadedFromServerMessage>();
    EXPECT_FALSE(preferences.HasKey("PendingPackPurchase") || preferences.HasKey("PendingPackId"));
    Publish<ProfileInfoLoadedFromServerMessage>();
    EXPECT_EQ(Calls(), "pack 7;clones;");
}

TEST_F(HangarNeighbours, AStuckUnitShopStopsTheLoadingOfModels) {
    Play("menu");
    const auto& switcher = scenes.Find("1_Soldier_Ranger")->Add<CountingSwitcher>();
    HangarCrashPrevention::Instance->StartOperation(HangarCrashPrevention::UNIT_SHOP_FILL);
    Run(40);
    EXPECT_EQ(switcher.stops, 3);
}
