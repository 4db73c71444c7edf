/*
 * Covers the way into a battle: a level is drawn, a room is picked, a team is assigned, and bots
 * get their names. Order matters in two places. GetMatchmakingGroup also sets the chances that
 * BotTypeChances reports, so they are read right after each draw, and SelectRoom gives no verdict
 * until the lobby's room list has arrived.
 */
#include "game/features/matchmaking/MatchMaker.h"

#include <gmock/gmock.h>

#include "engine/input/Input.h"
#include "game/features/matchmaking/RealtimeConnector.h"
#include "game/features/matchmaking/RoomInfoManager.h"
#include "game/features/matchmaking/RoomProperties.h"
#include "game/features/report/BotNames.h"
#include "game/state/config/GameData.h"
#include "game/state/config/rules/BotRules.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/state/project/MapId.h"
#include "support/Battle.h"

using namespace testing;
using namespace Matchmaking;
using Mode = Battle::Mode;
using Novaru::ProjectLayer::RoomInfoManager::RoomInfoManager;

namespace {

constexpr auto MAP = MapId::scnb_Marrowgate_1;

TEST(MatchMaker, TheLevelIsDrawnAroundTheOwnGroup) {
    Game game;
    auto& matchMaker = game.Get<MatchMaker>();
    EXPECT_EQ(matchMaker.GetMatchmakingGroup(1), MatchMaker::SANDBOX_MATCHMAKING_GROUP);
    EXPECT_EQ(matchMaker.GetMatchmakingGroup(3), 3);  // without rules

    // For group 2 the chances 80 and 20 share the draws between levels 2 and 3. The 500 under
    // beforeLastRoomChance must not bring up level 1, as the exact keys below require.
    matchMaker.SetMatchmakerRules(engine::Json::Parse(R"([{"battlesLimit": 0, "lastRoomChance": 100},
        {"battlesLimit": 5, "beforeLastRoomChance": 500, "normalRoomChance": 80, "nextRoomChance": 20,
         "fighterBotLastRoomChance": 7}])"));
    std::map<int, int> drawn;
    for (int draw = 0; draw < 1000; ++draw) {
        const int level = matchMaker.GetMatchmakingGroup(2);
        ++drawn[level];
        // The bot chance belongs to the level just drawn: 7 when the draw went up to level 3,
        // otherwise 0.
        EXPECT_EQ(matchMaker.BotTypeChances().at(Novaru::Core::Enums::BotBehaviours::Fighter), level == 3 ? 7 : 0);
    }
    // About 200 of 1000 draws should give level 3. The standard deviation is near 13, so the
    // bounds lie some six deviations away and chance will hardly break the test.
    EXPECT_THAT(drawn, ElementsAre(Key(2), Pair(3, AllOf(Gt(120), Lt(280)))));
}

TEST(MatchMaker, TheEmptiestFittingRoomIsChosenAndKeptWhileItFits) {
    Battle battle(Mode::Team, Battle::Start::InHangar);
    auto& matchMaker = battle.Get<MatchMaker>();
    matchMaker.SetMatchmakerRules(engine::Json::Array());
    battle.Get<GameData>().bots.isBotsEnabled = false;
    MatchMaker::Rooms rooms;
    const auto add = [&](const std::string& name, int players, const realtime::Table& differences = {}) {
        // Each room starts from the properties that a fitting room for this map and level would
        // have, so the differences passed in are the sole reason for a refusal.
        rooms.Set(name, {name, true, players, 10, matchMaker.GetDefaultRoomOptions(MAP, 2).customRoomProperties});
        realtime::Merge(rooms.at(name).customProperties, differences);
    };
    add("otherMap", 1, {{"mp", 702}});
    add("otherMode", 1, {{"gm", 1}});
    add("otherLevel", 1, {{"lv", 3}});
    // A value of the wrong type must rule the room out and not stop the search.
    add("damaged", 1, {{"cntr", "none"}});
    add("reserved", 1, {{"rp", 9}});
    add("foreign", 1, {{"cntr", RoomProperties::ToArray(std::vector<RoomCountryInfo>{{"zz", 1}, {"**", 5}})}});
    // The 4 does not lower the count of this room. Were it taken off the 6, "busy" would stand at
    // 2 and win over "quiet" with 3.
    add("busy", 6, {{"bcn", 4}});
    add("quiet", 3);
    // A count of -1 means that no answer is possible yet, as opposed to the 0 below, which means
    // that no room fits.
    EXPECT_EQ(matchMaker.SelectRoom(rooms, MAP, {}, 2).playersCount, -1);

    battle.Await(battle.Get<RealtimeConnector>().ConnectToPhotonAsync({}));
    battle.RunUntil([] { return RoomInfoManager::Instance->HasRoomList(); });
    EXPECT_THAT(matchMaker.SelectRoom(rooms, MAP, {}, 2), FieldsAre("quiet", 3));
    // The room named as the current one is kept although "quiet" is emptier; the next line shows
    // that this holds just as long as it fits.
    EXPECT_THAT(matchMaker.SelectRoom(rooms, MAP, "busy", 2), FieldsAre("busy", 6));
    EXPECT_THAT(matchMaker.SelectRoom(rooms, MAP, "reserved", 2), FieldsAre("quiet", 3));
    EXPECT_THAT(matchMaker.SelectRoom(rooms, MAP, {}, 4), FieldsAre(std::nullopt, 0));
}

TEST(MatchMaker, TeamsKeepToTheirCountriesAndAHeldPlaceToItsPlayer) {
    Battle battle(Mode::Team);
    auto& matchMaker = battle.Get<MatchMaker>();
    matchMaker.SetSpecialCountries({"yy", "zz"});
    // The default profile id 0 matches no held place, so the first three answers rest on the
    // country alone.
    const auto teamFor = [&](const char* country, int profileId = 0) {
        TankData player;
        player.playerId = 5;
        player.profileId = profileId;
        player.country = country;
        return matchMaker.GetTeamForNewPlayer(player, {});
    };
    EXPECT_EQ(teamFor("zz"), 1);
    EXPECT_EQ(teamFor("yy"), -1);
    EXPECT_EQ(teamFor("aa"), 0);
    // The place of profile 77 is held in team 1. The same country that got team 0 above must now
    // get team 1.
    const std::vector<Disconnect::PlayerDisconnectInfo> held{{77, 1e9, 1}};
    battle.Client().CurrentRoom()->SetCustomProperties({{"bs", RoomProperties::ToArray(held)}});
    EXPECT_EQ(teamFor("aa", 77), 1);
    // With true, the held place counts as a member of team 1 although its player is away.
    EXPECT_THAT(matchMaker.CountTeamMembers(true), ElementsAre(1, 1));
}

TEST(RoomInfoManager, TheMapPageFollowsTheLobbyUntilItIsLeftIdle) {
    Battle battle(Mode::Deathmatch, Battle::Start::InHangar);
    battle.preferences.SetInt("DidFirstBattlePlayed", 1);
    Guest& host = battle.AddHost("Ann");
    realtime::RoomOptions ofSquad;
    Guest& captain = battle.AddGuest();
    ofSquad.customRoomProperties = {{"spid", int(captain.playerId)}};
    // The property has to be published to the lobby, or the manager could not tell the squad's
    // room from a battle and would list two rooms.
    ofSquad.customRoomPropertiesForLobby = {"spid"};
    captain.Create("squad", ofSquad);

    battle.Take("--click btnToBattle --wait 1");
    const RoomInfoManager& manager = *RoomInfoManager::Instance;
    EXPECT_EQ(manager.AllRooms().size(), 1);
    EXPECT_THAT(manager.SelectedRoom(MAP), Pointee(Field(&realtime::RoomInfo::name, "Ann")));
    EXPECT_THAT(battle.Read(), Contains(StartsWith("text: Players:")).Times(1));
    host.Leave();
    battle.Run(1);
    EXPECT_EQ(manager.SelectedRoom(MAP), nullptr);
    EXPECT_THAT(battle.Read(), Not(Contains(StartsWith("text: Players:"))));
    battle.Run(30);
    // The mouse starts the idle time anew. Without it the page would have been idle for over 60
    // seconds at the next check; with it, the page survives 35 seconds and is gone after 41.
    engine::Input::Current().ReportMouse({5, 5});
    battle.Run(35);
    EXPECT_THAT(battle.Read(), Contains("page: MapSelection"));
    battle.Run(6);
    EXPECT_THAT(battle.Read(), Contains("page: MainMenu"));
    EXPECT_FALSE(battle.Client().IsConnected());
}

TEST(BotNames, TheyComeRoundSkippingThoseInUse) {
    Battle battle;
    const std::string mine = battle.Me().PlayerName();
    BotNames names({{mine, "de"}, {"B", "fr"}});
    // With true, names in use are passed over, so the own player's name is skipped. With false the
    // list simply goes on and comes round to it.
    EXPECT_EQ(names.GetName(true).Name, "B");
    EXPECT_EQ(names.GetName(false).Name, mine);
    // When each listed name is in use, a numbered name is made up, so the search ends.
    EXPECT_EQ(BotNames({{mine, "de"}, {mine, "fr"}}).GetName(true).Name, "Player 1");

    BotNames read(JsonPrefs(
        R"({"bots": {"names": [{"name": "A", "countryCode": "RU"}, 5, {"name": "C", "countryCode": "de"}]}})"));
    EXPECT_EQ(read.GetName(false), (BotName{"A", "ru"}));
    // The second call comes round to "A" and not to "C": what follows the malformed entry 5 is not
    // taken into the list.
    EXPECT_EQ(read.GetName(false).Name, "A");
}

}  // namespace
