#include "ProfileFixture.h"
#include "game/state/catalogue/consumables/ConsumableInfo.h"
#include "game/state/catalogue/units/TankModuleInfos.h"
#include "game/state/config/rules/GameRules.h"
#include "game/state/profile/BattleStatistics.h"
#include "game/state/profile/IBattleWallet.h"
#include "game/state/profile/VehicleUpgrades.h"

using namespace Novaru::Core::Prices::Common;
using namespace Novaru::Global::Messages;
using enum PriceCurrency;

/// A battle's top panel that shows 12 gold.
struct PanelWithTwelveGold : engine::Component, IBattleWallet {
    void OnWake() override { Current = this; }
    int CurrentClientGold() const override { return 12; }
};
COMPONENT(PanelWithTwelveGold);

using ProfileInfoTest = ProfileFixture;

TEST_F(ProfileInfoTest, LevelsFollowTheCurveToTheEndsOfTheRange) {
    constexpr int MOST = std::numeric_limits<int>::max();
    const struct {
        int experience, level, previous, next;
    } cases[] = {
        {-MOST, 1, 0, 500},
        {-500, 1, 0, 500},
        {499, 1, 0, 500},
        {500, 2, 500, 914},
        {914, 2, 500, 914},
        {915, 3, 914, 1500},
        {2329, 5, 2328, 3500},
        {15'500, 10, 15'500, 22'127},
        {MOST, 44, 2'097'151'500, MOST - 500},
    };
    const auto& levelChanges = game.Heard<PlayerLevelChangedMessage>();
    for (const auto& [experience, level, previous, next] : cases) {
        profile.SetExperience(experience);
        EXPECT_EQ(std::tuple(profile.Level(), profile.PrevExperience(), profile.NextExperience()),
                  std::tuple(level, previous, next))
            << experience;
    }
    EXPECT_EQ(levelChanges.size(), 5u);
}

TEST_F(ProfileInfoTest, FuelAndConsumablesCostMoreWithExperience) {
    GameData& gameData = game.Get<GameData>();
    gameData.rules.isPriceMultiplierEnabled = true;
    gameData.rules.priceMultipliers = {{4, 5000, 0}, {2, 100, 0}, {3, 1000, 0}};
    profile.SetExperience(0);
    const auto& consumable = gameData.consumableInfos.begin()->second;
    const int basePrice = consumable.Price().value;

    for (const auto [experience, multiplier] : {std::pair{99, 1}, {999, 2}, {1000, 3}, {7000, 4}}) {
        profile.SetExperience(experience);
        EXPECT_EQ(profile.GoldForFullFuelTank(), 3 * multiplier) << experience;
        EXPECT_EQ(consumable.Price().value, basePrice * multiplier) << experience;
    }
    gameData.rules.priceMultipliers.pop_back();
    EXPECT_EQ(profile.CurrentPriceMultiplier(), 1) << "its group is gone with new options";
}

TEST_F(ProfileInfoTest, PaysOnlyWhatItHasOrHasEarnedInTheBattle) {
    const auto& balances = game.Heard<ProfileMoneyChangeMessage>();
    profile.ReplenishBalance({5, Gold});
    EXPECT_FALSE(profile.WriteoffBalance({10, Gold}));
    EXPECT_FALSE(profile.WriteoffBalance({0, PriceCurrency(7)}));
    EXPECT_TRUE(profile.WriteoffBalance({ProfileInfo::START_SILVER, Silver}));

    game.Add<PanelWithTwelveGold>();
    EXPECT_FALSE(profile.CanBuy({1, Silver}));
    EXPECT_FALSE(profile.CanBuy({13, Gold}));
    EXPECT_TRUE(profile.WriteoffBalance({10, Gold}));
    ASSERT_EQ(balances.size(), 3u);
    EXPECT_EQ(std::pair(balances.back().GoldAmount, balances.back().SilverAmount), std::pair(-5, 0));

    for (int gift = 0; gift < 2; ++gift) profile.ReplenishBalance({2'000'000'000, Silver});
    EXPECT_EQ(profile.Silver(), std::numeric_limits<int>::max()) << "a fortune does not turn into a debt";
}

TEST_F(ProfileInfoTest, FuelStaysWithinTheTank) {
    const auto& fuelMessages = game.Heard<FuelUpdatedMessage>();
    profile.SetFuel(-3);
    EXPECT_EQ(profile.Fuel(), 0);
    profile.SetFuel(11);
    EXPECT_TRUE(profile.IsFullTank());
    profile.SetFuel(7.9);
    EXPECT_EQ(fuelMessages.back().FuelFilledAmmount, 7);

    profile.SetMaxFuel(25);
    EXPECT_EQ(profile.MaxFuel(), 20);
    profile.SetMaxFuel(0);
    EXPECT_EQ(std::pair(profile.MaxFuel(), profile.Fuel()), std::pair(1, 1.0));
    EXPECT_EQ(fuelMessages.size(), 3u);
}

TEST_F(ProfileInfoTest, OnlyAChangeOfVipResizesTheTank) {
    const auto& vipMessages = game.Heard<VipStatusUpdatedMessage>();
    profile.SetMaxFuel(15);
    profile.SetVipExpirationDate(UnixNow());
    EXPECT_EQ(profile.MaxFuel(), 15);

    profile.SetVipExpirationDate(UnixNow() + 1);
    EXPECT_EQ(std::tuple(profile.IsPlayerVIP(), profile.MaxFuel(), profile.Fuel()), std::tuple(true, 12, 10.0));
    profile.SetIsPlayerVIP(false);
    EXPECT_EQ(profile.MaxFuel(), 10);
    EXPECT_EQ(vipMessages.size(), 2u);
}

TEST(ProfileInfo, NobodyIsAVipWhileTheTimeIsUnknown) {
    Game game;
    auto& profile = game.Get<ProfileInfo>();
    profile.SetVipExpirationDate(2'000'000'000);
    EXPECT_FALSE(profile.IsPlayerVIP());
}

TEST_F(ProfileInfoTest, AnnouncesOnlyANewDeviceIdOrClan) {
    int deviceIds = 0;
    profile.AppGuidUpdated.Add(engine::On([&] { ++deviceIds; }));
    for (const char* id : {"a", "a", "b"}) profile.SetAppGuid(id);
    EXPECT_EQ(deviceIds, 2);

    const auto& clanChanges = game.Heard<ClanChangedMessage>();
    profile.SetClan({});
    profile.SetClan(
        NV::Models::Clan::Create(JsonPrefs(engine::Json::Parse(R"({"id":3,"league":2,"rank":"COMMANDER"})"))));
    profile.SetClan(
        NV::Models::Clan::Create(JsonPrefs(engine::Json::Parse(R"({"id":3,"league":2,"rank":"fighter"})"))));
    EXPECT_EQ(profile.Clan()->PlayerRank, NV::Models::Rank::Commander);
    profile.SetClan({});
    EXPECT_EQ(clanChanges.size(), 2u);
}

TEST(ProfileInfo, TheFirstCountryGivesTheFlag) {
    for (const auto& [code, flag] : {std::pair{"", "fr"}, {"UNKNOWN", "xx"}, {"DE", "de"}}) {
        Game game;
        auto& profile = game.Get<ProfileInfo>();
        profile.SetCountryCode(code);
        profile.SetCountryCode("fr");
        EXPECT_EQ(profile.FlagSprite(), flag);
    }
}

TEST_F(ProfileInfoTest, BattlesEndBeingANewbieButTheDeviceRemembersItsFirstAnswer) {
    EXPECT_TRUE(profile.IsNewbie());
    EXPECT_FALSE(ProfileInfo::WasInBattle());
    BattleStatistics::OverallBattleStats()["BattlesCount"] = 5;
    EXPECT_FALSE(profile.IsNewbie());
    EXPECT_FALSE(ProfileInfo::WasInBattle());
    game.preferences.DeleteKey("WasInBattle");
    EXPECT_TRUE(ProfileInfo::WasInBattle());
}

TEST_F(ProfileInfoTest, ADeliveryThatIsWeeksAwayBeginsAnew) {
    const GameTimeStamp now = GameData::CurrentTimeStamp();
    const auto deliver = [&](int id, int level, GameTimeStamp readyTime) {
        using enum VehicleUpgrades::ModuleType;
        return profile.vehicleUpgrades[id] = std::make_shared<VehicleUpgrades>(
                   id, 0, VehicleUpgrades::Levels{{Engine, level}}, Engine, readyTime);
    };
    const auto sound = deliver(1, 0, now + 1'209'600);
    const auto late = deliver(2, 0, now + 1'209'601);
    const auto beyondTheList = deliver(3, 9, {});
    profile.RepairModuleDeliveryTimes();  // without a catalogue
    game.Add<TankModuleInfos>().inventionTime = {1, 5, 30};

    profile.RepairModuleDeliveryTimes();
    EXPECT_EQ(sound->moduleReadyTime, now + 1'209'600);
    EXPECT_EQ(late->moduleReadyTime, now + 5 * 60);
    EXPECT_EQ(beyondTheList->moduleReadyTime, now + 30 * 60);
}

TEST_F(ProfileInfoTest, MoneyHasItsColoursAndHeaps) {
    auto& label = *game.Show("label: Text text=15 color=#FF000080").Get<ui::TextMesh>();
    const float alpha = label.Color().a;
    ProfileInfo::SetMoneySpecificColorIfCan(&label, Price(15, Gold));
    EXPECT_EQ(label.Text(), "^CD28737FF15");
    EXPECT_EQ(label.Color(), ui::Color(1, 1, 1, alpha));
    ProfileInfo::SetMoneySpecificColorIfCan(&label, Price(15, Silver), 0.25f);
    EXPECT_THAT(label.Text(), testing::StartsWith("^C82AFAFFF"));
    EXPECT_EQ(label.Color().a, 0.25f);

    const std::pair<Price, const char*> heaps[] = {
        {{0, Gold}, "gold_0"},          {{5, Gold}, "gold_0"},        {{6, Gold}, "gold_1"},
        {{26, Gold}, "gold_5"},         {{1000, Silver}, "silver_0"}, {{1001, Silver}, "silver_1"},
        {{90'000, Silver}, "silver_5"}, {{-1, Silver}, "gold_0"},
    };
    for (const auto& [price, heap] : heaps) EXPECT_EQ(ProfileInfo::GetBankSpriteByPriceRange(price), heap);
}

TEST_F(ProfileInfoTest, AnErrorLeavesTheGameByTheHangarsWayOut) {
    game.Play("menu");
    ProfileInfo::AfterErrorInforming();
    game.RunUntil([&] { return game.IsQuitting(); }, 5);
    EXPECT_EQ(game.Logged("[QuitGame] passingApplicationQuit called"), 1);
}
