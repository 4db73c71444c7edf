/*
 * Plays battles against a server inside the test by posting the records that a client would send,
 * and checks what is paid, charged or refused. Start opens a battle and keeps its id, Send posts
 * numbered records to it, and an end record settles it. In between, Wait moves the server's clock,
 * on which the pay depends, while Give and Visit change the stored state directly. A second
 * fixture adds rooms, where a player's time counts only while he is there. The fuzz test at the
 * end passes records straight to the classes behind the requests.
 */
#include "Customer.h"
#include "backend/battle/RecordTaker.h"
#include "backend/battle/Settlement.h"
#include "support/Fuzz.h"

using engine::Json;

namespace {

// Members without braces, which Send adds together with the eventId. LEAVE earns no prize, so a
// test that ends with it sees just the pay for its other records.
constexpr const char* LEAVE = R"("path":"/battle/end","place":99,"isProperBattleEnd":0)";
constexpr const char* FIFTH = R"("path":"/battle/end","place":5,"isProperBattleEnd":1,"isEnoughPlayers":true)";

struct Battle : Customer {
    Json Start(int map = 701, int unit = 1, int mode = 1) {
        const auto start = fmt::format(R"({{"mapId":{},"tank":{{"tankId":{}}},"mode":{}}})", map, unit, mode);
        const Json answer = caller.Post("/battle/start", {{"json", start}});
        // The next Start replaces the id, so a test that returns to an earlier battle must keep a
        // copy.
        battleId = answer["battleId"].ToText();
        return answer;
    }
    /// Each record is given by its members, and numbered on from `firstId`.
    Json Send(const std::vector<std::string>& records, int firstId = 0) {
        engine::WebForm form{{"battleId", battleId}};
        // Sending the same list again from the same firstId repeats its ids, and the server takes
        // those as repeats. New records for the same battle need a firstId beyond the ids already
        // used.
        for (const auto& members : records)
            form.AddField("events[]", fmt::format(R"({{{},"eventId":{}}})", members, firstId++));
        return caller.Post("/battle/events", form);
    }
    std::string battleId;
};

TEST_F(Battle, StartsOnlyOnAnOpenMapWithAnOwnUnitAndFuel) {
    const Json answer = Start();
    EXPECT_EQ(answer["profileChanges"]["Fuel"], 9.0);
    EXPECT_EQ(answer["bots"]["names"].Size(), 40u);
    EXPECT_TRUE(answer["options"].Has("BonusDispatcher") && !answer.Has("tank"));

    // Entry 1 is map 702 and entry 0 is map 701. A disabled map and one above the player's level
    // are refused with the same error, 1000.
    server.Visit([](backend::World& world) { world.options.Edit("Maps").Edit(1).Set("isEnabled", false); });
    EXPECT_EQ(Start(702)["error"], 1000);
    EXPECT_EQ(Start(701, 2)["error"], 12000);
    Give(R"({"Fuel":0.3})");
    EXPECT_EQ(Start()["error"], 3000);
    // Less than the full price of 1 can be enough: 0.3 is refused, but 0.6 starts the battle and
    // leaves 0, not -0.4.
    Give(R"({"Fuel":0.6})");
    EXPECT_EQ(Start()["profileChanges"]["Fuel"], 0.0);
    Give(R"({"Fuel":12})");  // from a VIP account that has run out
    // Only 10 of the 12 count, so 10 - 1 = 9 remain.
    EXPECT_EQ(Start()["profileChanges"]["Fuel"], 9.0);
    server.Visit([](backend::World& world) { world.options.Edit("Maps").Edit(0).Set("mapLevel", 2); });
    EXPECT_EQ(Start()["error"], 1000);
}

TEST_F(Battle, ADrawnMapCostsTheFuelOfTheRandomOne) {
    server.Visit([](backend::World& world) {
        Json& maps = world.options.Edit("Maps");
        // Map 701 now costs 2 and the last entry, the random map, costs 3.
        maps.Edit(0).Set("fuelRequired", 2);
        maps.Edit(maps.Size() - 1).Set("fuelRequired", 3);
    });
    // The fuel that the client names is charged only if it is one of the two prices: 3 leaves 10 -
    // 3 = 7. With 0, which is neither, the map's own 2 are charged.
    for (const auto& [shown, paid] : {std::pair(2, 2), {3, 3}, {0, 2}}) {
        Give(R"({"Fuel":10})");
        const auto start = fmt::format(R"({{"mapId":701,"tank":{{"tankId":1}},"fuel":{}}})", shown);
        const Json answer = caller.Post("/battle/start", {{"json", start}});
        EXPECT_EQ(answer["profileChanges"]["Fuel"], double(10 - paid)) << shown;
    }
}

TEST_F(Battle, PaysForEachRecordOnceAndRepeatsOnlyItsResult) {
    Start();
    // Slightly less than 300 seconds still earns the full prize.
    Wait(295);
    const std::vector<std::string> records = {KILL, R"("path":"/battle/assistKill","experience":30)",
                                              Item("Silver", 80), Item("Gold", 1), FIFTH};
    // The kill and the assist arrive here first and again in the whole list with the same ids, 0
    // and 1, so they must not be paid twice.
    Send({records[0], records[1]});
    const Json answer = Send(records);
    const Json& stats = answer["stats"];
    // 25 + 0.4 * 30 + 80 for the place, in fives, and doubled on the day's first battle
    EXPECT_EQ(std::tuple(stats["experienceBase"], stats["experienceVIP"], stats["silverVIP"], stats["frags"]),
              std::tuple(230, 345, 120 + 600, 1));
    EXPECT_EQ(answer["result"]["award"]["value"], 1200);

    // The battle is settled by now. The repeat brings the same stats, and the silver stays at 5000
    // + 80 + 1200 = 6280.
    const Json again = Send(records);
    EXPECT_EQ(std::pair(again["stats"], again["profileChanges"]["Silver"]), std::pair(stats, Json(6280)));
    const Json profile = Profile();
    EXPECT_EQ(std::tuple(profile["Experience"], profile["Gold"], profile["Rozar"]["1"]["battlesCount"]),
              std::tuple(230, 1, 1));
    // Id 9 is new, and a settled battle takes no new record.
    EXPECT_EQ(Send({KILL}, 9)["error"], 6004);

    // Without a device id the login makes another player, who may not report to this battle.
    caller.device = "";
    caller.LogIn();
    EXPECT_EQ(Send(records)["error"], 6001);
}

TEST_F(Battle, TheDamageDealtIsThatOfTheWeaponAndOfAllItemsTogether) {
    Start();
    const auto withStats = [](const char* record, int damage, int byDrone) {
        return fmt::format(
            R"({},"stats":{{"givenDamage":{},"givenDamageTurretDrone":{},"givenDamageGrenade":5,"takenDamage":9}})",
            record, damage, byDrone);
    };
    // The stats in a record are totals so far, not additions: the second one gives 70 + 930 + 5 =
    // 1005, whereas adding both would give 1160. In the same way takenDamage stays 9.
    const Json answer = Send({withStats(KILL, 50, 100), withStats(FIFTH, 70, 930)});
    EXPECT_EQ(std::tuple(answer["stats"]["givenDamage"], answer["stats"]["takenDamage"]), std::tuple(1005, 9));
}

TEST_F(Battle, ThePrizeNeedsTheFullTimeAndADeedAndGrowsByHalfForAVip) {
    struct Case {
        int mode, seconds;
        std::string end;
        int award, experience, silver = 0;
    };
    // The shot is the deed. Without it the prize and the silver fall to a fifth: 1200 to 240, 2000
    // to 400 and 500 to 100. A draw at 50 to 50 pays like a defeat.
    const std::string shot = R"(,"stats":{"shoots":1})", fifth = FIFTH + shot,
                      lost = std::string(FIFTH) + R"(,"enemyTeamScore":50.0,"myTeamScore":50.0)",
                      won = std::string(FIFTH) + R"(,"enemyTeamScore":50.0,"myTeamScore":51.0)";
    // Otherwise the first battle of a day would bring double experience, and the expected numbers
    // would depend on the order of the cases.
    EndDoubleExperience();
    Give(R"({"VipExpiration":2140000000})");
    for (const Case& each : {Case{1, 200, fifth, 0, 0},
                             {1, 300, LEAVE + shot, 0, 0},
                             {1, 300, fifth, 1200, 120},
                             {1, -DAY, fifth, 1200, 120},  // the server's clock is set back
                             {2, 300, lost + shot, 0, 70, 500},
                             {2, 300, won + shot, 2000, 165},
                             {1, 300, FIFTH, 240, 25},  // from here on he has only stood about
                             {2, 300, lost, 0, 10, 100},
                             {2, 300, won, 400, 30}}) {
        // The profile grows from case to case, so each one is measured by its difference.
        const Json before = Profile();
        Start(701, 1, each.mode);
        Wait(each.seconds);
        const Json answer = Send({each.end}), after = Profile();
        EXPECT_EQ(answer["result"]["award"]["value"], each.award) << each.end;
        EXPECT_EQ(answer["stats"]["silverBase"], each.silver) << each.end;
        EXPECT_EQ(after["Experience"], before["Experience"].AsInteger() + each.experience) << each.end;
        // The VIP's half is added to prize and silver alike: 1200 becomes 1800, and 500 becomes
        // 750.
        EXPECT_EQ(after["Silver"], before["Silver"].AsInteger() + (each.award + each.silver) * 3 / 2) << each.end;
    }
}

TEST_F(Battle, PaysAsAVipWhoWasOneAtItsStart) {
    const std::int64_t inAMinute = server.UnixTime() + 60;
    Give(Json::Object({{"VipExpiration", inAMinute}}).ToText());
    Start();
    // The VIP time ends after 60 of these 300 seconds, yet the 80 silver still count as 120, which
    // makes 5120.
    Wait(300);
    const Json stats = Send({Item("Silver", 80), LEAVE})["stats"];
    EXPECT_EQ(std::pair(stats["isBattleAsVip"], Profile()["Silver"]), std::pair(Json(true), Json(5120)));
}

TEST_F(Battle, DropsWhatNoHonestPlayerCanReport) {
    Start();
    Wait(20);
    // These records must bring nothing, but they must not spoil the rest of the batch either: the
    // kills behind them are still counted. The one with a bare "path": is not even valid JSON.
    std::vector<std::string> records = {R"("path":"/battle/kill","experience":5000)",
                                        R"("path":"/battle/kill","experience":-5)",
                                        R"("path":"/battle/cheat")",
                                        R"("path":)",
                                        Item("Gold", 2),
                                        Item("GoldRush", 91),
                                        Item("GoldRush", 90),
                                        Item("Silver", 9000)};
    records.insert(records.end(), 100, KILL);
    records.emplace_back(LEAVE);
    const Json stats = Send(records)["stats"];
    EXPECT_EQ(std::pair(stats["gold"], stats["silverBase"]), std::pair(Json(0), Json(0)));
    // The number of kills is limited by the time spent: after 20 seconds 12 to 22 of the 100 may
    // count.
    EXPECT_NEAR(stats["frags"].AsDouble(), 17, 5);
}

TEST_F(Battle, PaysNoMoreForADayThanForItsOwnTimeAndWhatWasPaidToProlongIt) {
    Give(R"({"Gold":4,"Fuel":10})");
    const auto takenIn = [&](int seconds, std::vector<std::string> records) {
        Start();
        Wait(seconds);
        // Far more gold than the time allows, so the result shows the limit itself.
        records.insert(records.end(), 200, Item("Gold", 1));
        records.emplace_back(LEAVE);
        return Send(records)["stats"]["gold"].AsInteger();
    };
    EXPECT_EQ(takenIn(0, {}), 0);
    const std::int64_t usual = takenIn(300, {});
    EXPECT_GT(usual, 15);
    // A whole day counts no more than the usual 300 seconds.
    EXPECT_EQ(takenIn(DAY, {}), usual);
    // Sets the gold back to 4, the price of one prolongation; otherwise the gold just won could
    // pay for more of them.
    Give(R"({"Gold":4})");
    const std::string prolong = R"("path":"/battle/buyProlongation")";
    EXPECT_NEAR(double(takenIn(DAY, {prolong, prolong, prolong})), double(usual) * 1.6, 2) << "he could pay for one";
}

TEST_F(Battle, AllPotsOfARoomTogetherHoldHalfOfWhatItsPlayersHavePaid) {
    // Has its own device id and token, and therefore its own account on the same server.
    BareClient other{*this, server.ClientSettings()};
    const std::int64_t otherId = other.LogIn()["playerId"].AsInteger();
    server.Visit([&](backend::World& world) {
        for (const std::int64_t id : {playerId, otherId}) world.roomStays.Enter(id, "arena", server.UnixTime());
    });
    Give(R"({"Gold":12})");
    const std::string prolong = R"("path":"/battle/buyProlongation")";  // for 4, then for 8
    const auto goldOf = [&](std::int64_t id) { return server.ProfileOf(id)["Gold"].AsInteger(); };
    std::string othersBattle;
    /// Turns from the one player to the other.
    const auto change = [&] {
        // Device, token and battle must change hands together, since a battle accepts records only
        // from its own player.
        std::swap(other.device, caller.device);
        std::swap(other.token, caller.token);
        std::swap(othersBattle, battleId);
    };
    Start();
    change();
    Start();
    Wait(60);
    // He claims 6 and 90 and ends his battle, but nobody's payment is known yet, so the claims
    // have to wait.
    Send({Item("GoldRush", 6), Item("GoldRush", 90), LEAVE});
    change();
    EXPECT_EQ(goldOf(otherId), 0) << "the payer has not reported yet";
    // 4 gold paid make a pot of 2, which is less than the 6 he claims.
    Send({prolong});
    EXPECT_EQ(goldOf(otherId), 0);
    // Numbered from 1, because id 0 would pass for a repeat of the first prolongation. Now 4 + 8 =
    // 12 are paid and the pot is 6. The other player's earlier claim takes all of it, so the
    // payer's own claim of 1 brings nothing.
    Send({prolong, Item("GoldRush", 1), LEAVE}, 1);
    EXPECT_EQ(std::pair(goldOf(otherId), goldOf(playerId)), std::pair(std::int64_t(6), std::int64_t(0)));
}

TEST_F(Battle, GoldThatIsSpentInItCannotBeSpentInAShopBeforeItsEnd) {
    Give(R"({"Gold":14,"Experience":50000})");
    Start();
    // There is no end record, so the battle is still open when the shop is tried.
    Send({R"("path":"/battle/buyProlongation")"});
    server.Visit([&](backend::World& world) {
        const backend::Account account = world.accounts.FindById(playerId).value();
        backend::Call call(world, account);
        const Json price = Json::Parse(R"({"currency":"Gold","value":11})");
        // Of the 14 gold, 4 are already spent in the battle; the remaining 10 do not cover 11.
        EXPECT_THROW(call.purse.Charge(price), backend::Refusal);
    });
}

TEST_F(Battle, PurchasesAreChargedOnceAndMayBePaidWithGoldFromTheBattle) {
    const std::vector<std::string> records = {Item("Gold", 1), R"("path":"/battle/buyHastenRespawn")",
                                              R"("path":"/battle/buyBonus")", R"("path":"/battle/buyProlongation")",
                                              LEAVE};
    // The gold found in battle is added first: 9 + 1 - 5 = 5 for the beginner, 6 + 1 - 6 = 1 with
    // more experience, and 9 + 1 - 5 = 5 again for a VIP.
    const std::pair<const char*, int> cases[] = {{R"({"Gold":9,"Experience":0})", 5},
                                                 {R"({"Gold":6,"Experience":50000})", 1},
                                                 {R"({"Gold":9,"VipExpiration":2100000000})", 5}};
    for (const auto& [profile, goldLeft] : cases) {
        Give(profile);
        Start();
        // At 0 seconds the Gold record would bring nothing.
        Wait(20);
        // The purchases arrive three times with the same ids, twice together with the end, and
        // must be charged once.
        Send({records.begin(), records.end() - 1});
        Send(records);
        Send(records);
        EXPECT_EQ(Profile()["Gold"], goldLeft) << profile;
    }
}

TEST_F(Battle, OneThatIsLeftOpenIsChargedAtTheServersPricesWithTheNextSave) {
    Give(R"({"Gold":20,"Experience":50000,"Consumables":{"1":{"id":1,"count":7}}})");
    std::vector<std::string> records(9, R"("path":"/battle/useConsumable","consumableId":1)");
    // The price of 0 named in the record is ignored.
    records.insert(records.end(), 2, R"("path":"/battle/buyBonus","price":{"currency":"Gold","value":"0"})");
    records.insert(records.end(), 2, R"("path":"/battle/buyProlongation")");
    records.emplace_back(R"("path":"/battle/buyHastenRespawn")");
    // In the first round 5 of the 9 medkits reported are taken, 7 - 5 = 2, and 20 - 16 = 4 gold
    // remain, 12 of the 16 for the two prolongations. The second round can take no more than is
    // left, so both end at 0 and not below.
    for (const auto [gold, medkits] : {std::pair{4, 2}, {0, 0}}) {
        Start();
        Send(records);
        // The save settles the battle although no end was reported, so the new record below comes
        // too late.
        caller.Save("{}", 1, 0);
        EXPECT_EQ(std::pair(Profile()["Gold"], Profile()["Consumables"]["1"]["count"]),
                  std::pair(Json(gold), Json(medkits)));
        EXPECT_EQ(Send({LEAVE}, 50)["error"], 6004);
    }
}

/// On a server that others play on, too.
struct BattleAmongFriends : Battle {
    // Sets up what the tests below share: the world counts as one for friends, and no battle
    // brings double experience.
    BattleAmongFriends() {
        server.Visit([](backend::World& world) { world.isForFriends = true; });
        EndDoubleExperience();
    }
    // Uses the server's clock, so a Wait between Enter and Leave gives the length of the stay.
    void Enter(std::int64_t id = 1, const std::string& room = "arena") {
        server.Visit([&](backend::World& world) { world.roomStays.Enter(id, room, server.UnixTime()); });
    }
    void Leave(const std::string& room = "arena") {
        server.Visit([&](backend::World& world) { world.roomStays.Leave(playerId, room, server.UnixTime()); });
    }
    static std::string Kill(int experience) {
        return fmt::format(R"("path":"/battle/kill","experience":{})", experience);
    }
};

TEST_F(BattleAmongFriends, ThatNobodyHasEnteredPaysNothing) {
    const std::string shot = FIFTH + std::string(R"(,"stats":{"shoots":1})");
    // Plays a battle of which the player spends only the first part in the room, and returns the
    // experience gained. He has left the room at the end, so each further fight needs a new Enter.
    const auto fight = [&](int secondsThere, int secondsAway) {
        const Json before = Profile()["Experience"];
        Start();
        Wait(secondsThere);
        Leave();
        Wait(secondsAway);
        std::vector<std::string> records(120, Kill(25));
        records.push_back(shot);
        Send(records);
        return Profile()["Experience"].AsInteger() - before.AsInteger();
    };
    EXPECT_EQ(fight(300, 0), 0);
    Enter();
    EXPECT_EQ(fight(0, 300), 0);
    Enter();
    // Half the time admits about 65 of the 120 kills, 65 * 25 = 1625, and the 80 for the place are
    // missing.
    EXPECT_NEAR(double(fight(150, 150)), 65 * 25, 25) << "for half the time, and without the prize";
    Enter();
    EXPECT_EQ(fight(300, 0), 120 * 25 + 80);
}

TEST_F(BattleAmongFriends, WhoseLineWasInterruptedCountsWhole) {
    Enter();
    Start();
    Wait(100);
    Leave();
    // The 40 seconds away lie between two stays in the same room, so 100 + 40 + 160 make the full
    // 300.
    Wait(40);
    Enter();
    Wait(160);
    EXPECT_EQ(Send({FIFTH})["result"]["isProperBattleEnd"], true);
}

TEST_F(BattleAmongFriends, GoesOnWhileItsPlayerStartsTheGameOnAnotherDevice) {
    Enter();
    Start();
    std::string first = battleId;
    Wait(150);
    // This save does not settle the battle, because the player is still in the arena.
    caller.Save("{}", 1, 0);
    // Short stays in four other rooms must not push out the one that is still open in the arena.
    for (const char* room : {"squad", "harbor", "park", "mill"}) {
        Enter(1, room);
        Leave(room);
    }
    server.Visit([&](backend::World& world) {
        // While a stay is open, his last time is the very time that is asked for.
        EXPECT_EQ(world.roomStays.LastTimeOf(playerId, server.UnixTime() + 100), server.UnixTime() + 100);
    });
    Enter(1, "beach");
    Start();
    // battleId is the arena's battle again, and first now holds the one on the beach.
    std::swap(battleId, first);
    Wait(150);
    EXPECT_EQ(Send({FIFTH})["result"]["isProperBattleEnd"], true);

    battleId = first;  // of the other device, which is switched off
    // Once he has left the beach, the same kind of save that spared the arena's battle settles
    // this one.
    Leave("beach");
    caller.Save("{}", 2, 1);
    EXPECT_EQ(Send({FIFTH})["error"], 6004);
}

TEST_F(BattleAmongFriends, EndsWithTheNextOneInItsRoomAndAfterAnHour) {
    for (const bool beginsAnew : {true, false}) {
        Enter();
        Start();
        const std::string first = battleId;
        // Either a new start in the same room or a save after an hour ends the battle, although
        // the player has never left.
        Wait(beginsAnew ? 100 : HOUR);
        if (beginsAnew) Start();
        else caller.Save("{}", 1, 0);
        battleId = first;
        EXPECT_EQ(Send({KILL})["error"], 6004) << beginsAnew;
    }
}

TEST_F(BattleAmongFriends, PaysForAKillWhatTheSoldiersInItsRoomAreWorth) {
    // A new client without a device id, needed only for the second account.
    const std::int64_t veteran = BareClient(*this, server.ClientSettings()).LogIn()["playerId"].AsInteger();
    // Finds the limit from both sides: the kill worth 5 more is dropped and the other one counts,
    // so there is one frag with exactly this experience.
    const auto expectMost = [&](int experience) {
        Give(R"({"Fuel":10})");
        Start();
        Wait(60);
        const Json stats = Send({Kill(experience + 5), Kill(experience), LEAVE})["stats"];
        EXPECT_EQ(std::pair(stats["frags"], stats["experienceBase"]), std::pair(Json(1), Json(experience)));
    };
    Enter();
    expectMost(35);  // for a bot of the beginners' group
    Enter(veteran);
    expectMost(65);
    server.Visit([&](backend::World& world) {
        backend::Account captain = world.accounts.FindById(veteran).value();
        captain.profile.Set("CurrentTank", 12);
        // captain is a local value, so the new tank reaches the world only through Store.
        world.accounts.Store(captain);
        world.platoons.Create(veteran);
        world.platoons.Join(world.platoons.Of(veteran)->id, playerId);
    });
    // With the captain's unit 12 and both players in one platoon, the limit rises from 65 to 460.
    expectMost(460);
}

TEST_F(BattleAmongFriends, GivesThePotToWhomTheMasterHasGrantedIt) {
    Give(R"({"Gold":12})");
    // Pays 4 for a prolongation and claims half of that, 2, so the size of the pot is no reason
    // for a refusal.
    const auto claim = [&] {
        Start();
        Wait(60);
        return Send({R"("path":"/battle/buyProlongation")", Item("GoldRush", 2), LEAVE})["stats"]["gold"];
    };
    Enter();
    EXPECT_EQ(claim(), 0);
    // One grant serves one claim: the next battle pays 2, and the one after it 0 again.
    server.Visit([&](backend::World& world) { world.roomStays.NotePot(playerId, "arena", 2); });
    EXPECT_EQ(claim(), 2);
    EXPECT_EQ(claim(), 0) << "he has won it once";
}

}  // namespace

FUZZ(BattleRecords, Record,
     R"({"path":"/battle/takeItem","item":"Gold","amount":1,"eventId":0,"place":1,"stats":{"hits":2}})") {
    // The folder, world and account are made once for all inputs, while the call and the battle
    // are new for each. The folder comes before the world, whose file lies in it, and so is
    // destroyed after it.
    static const TempFolder folder;
    static backend::World world(engine::Resources::FindFolder() / "server", folder.path / "server.sqlite");
    static const backend::Account player = world.accounts.Create("device");
    backend::Call call(world, {{"device", "device"}});
    backend::Battle battle{.tally = Json::Parse(R"({"unitId":1,"usedConsumables":{}})")};
    // Input that is not JSON becomes an empty value and still goes through both steps.
    const Json record = Json::TryParse(input).value_or(Json());
    backend::RecordTaker(call, battle).Take(record);
    // The same record serves as the end of the battle, so its place and stats are tried here as
    // well.
    backend::Settle(call, battle, record);
    EXPECT_LE(call.Player().profile["Gold"].AsInteger(), 90);
}
