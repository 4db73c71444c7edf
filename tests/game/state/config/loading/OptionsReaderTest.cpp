/*
 * Hands hand-made answers to OptionsReader and checks which values reach the game's rules, which
 * fall back, and which stop the load. Answer lays the sections under test over a minimal set of
 * mandatory ones, AtOptions steps into its "options" group, and Load gives that to the reader.
 * Since one GameData lives through a whole test, a second Load shows what an omitted value does to
 * an earlier one. The cache tests go through OptionsCache, which feeds the same reader.
 */
#include "game/features/matchmaking/MatchMaker.h"
#include "game/state/config/loading/OptionsReader.h"

#include "game/state/catalogue/bonuses/BonusType.h"
#include "game/state/config/GameData.h"
#include "game/state/config/loading/OptionsCache.h"
#include "game/state/config/rules/BonusRules.h"
#include "game/state/config/rules/BotRules.h"
#include "game/state/config/rules/GameRules.h"
#include "game/state/config/rules/SquadParameters.h"
#include "game/state/profile/ProfileInfo.h"
#include "realtime/Client.h"
#include "support/Game.h"

using engine::Json;
using Novaru::Core::Enums::BonusType;
using Novaru::Core::Enums::GameMode;
using testing::ElementsAre;

namespace {

/// An answer with the mandatory sections and nothing in them, under these.
Json Answer(std::string_view sections = "{}") {
    // These are also the cases of the test for missing sections, which removes them one at a time.
    // A newly mandatory section belongs here, or each Load would return false.
    Json options = Json::Parse(R"({"GameData": {}, "SocialSettings": {}, "Kits": {}, "TanksData": {"consumables": []},
        "BotSettings": {}, "MatchmakerSettings": {"rules": []}, "TournamentAwards": {}, "Chat": {}, "ProfileInfo": {},
        "Maps": [], "ClanSettings": {}})");
    options.Merge(Json::Parse(sections));
    // The token lies beside the options, so that the cache test can see it being left out.
    return Json::Object({{"token", "secret"}, {"options", options}});
}

JsonPrefs AtOptions(const Json& answer) {
    JsonPrefs prefs(answer);
    // The reader expects to stand inside "options" already and looks for section names from there.
    prefs.BeginGroup("options");
    return prefs;
}

struct OptionsReaderTest : testing::Test {
    // False means that a mandatory section is missing; content that cannot be read comes out as an
    // exception instead.
    bool Load(std::string_view sections = "{}") { return reader.LoadServerOptions(AtOptions(Answer(sections))); }
    Game game;
    GameData& data = game.Get<GameData>();
    OptionsReader& reader = game.Get<OptionsReader>();
};

}  // namespace

TEST_F(OptionsReaderTest, ALaterAnswerKeepsMostOmittedRulesAndResetsSome) {
    // The first answer sets values that differ from the fallbacks, so that below a kept value can
    // be told from a reset one. A number in quotes, like "12", is read as a number.
    ASSERT_TRUE(
        Load(R"({"HangarController": {"refuellingTime": 30}, "GameData": {"maxPlayers": "12", "immortalityTime": 3,
        "isProlongTimeEnabled": true, "isGoldRushEnabled": false, "reconnectTimeout": 20, "playerSandboxLevel": 2,
        "changeNickPrice": {"currency": "GOLD", "value": 4}, "PricesMultipliers": {"groups": [{"multiplier": 2}, {}]}}})"));
    EXPECT_FALSE(data.rules.IsGoldRushEnabled);
    EXPECT_EQ(data.rules.changeNickPrice->value, 4);

    // Text where a number belongs does not stop the load: respawnTime comes out as 10. The values
    // left out part ways: maxPlayers stays 12, while reconnectTimeout goes from 20 to 45 and the
    // nick price is gone.
    ASSERT_TRUE(Load(R"({"GameData": {"respawnTime": "soon"}})"));
    EXPECT_EQ(data.rules.maxPlayers, 12);
    EXPECT_EQ(data.rules.immortalityBotTime, 3);
    EXPECT_EQ(data.rules.respawnTime, 10);
    EXPECT_EQ(data.rules.priceMultipliers.size(), 2);
    EXPECT_EQ(data.refuellingTime, 30);
    EXPECT_TRUE(data.rules.IsGoldRushEnabled);
    EXPECT_EQ(data.rules.reconnectTimeout, 45);
    EXPECT_EQ(data.rules.playerSandboxLevel, 6);
    EXPECT_FALSE(data.rules.changeNickPrice);

    // An empty section is not the same as a missing one: the answer before had no HangarController
    // and kept the 30, this one has it without a time and sets 0.
    Load(R"({"HangarController": {}})");
    EXPECT_EQ(data.refuellingTime, 0);
}

TEST_F(OptionsReaderTest, OffersTheModesThatAreSwitchedOnOrElseDeathmatch) {
    // A switch may be true or 1. Names count in their exact case, so "team" is passed over like an
    // unknown mode. When nothing is left, or the value is a list, Deathmatch alone is offered.
    const std::pair<const char*, std::vector<GameMode>> cases[] = {
        {R"({"Team": true, "Deathmatch": 1})", {GameMode::Team, GameMode::Deathmatch}},
        {R"({"Team": true, "Deathmatch": false})", {GameMode::Team}},
        {R"({"Unknown": true, "team": true})", {GameMode::Deathmatch}},
        {"[]", {GameMode::Deathmatch}}};
    for (const auto& [switches, modes] : cases) {
        Load(fmt::format(R"({{"GameData": {{"gameModes": {}}}}})", switches));
        EXPECT_EQ(data.rules.gameModes, modes) << switches;
    }
}

TEST_F(OptionsReaderTest, StopsAtTheFirstMandatorySectionThatIsMissing) {
    for (const auto& [section, content] : Answer()["options"].Members()) {
        // The daily tasks are there to betray a reader that goes on after a missing section:
        // questOptionsDict would no longer be null at the end.
        Json answer = Answer(R"({"DailyTasks": {"Reward": {}}})");
        answer.Edit("options").Remove(section);
        EXPECT_FALSE(reader.LoadServerOptions(AtOptions(answer))) << section;
        EXPECT_THAT(game.errors.back(), testing::HasSubstr("'" + section + "'"));
    }
    EXPECT_TRUE(data.questOptionsDict.IsNull());
}

TEST_F(OptionsReaderTest, FailsOnContentThatCannotBeMeant) {
    // Unlike the text in respawnTime above, these values have no fallback and must throw.
    for (const char* sections : {R"({"GameData": {"gameModes": {"Team": "maybe"}}})",
                                 R"({"GameData": {"rateGame": {"price": {"currency": "shells"}}}})",
                                 R"({"DailyBonus": [{"day": 1}, {"day": 1}]})",
                                 R"({"BonusesData": {"amountDividers": [{}, {"tankGroupDelta": 0}]}})"})
        EXPECT_THROW(Load(sections), std::exception) << sections;
}

TEST_F(OptionsReaderTest, LeavesSquadsOffIfTheirSettingsLackAKey) {
    // The written isEnabled counts for nothing while other keys of the section are missing.
    Load(R"({"Platoons": {"isEnabled": true, "isOnlyFriends": true}})");
    EXPECT_FALSE(data.SquadSettings.isEnabled);
}

TEST_F(OptionsReaderTest, DividesKillBonusesByTheDifferenceOfGroups) {
    // Each divider has its own number, so that two mixed-up fields show in the comparison.
    Load(R"({"BonusesData": {"amountDividers": [{"tankGroupDelta": -1, "expInstantPlayer": 2, "expDropPlayer": 3,
             "expInstantBot": 4, "expDropBot": 5, "silverPlayer": 6, "silverBot": 7}]}})");
    const auto& amounts = data.bonuses.BonusAmountsData.value();
    const auto divider = [&](BonusType type, bool forBot, bool instant) {
        return amounts.GetDividerValue(-1, type, forBot, instant);
    };
    using enum BonusType;
    // Experience is split by player or bot and by instant or drop, giving 2 to 5. Silver is split
    // by player or bot only, giving 6 and 7. Gold has no field in the entry and gets 1, which
    // leaves the amount as it is.
    EXPECT_THAT(
        (std::array{divider(Gold, true, true), divider(Experience, false, true), divider(Experience, false, false),
                    divider(Experience, true, true), divider(Experience, true, false), divider(Silver, false, true),
                    divider(Silver, true, false)}),
        ElementsAre(1, 2, 3, 4, 5, 6, 7));
    // A difference without an entry also divides by 1, and leaves a line in the log.
    EXPECT_EQ(amounts.GetDividerValue(2, Silver, false, false), 1);
    EXPECT_EQ(game.Logged("tankGroupDelta = 2 not found"), 1);
}

TEST_F(OptionsReaderTest, TheBotsFallbacksDifferBetweenTheTwoReadings) {
    // The start-up must be over first, or its own options could overwrite the bots' rules between
    // these steps.
    game.Until("options");
    game.Await(reader.ProcessBotSettingsSection(AtOptions(Answer()), {}));
    EXPECT_EQ(data.bots, BotRules(false, 300, 0, 0, 5, 5, 70));
    Load();
    // The same empty section gives 5, 5, 70 at the end when read alone and zeros when read with
    // the whole answer. Without the section, the last reading switches the bots on.
    EXPECT_EQ(data.bots, BotRules(false, 300, 0, 0, 0, 0, 0));
    game.Await(reader.ProcessBotSettingsSection(JsonPrefs("{}"), {}));
    EXPECT_EQ(data.bots, BotRules(true, 300, 3, 3, 5, 5, 70));
}

TEST_F(OptionsReaderTest, TheCacheHoldsNoTokenAndServesForSevenDays) {
    EXPECT_FALSE(OptionsCache::TryLoadCachedServerData(reader));
    OptionsCache::SaveServerDataToCache(Answer(R"({"ClanSettings": {"maxMembers": 33}})").ToText());
    EXPECT_FALSE(game.preferences.GetString("ServerDataCache").contains("secret"));

    // Exactly seven days is still accepted; one second more is not.
    engine::SetNow(engine::Now() + std::chrono::days(7));
    EXPECT_TRUE(OptionsCache::TryLoadCachedServerData(reader));
    EXPECT_EQ(data.maxClanMembers, 33);
    engine::SetNow(engine::Now() + std::chrono::seconds(1));
    EXPECT_FALSE(OptionsCache::TryLoadCachedServerData(reader));

    game.preferences.SetString("ServerDataCacheTime", "yesterday");
    EXPECT_FALSE(OptionsCache::TryLoadCachedServerData(reader));
    // An unreadable time refuses the cache, but a missing one does not, even though the saved data
    // is past its seven days by now.
    game.preferences.DeleteKey("ServerDataCacheTime");
    EXPECT_TRUE(OptionsCache::TryLoadCachedServerData(reader));
    // Text that breaks off halfway gives false rather than an exception.
    game.preferences.SetString("ServerDataCache", R"({"options": {"Game)");
    EXPECT_FALSE(OptionsCache::TryLoadCachedServerData(reader));
}

TEST(OptionsReader, HandsOtherServicesTheirShare) {
    Game game;
    // Set before the load, because reading the special countries decides fromSpecialCountry. The
    // list says "RU" and the profile "ru", so case must not matter.
    game.Get<ProfileInfo>().SetCountryCode("ru");
    game.Get<OptionsReader>().LoadServerOptions(AtOptions(Answer(R"({"AdsServices": {"ApplovinMax": {}},
        "MatchmakerSettings": {"rules": [{}], "specialCountries": ["RU", "by"]}, "DailyBonus": [{"day": 1}, {"day": 2}],
        "PhotonSettings": {"protocol": "Tcp", "region": "us", "allowBackgroundConnection": true, "backgroundTimeout": 9}})")));

    auto& matchMaker = game.Get<Matchmaking::MatchMaker>();
    matchMaker.GetMatchmakingGroup(2);
    EXPECT_EQ(matchMaker.BotTypeChances().size(), 3);
    EXPECT_TRUE(matchMaker.IfCountryIsSpecial("by") && matchMaker.IfCountryIsSpecial("ru"));
    EXPECT_FALSE(game.Get<GameData>().adsFree);
    EXPECT_TRUE(game.Get<ProfileInfo>().fromSpecialCountry);
    EXPECT_EQ(game.Get<ProfileInfo>().dailyBonusDaysCount, 2);
    const realtime::AppSettings& settings = game.Get<realtime::Client>().settings;
    EXPECT_EQ(settings.protocol, realtime::ConnectionProtocol::Tcp);
    EXPECT_EQ(settings.fixedRegion, "us");
    EXPECT_EQ(settings.keepAliveInBackground, 9);
}
