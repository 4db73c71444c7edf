/*
 * Reads reward sections, such as daily bonuses, level-ups, tournaments, the wheel and leagues,
 * from JSON written out in each test, and checks the fields that result. Read gives a new section
 * after one answer. Where the effect of a later answer matters, Take passes a second one to the
 * same object, so that what the first left behind is checked as well. Tests that expect a log line
 * create their Stage before the first read and count the matches with Logged.
 */
#include "ReadSection.h"
#include "game/state/config/sections/contests/LeagueGroup.h"
#include "game/state/config/sections/contests/TournamentAwardsGroup.h"
#include "game/state/config/sections/contests/WheelOfFortuneGroup.h"
#include "game/state/config/sections/rewards/BonusItemsGroup.h"
#include "game/state/config/sections/rewards/BonusesDataGroup.h"
#include "game/state/config/sections/rewards/DailyBattleBonusGroup.h"
#include "game/state/config/sections/rewards/DailyBonusGroup.h"
#include "game/state/config/sections/rewards/DailyTasksGroup.h"
#include "game/state/config/sections/rewards/LevelUpAwardGroup.h"
#include "support/Catalogue.h"

using namespace Novaru::Core;
using namespace Novaru::Core::Engine;
using testing::ElementsAre;

TEST(DailySections, AreSetOnlyByWhatEachOneNeeds) {
    const Stage stage;
    // Day 1 comes without a price, yet it counts as one of the two days and has its own entry,
    // which tests as false instead of holding a price of zero. The days may come out of order.
    const auto calendar =
        Read<DailyBonusGroup>(R"({"DailyBonus":[{"day":2,"price":{"value":5,"currency":"Gold"}},{"day":1}]})");
    EXPECT_EQ(calendar.DailyBonusData->DailyBonusDaysCount, 2);
    EXPECT_EQ(calendar.DailyBonusData->DailyBonusesDict.at(2), Gold(5));
    EXPECT_FALSE(calendar.DailyBonusData->DailyBonusesDict.at(1));

    // The cycle is stored even though it is not enough for IsSet, so a value in the field does not
    // mean that the section is set.
    const auto tasks = Read<DailyTasksGroup>(R"({"DailyTasks":{"TasksRefreshingCycle":3}})");
    EXPECT_EQ(tasks.TasksRefreshingCycle, 3);
    EXPECT_FALSE(tasks.IsSet() || tasks.Reward);

    // An empty object leaves the section unset. The same object becomes set once an answer lists a
    // day.
    auto battles = Read<DailyBattleBonusGroup>(R"({"DailyBattleBonus":{}})");
    EXPECT_FALSE(battles.IsSet());
    Take(battles, R"({"DailyBattleBonus":{"days":[{"day":4,"type":"consumable","consumable":{"adsAmount":2}}]}})");
    EXPECT_TRUE(battles.IsSet());
    EXPECT_EQ(std::pair(battles.DailyBattleBonusInfos.at(0).Day, battles.DailyBattleBonusInfos.at(0).Entity.AdsAmount),
              std::pair(4, 2));
    // The day read above names no backColor. That is logged once and does not keep the day out of
    // the list.
    EXPECT_EQ(stage.Logged("No value with key 'backColor'"), 1);
}

TEST(BonusItemsGroup, KeepsAContainerThatTheNextAnswerLacks) {
    // Both lists mix texts and numbers, and the field decides the type: the number 7 in items
    // becomes "7", while the text "5" in decorations becomes 5.
    auto section =
        Read<BonusItemsGroup>(R"({"BonusItems":{"fuel":5,"items":["a",7],"tank":{"tankId":3,"decorations":["5",7]}}})");
    EXPECT_THAT(section.BonusItemsToPurchase, ElementsAre("a", "7"));

    // This answer has neither fuel nor tank, and the two behave differently: fuel falls from 5 to
    // 0, while the tank container stays with decorations 5 and 7 beside the new crew container.
    Take(section, R"({"BonusItems":{"crew":{"crewId":2}}})");
    EXPECT_EQ(section.FuelBonusValue, 0);
    EXPECT_THAT(section.UnitBonusContainer.value().UnitDecorationsIDs, ElementsAre(5, 7));
    EXPECT_EQ(section.CrewBonusContainer.value().CrewId, 2);
}

TEST(BonusesDataGroup, KeepsChancesAndReplacesDividers) {
    using enum Enums::BonusType;
    const Stage stage;
    auto section = Read<BonusesDataGroup>(R"({"BonusesData":{"goldChance":7,"silverAmountDivider":9,"amountDividers":[
        {"tankGroupDelta":2,"expInstantPlayer":2,"expDropPlayer":3,"expInstantBot":5,"expDropBot":4,"silverPlayer":6,"silverBot":8}]}})");
    // The columns are type, forBot, instant and the expected divider. Experience has a divider for
    // each of the four flag pairs, silver is given one for players and one for bots, and gold has
    // none in the answer, so its lookup gives 1.
    const std::tuple<Enums::BonusType, bool, bool, float> CASES[] = {
        {Experience, false, true, 2}, {Experience, false, false, 3}, {Experience, true, true, 5},
        {Experience, true, false, 4}, {Silver, false, true, 6},      {Silver, true, false, 8},
        {Gold, true, true, 1}};
    for (const auto& [type, forBot, instant, divider] : CASES)
        EXPECT_EQ(section.BonusAmountsData->GetDividerValue(2, type, forBot, instant), divider);

    // The section's key is missing altogether here. The gold chance stays 7, the silver divider
    // falls from 9 to 0, and the bot's divider of 4 is gone, so the lookup below falls back to 1.
    // The silver chance of 500 came from neither answer.
    Take(section, "{}");
    EXPECT_EQ(std::tuple(section.BonusChancesData.goldChance, section.BonusChancesData.silverChance,
                         section.SilverAmountDivider),
              std::tuple(7, 500, 0));
    EXPECT_EQ(section.BonusAmountsData->GetDividerValue(2, Experience, true, false), 1);
    // One line is expected for the lookup just above, so the gold lookup in the table, which also
    // gives 1, must not log it.
    EXPECT_EQ(stage.Logged("Suitable divider for tankGroupDelta = 2 not found! Using 1."), 1);
}

TEST(LevelUpAwardGroup, ReadsTheListThatLiesBesideItsKey) {
    // This is a member without its outer braces, so that it can be put into an object alone or
    // after another member.
    const char* LEVELS = R"("LevelUpAwards":{"levels":[{"level":5,"awards":[{"type":"money","money":{"value":70}}]}]})";
    // Doubled braces are fmt's escape for a single one, so this gives an object with LevelUpAwards
    // only. Without the LevelUpAward key the list is not read.
    EXPECT_FALSE(Read<LevelUpAwardGroup>(fmt::format("{{{}}}", LEVELS)).IsSet());

    // Here the text becomes {"LevelUpAward":{},"LevelUpAwards":{...}}. The key may hold an empty
    // object; the levels still come from the member beside it.
    const auto bonus =
        Read<LevelUpAwardGroup>(fmt::format(R"({{"LevelUpAward":{{}},{}}})", LEVELS)).LevelUpBonusInfos.at(0);
    EXPECT_EQ(std::pair(bonus.level, bonus.Entities.at(0).SimplePrice.value), std::pair(5, 70));
}

TEST(TournamentAwardsGroup, HoldsOnlyAreasThatHaveAwards) {
    // The empty world list and the Country list with one blank entry leave no area, so only the
    // clans remain. Their second entry has no price but is kept with its place. The end time is
    // above 4294967295 and needs more than 32 bits.
    const auto section =
        Read<TournamentAwardsGroup>(R"({"TournamentAwards":{"endTime":5000000000,"world":[],"Country":[{}],
        "clans":[{"place":1,"name":"All","price":{"value":9,"currency":"Gold"}},{"place":2}]}})");

    EXPECT_EQ(section.WeeklyTournamentEndTime, 5'000'000'000);
    ASSERT_EQ(section.WeeklyAwards.size(), 1u);
    const auto& awards = section.WeeklyAwards.at(WeeklyAwards::Common::WeeklyAwardsArea::Clans);
    EXPECT_EQ(std::tuple(awards.at(0).AreaName, awards.at(0).Award, awards.at(1).Place), std::tuple("All", Gold(9), 2));
}

TEST(WheelOfFortuneGroup, ReplacesSectorsAndKeepsTheAttempts) {
    const Stage stage;
    auto wheel = Read<WheelOfFortuneGroup>(R"({"WheelOfFortune":{"attempts":3}})");
    // The second answer has no attempts, so the 3 must stay. The first sector lacks a backColor
    // and the second a chance, yet both are in the list afterwards.
    Take(
        wheel,
        R"({"WheelOfFortune":{"sectors":[{"sector":1,"chance":8,"type":"vip"},{"sector":2,"type":"vip","backColor":"red"}]}})");

    EXPECT_EQ(wheel.RoulettAttemptsCount, 3);
    EXPECT_EQ(std::tuple(wheel.RoulettItems.at(0).Chance, wheel.RoulettItems.at(1).Sector,
                         wheel.RoulettItems.at(1).BgColorType),
              std::tuple(8, 2, Enums::BgColorType::red));
    EXPECT_EQ(stage.Logged("Dictionary parsing error"), 1);
}

TEST(LeagueGroup, ReadsRangesBeyond32Bits) {
    // A league may be given by name or by number. The upper limit of 9000000000 would be cut off
    // in a 32-bit field, the missing award stays empty, and no clan leagues are sent, so that list
    // is empty.
    const auto section = Read<LeagueGroup>(R"({"Leagues":{"isEnabled":true,"playerLeagues":[
        {"league":"silver","minExperience":1000,"maxExperience":9000000000},{"league":3,"award":{"value":4,"currency":"Gold"}}]}})");

    const auto& silver = section.PlayerLeagues.at(0);
    EXPECT_EQ(std::tuple(silver.League, silver.MinExperience, silver.MaxExperience),
              std::tuple(Enums::League::Silver, 1000u, 9'000'000'000u));
    EXPECT_FALSE(silver.Award);
    EXPECT_EQ(section.PlayerLeagues.at(1).Award, Gold(4));
    EXPECT_TRUE(section.IsEnabled && section.ClanLeagues.empty());
}
