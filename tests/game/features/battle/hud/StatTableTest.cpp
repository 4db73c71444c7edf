/*
 * Plays through the score table in battles: how rows are ranked and filled, what its buttons sell,
 * and how it comes in after a death and stays at the end. Some tests hand made-up rows to
 * StatTable::Show; others kill the player or end the battle and let the game open the table
 * itself. Gold is kept by the client during the battle and replaced by the server's balance with
 * the results, so purchases are checked on both sides. Many tests concern input that began before
 * the table was there, which makes the order of key presses, deaths and waits essential.
 */
#include "game/features/battle/hud/StatTable.h"

#include <gmock/gmock.h>

#include "engine/graphics/Screen.h"
#include "engine/input/Input.h"
#include "game/features/battle/camera/BattleCamera.h"
#include "game/features/battle/core/BattleClock.h"
#include "game/features/battle/core/BattleRespawn.h"
#include "game/features/battle/core/BattleWallet.h"
#include "game/features/battle/core/Counter.h"
#include "game/features/battle/hud/BattleSettings.h"
#include "game/features/battle/hud/TopPanelValues.h"
#include "game/features/battle/hud/table/StatTableRow.h"
#include "game/features/battle/pickups/BonusDispatcher.h"
#include "game/features/report/BattleServer.h"
#include "game/features/report/BattleStanding.h"
#include "game/features/report/PlayerStat.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/ui/messagebox/MessageBox.h"
#include "support/FakeNetwork.h"
#include "support/Fight.h"
#include "support/Hud.h"

using namespace testing;
using engine::SceneObject;
using Mode = Battle::Mode;
using TableState = StatTable::TableState;

namespace {

/// From the top: "rank name score", or "-" for a free slot.
std::vector<std::string> Listed(std::string_view body = "tableBody") {
    // Sorting by height, greatest first, gives the order seen on screen whatever the order of the
    // children. A multimap also keeps two rows that lie at the same height, so an overlap shows up
    // as an extra entry.
    std::multimap<float, std::string, std::greater<>> lines;
    for (const SceneObject* row : Hud::Object(body).Children()) {
        const auto text = [&](const char* label) { return row->Below<ui::TextMesh>(label).Text(); };
        if (!row->IsActive()) continue;
        lines.emplace(row->Position().y, row->Get<StatTableRow>()
                                             ? text("lblRank") + " " + text("lblPlayerName") + " " + text("lblScore")
                                             : "-");
    }
    const auto texts = std::views::values(lines);
    return {texts.begin(), texts.end()};
}

// Throws when there is no such row, so a test stops there instead of going on with a wrong one.
SceneObject& RowOf(int playerId) {
    for (const StatTableRow* row : Hud::Object("board").GetAllBelow<StatTableRow>())
        if (row->Id() == playerId) return row->Owner();
    throw std::runtime_error("no such row");
}

void Add(StatTable::Rows& rows, const PlayerStat& row) { rows.Set(row.playerId, std::make_shared<PlayerStat>(row)); }

bool TakesClicks(std::string_view button) { return Hud::Object(button).Get<ui::TouchItem>()->IsEnabled(); }

// Spends the difference: to get to 0 from 30 it spends 30. A failed ASSERT leaves just this
// helper, and the calling test runs on. It changes the client's balance, not the server's.
void SetGold(Fight& fight, int gold) {
    ASSERT_TRUE(BattleWallet::Instance->SpendGold(fight.Get<ProfileInfo>().Gold() - gold));
}

// The key is down for 0.1 s of game time. The release is reported but no frame follows, so the
// game sees it at the caller's next Run(), and two presses need one in between.
void Press(Fight& fight, engine::Key key) {
    engine::Input::Current().ReportKey(key, true);
    fight.Run(.1);
    engine::Input::Current().ReportKey(key, false);
}

TEST(StatTable, RanksADeathmatchByScoreThenKillsThenDeaths) {
    Fight fight;
    StatTable::Rows rows;
    // A score of -5 is ranked below the zeros, but shown as 0.
    Add(rows, {.playerId = 51, .playerName = "Minus", .score = -5});
    Add(rows, {.playerId = fight.Me().PlayerId(), .playerName = "Me"});
    Add(rows, {.playerId = 52, .playerName = "Twin"});
    // Three rows tie at 9. Two kills put "Kills" first in spite of its seven deaths; the other two
    // have one kill each, so one death goes before two.
    Add(rows, {.playerId = 53, .playerName = "Dies", .deaths = 2, .kills = 1, .score = 9});
    Add(rows, {.playerId = 54, .playerName = "Lives", .deaths = 1, .kills = 1, .score = 9});
    Add(rows, {.playerId = 55, .playerName = "Kills", .deaths = 7, .kills = 2, .score = 9});
    StatTable::Show(rows, TableState::Quit);
    EXPECT_THAT(Listed(), ElementsAre("1 Kills 9", "2 Lives 9", "3 Dies 9", "4 Me 0", "5 Twin 0", "6 Minus 0"));

    rows.erase(54);
    StatTable::Show(rows, TableState::BattleEnd);
    // The table is filled a second time with one row fewer, and the row of the earlier call must
    // be gone.
    EXPECT_THAT(Listed(), SizeIs(5));
    fight.Until("score");
}

TEST(StatTable, ARespawnAfterTheBattlesEndLeavesTheWayOut) {
    Fight fight(Mode::Team);
    StatTable::Show(*BattleController::GameStat(), TableState::BattleEnd);
    // The respawn event comes after the final table is up. It must not close it, or btnEnd could
    // not be clicked.
    Dispatcher::Send(EventId::MyTankRespawned);
    fight.Take("--click btnEnd");
}

TEST(StatTable, ATeamsListKeepsItsLastSlotForTheOwnRowAndFillsUpWithPlaceholders) {
    Fight fight(Mode::Team);
    const int ownTeam = fight.Me().TeamId();
    StatTable::Rows rows;
    Add(rows, {.playerId = fight.Me().PlayerId(), .teamId = ownTeam, .playerName = "Me"});
    // With the player's own 0 points this makes seven rows for five slots. The best four take the
    // first slots and the own row the last with its true rank, 7, so the mates ranked 5 and 6 are
    // left out.
    for (int mate = 1; mate <= 6; ++mate)
        Add(rows, {.playerId = 50 + mate, .teamId = ownTeam, .playerName = "Mate", .score = mate});
    Add(rows, {.playerId = 60, .teamId = 1 - ownTeam, .playerName = "Foe", .score = 3});
    StatTable::Show(rows, TableState::Quit);
    EXPECT_THAT(Listed(), ElementsAre("1 Mate 6", "2 Mate 5", "3 Mate 4", "4 Mate 3", "7 Me 0"));
    EXPECT_THAT(Listed("tableBody2"), ElementsAre("1 Foe 3", "-", "-", "-", "-"));
}

TEST(StatTable, RowsGoByIdAndShowTextsOfPeersAsTheyAre) {
    Fight fight;
    // Both guests have the same name, so a look-up by name would mix up their rows. The name is
    // also written like a colour code, to show that it is displayed as plain text.
    Guest& dead = fight.AddPlayer("^CFF0000FFx");
    Guest& killer = fight.AddPlayer("^CFF0000FFx");
    fight.Die(dead, killer.ActorNumber());
    fight.KillMe(killer);

    const auto nameOf = [](Guest& guest) { return &RowOf(guest.ActorNumber()).Below<ui::TextMesh>("lblPlayerName"); };
    // A dead player's name is drawn at half brightness, a living one's in full.
    EXPECT_EQ(nameOf(dead)->Color().r, .5f);
    EXPECT_EQ(nameOf(killer)->Color().r, 1);
    EXPECT_EQ(nameOf(killer)->Text(), "^CFF0000FFx");
    EXPECT_FALSE(nameOf(killer)->HasColors());
    EXPECT_TRUE(RowOf(killer.ActorNumber()).Below("sprKiller")->IsActive());
    EXPECT_FALSE(RowOf(dead.ActorNumber()).Below("sprKiller")->IsActive());
    EXPECT_FALSE(RowOf(killer.ActorNumber()).Below("btnAddToFriends")->IsActive());

    SceneObject& row =
        fight.Show("row: Battle/Table/Row lblClanName=none lblPlayerNameMaxWidth=900 lblPlayerName.colors=true");
    // The clan has no label of its own here and goes into the name label, which does read colour
    // codes. So each ^ in the players' texts is doubled: "N^" becomes "N^^" and "A^C" becomes
    // "A^^C", while the single ^ before CFFFF16FF is the table's own code.
    row.Get<StatTableRow>()->Show({.playerName = "N^", .clanName = "A^C"}, 1);
    EXPECT_EQ(row.Below<ui::TextMesh>("lblPlayerName").Text(), "N^^^CFFFF16FF[A^^C]");
}

TEST(StatTable, FlagsFollowTheCountryAndThePlayersChoice) {
    Fight fight;
    const auto flagOf = [&](const std::string& country, AvatarOption option) {
        // The option is set before Show(), which rebuilds the row, so each call sees its own
        // choice.
        fight.Get<ProfileInfo>().avatarOption = option;
        StatTable::Rows rows;
        Add(rows, {.playerId = 51, .countryCode = country});
        StatTable::Show(rows, TableState::Quit);
        const auto& flag = RowOf(51).Below<ui::Sprite>("sprFlag");
        return flag.Owner().IsActive() ? flag.ImageName() : "hidden";
    };
    EXPECT_THAT(flagOf("DE", AvatarOption::showOnlyFlags), EndsWith("de"));
    // The code becomes part of an image name. Whatever is no known country, even one written like
    // a path, must end at the xx flag and not pick another picture.
    for (const char* country : {"unknown", "QQ", "../Common/white"})
        EXPECT_THAT(flagOf(country, AvatarOption::showEverything), EndsWith("xx")) << country;
    EXPECT_EQ(flagOf("", AvatarOption::showEverything), "hidden");
    EXPECT_EQ(flagOf("DE", AvatarOption::showNothing), "hidden");
    EXPECT_EQ(flagOf("DE", AvatarOption::showOnlyAvatars), "hidden");
}

TEST(StatTable, TheServerChargesWhatTheHudHasTaken) {
    Fight fight;
    Guest& ann = fight.AddPlayer("Ann");
    const ProfileInfo& profile = fight.Get<ProfileInfo>();
    const int before = profile.Gold();

    fight.KillMe(ann);
    fight.Take("--click btnBuyBonusAttack");
    // The price doubles with each bonus bought: 1 for the attack, 2 for the reload, then 4. The
    // button of a bonus already bought is off until the next death.
    EXPECT_EQ(Hud::Text("btnBuyBonusReload/number"), "2");
    EXPECT_FALSE(TakesClicks("btnBuyBonusAttack"));
    fight.Take("--click btnBuyBonusReload --click btnHasten --wait 0.5");
    EXPECT_FALSE(fight.Me().IsDead());
    EXPECT_THAT(Fight::EffectCells(), SizeIs(2));
    EXPECT_EQ(Hud::Text("btnBuyBonusAttack/number"), "4");

    for (int count = 0; count < 2; ++count) TopPanelValues::Instance->OnProlongGameClick();
    // In order: attack 1, reload 2, the quick return 1, then 4 and 8 for the two clicks that
    // prolong the battle, 16 in all.
    const int left = before - (1 + 2 + 1 + 4 + 8);
    EXPECT_EQ(profile.Gold(), left);
    EXPECT_EQ(BattleWallet::Instance->CurrentClientGold(), left);

    SetGold(fight, 0);  // so that only the server's balance can be right
    BattleController::EndBattle(EndBattleCause::Timeouted);
    fight.Take("--until score --click btnEnd --until results");
    EXPECT_EQ(profile.Gold(), left);
}

TEST(StatTable, ABonusForALifeThatDoesNotComeAnyMoreIsNotCharged) {
    Fight fight;
    const int gold = fight.Get<ProfileInfo>().Gold();
    // A minute's wait makes sure that the battle ends before he returns, so the bonus is never put
    // to use.
    fight.Rules().respawnTime = 60;
    fight.KillMe(fight.AddPlayer("Ann"));
    fight.Take("--click btnBuyBonusAttack");
    // The HUD takes the gold at once; it is back when the results have come.
    EXPECT_EQ(fight.Get<ProfileInfo>().Gold(), gold - 1);
    BattleController::EndBattle(EndBattleCause::Timeouted);
    fight.Take("--until score --click btnEnd --until results");
    EXPECT_EQ(fight.Get<ProfileInfo>().Gold(), gold);
}

TEST(StatTable, WhoFiresOnAsHeDiesNeitherPaysNorLeaves) {
    using Buttons = std::vector<const char*>;
    for (const auto& [mode, buttons] : {std::pair(Mode::Deathmatch, Buttons{"btnHasten", "btnBuyBonusReload"}),
                                        {Mode::Team, Buttons{"exitBtn/btnLeave"}}}) {
        Fight fight(mode);
        const int ownTeam = fight.Me().TeamId(), gold = fight.Get<ProfileInfo>().Gold();
        if (mode == Mode::Team) fight.AddPlayer("Mate", ownTeam);
        Guest& foe = fight.AddPlayer("Foe", mode == Mode::Team ? 1 - ownTeam : 0);
        engine::Input& input = engine::Input::Current();
        for (const char* button : buttons) {
            // The pointer rests where the button will appear before the player dies, so the clicks
            // of his fire land on it as soon as the table is in.
            input.ReportMouse(engine::Screen::Current().ToPixels(ui::RectOf(Hud::Object(button)).Middle()));
            fight.KillMe(foe);
            // 24 shots of 0.16 s make 3.84 s of steady clicking, well past the moment the table
            // comes in.
            for (int shot = 0; shot < 24; ++shot)
                for (const bool isHeld : {true, false}) {
                    input.ReportKey(engine::Key::MouseLeft, isHeld);
                    fight.Run(.08);
                }
            EXPECT_EQ(StatTable::State(), TableState::AfterDeath) << button;
            EXPECT_EQ(fight.Get<ProfileInfo>().Gold(), gold) << button;
            if (mode == Mode::Team) continue;
            // The next button needs a new death, so wait until he is back and can be hurt again.
            fight.RunUntil([&] { return fight.Me().IsAlive() && !fight.Me().IsInvulnerable(); });
        }
    }
}

TEST(StatTable, ComesInWhenThePlayerHasSeenHimselfFallButReturnWorksAtOnce) {
    Fight fight;
    Guest& ann = fight.AddPlayer("Ann", 0, FIELD);
    const auto isShown = [] { return Hud::Shows("statTable/wrapper"); };
    fight.KillMe(ann);
    // The state changes at the moment of death, but the table is drawn between 0.5 and 0.7 s
    // later. Until then the camera stays on the own tank, afterwards it shows the killer.
    EXPECT_EQ(StatTable::State(), TableState::AfterDeath);
    fight.Run(.5);
    EXPECT_FALSE(isShown());
    EXPECT_EQ(BattleCamera::Instance->VehicleInView(), &fight.Me());
    fight.Run(.2);
    EXPECT_TRUE(isShown());
    EXPECT_EQ(BattleCamera::Instance->VehicleInView(), &Fight::UnitOf(ann));
    fight.RunUntil([&] { return fight.Me().IsAlive() && !fight.Me().IsInvulnerable(); });

    fight.KillMe(ann);
    // Return is pressed at once, before the table is to be seen, and has brought him back by the
    // end of the press.
    Press(fight, engine::Key::Return);
    EXPECT_TRUE(fight.Me().IsAlive());
    // Longer than the table's delay, so a table still on its way from the death just undone would
    // show up here.
    fight.Run(1);
    EXPECT_FALSE(isShown());
    EXPECT_EQ(BattleCamera::Instance->VehicleInView(), &fight.Me());
    EXPECT_EQ(fight.SeenBy(ann, "hl"), fight.Me().MaxArmor()) << "the others see him return, too";
}

TEST(StatTable, WhoJumpsOnAsHeDiesDoesNotPayForHisReturn) {
    Fight fight;
    Guest& ann = fight.AddPlayer("Ann");
    const int gold = fight.Get<ProfileInfo>().Gold();
    fight.KillMe(ann);
    // The presses follow each other with 0.2 s between, for 1.8 s in all, and none of them buys
    // the return. Before the press below there are 0.6 s without a key, and that one counts.
    for (int jump = 0; jump < 6; ++jump) Press(fight, engine::Key::PadA), fight.Run(.2);
    EXPECT_TRUE(fight.Me().IsDead());
    fight.Run(.4);
    Press(fight, engine::Key::PadA);
    EXPECT_TRUE(fight.Me().IsAlive()) << "a press that began after the table has come in";
    EXPECT_EQ(fight.Get<ProfileInfo>().Gold(), gold - 1);
}

TEST(StatTable, WithoutGoldNothingIsSoldButABeginnerReturnsForFree) {
    Fight fight;
    Guest& ann = fight.AddPlayer("Ann");
    SetGold(fight, 0);
    fight.KillMe(ann);
    fight.Run(1);
    for (const char* button : {"btnBuyBonusAttack", "btnBuyBonusReload", "btnHasten"})
        EXPECT_FALSE(TakesClicks(button)) << button;
    // Return is the key that hastens the respawn, so the key must be refused just like the
    // disabled button.
    fight.Take("--wait 0.5 --hold Return 0.1 --wait 0.5");
    EXPECT_TRUE(fight.Me().IsDead());

    // The limit is raised during the battle, which makes the player count as a beginner. The same
    // key press now works and leaves the gold at 0, not below.
    fight.Rules().playerSandboxLevel = 1000;
    fight.Take("--wait 0.5 --hold Return 0.1 --wait 0.5");
    EXPECT_FALSE(fight.Me().IsDead());
    EXPECT_EQ(fight.Get<ProfileInfo>().Gold(), 0);
}

TEST(StatTable, LeavesReturnAndEscapeToAnOpenMessageBox) {
    using namespace Novaru::MessageBox;
    Fight fight;
    MessageBox::Show(MessageBoxType::Question, "Sure?");
    // The box takes Escape for itself; the same press must not open the table as well.
    fight.Take("--wait 0.5 --hold Escape 0.1");
    EXPECT_FALSE(MessageBox::IsShown() || StatTable::OnScreen());

    fight.KillMe(fight.AddPlayer("Ann"));
    const int gold = fight.Get<ProfileInfo>().Gold();
    MessageBox::Show(MessageBoxType::Info, "News");
    // With the player dead, Return would otherwise buy his return. It closes the box, and he stays
    // dead with his gold untouched.
    fight.Take("--wait 0.5 --hold Return 0.1 --wait 0.5");
    EXPECT_FALSE(MessageBox::IsShown());
    EXPECT_TRUE(fight.Me().IsDead());
    EXPECT_EQ(fight.Get<ProfileInfo>().Gold(), gold);
}

TEST(StatTable, ObservingSlidesTheRowsAwayUntilTheRespawn) {
    Fight fight;
    fight.KillMe(fight.AddPlayer("Ann"));
    fight.Take("--click btnObserve");
    EXPECT_THAT(fight.Read(), testing::AllOf(Contains("text: Scores"), Not(Contains("text: Deaths"))));
    // The row keeps its place within the board; it is the board that has moved aside by 3000.
    EXPECT_TRUE(RowOf(fight.Me().PlayerId()).Position().x == 0 && Hud::Object("board").Position().x == 3000);
    fight.RunUntil([] { return !StatTable::OnScreen(); }, 6);
    fight.Take("--click btnOpenStatisticks");
    // The column titles are back, so the board has returned from where observing had put it.
    EXPECT_THAT(fight.Read(), IsSupersetOf({"text: Deaths", "button: btnBackToGame", "button: btnLeave"}));

    fight.Take("--click btnTableSettings --wait 0.5");
    // The settings take the table's place, and the HUD of the running battle stays hidden until
    // they are closed.
    EXPECT_TRUE(BattleSettings::OnScreen() && !StatTable::OnScreen());
    EXPECT_FALSE(Hud::Shows("inPlay"));
    BattleSettings::SetActive(false);
    EXPECT_TRUE(Hud::Shows("inPlay"));
}

TEST(StatTable, AWaitToLeaveShortensTheRespawnByWhatADeadPlayerHasWaited) {
    constexpr auto LEAVE = "--hold Escape 0.1 --click btnLeave --wait 3";
    const auto respawnSeconds = [] { return BattleRespawn::Instance->RespawnCounter().CountAtStart(); };
    Fight fight;
    Guest& foe = fight.AddPlayer("Foe");
    fight.Rules().respawnTime = 20;
    // He begins to leave, waits 3 s and stays, all while alive. The next death must therefore cost
    // the full 20 s.
    fight.Take(LEAVE).Take("--click btnStay");
    fight.KillMe(foe);
    fight.Run(.2);
    EXPECT_EQ(respawnSeconds(), fight.Rules().respawnTime) << "he was alive";
    fight.RunUntil([&] { return fight.Me().IsAlive() && !fight.Me().IsInvulnerable(); });

    fight.Take(LEAVE);
    fight.KillMe(foe);
    fight.Take("--wait 4 --click btnStay");
    // The exit began 3 s before the death, but only the 4 s he waited dead count: 20 - 4 = 16.
    // Counting both would give 13, outside the tolerance of 1.
    EXPECT_NEAR(respawnSeconds(), fight.Rules().respawnTime - 4, 1);
}

TEST(StatTable, InATeamBattleTheExitRunsOnThroughADeathAndIsReportedOnce) {
    Fight fight(Mode::Team);
    fight.AddPlayer("Mate", fight.Me().TeamId());
    Guest& foe = fight.AddPlayer("Foe", 1 - fight.Me().TeamId());
    const auto& fled = fight.Listen(EventId::PlayerFled);
    // The first exit is called off, so only the second may run out. The listener is set up before,
    // to catch a report from either.
    fight.Take("--hold Escape 0.1 --click btnLeave --click btnStay --hold Escape 0.1 --click btnLeave --wait 2");
    fight.KillMe(foe);
    EXPECT_EQ(StatTable::State(), TableState::AfterDeath);
    fight.Take("--click btnLeave");
    // The countdown has run for 2 s before the death. Clicking again must not start it afresh, so
    // at most 3 s are left.
    EXPECT_LE(std::stoi(Hud::Text("exitCounter")), 3);
    fight.Until("hangar");
    EXPECT_THAT(fled, SizeIs(1));
}

TEST(StatTable, TheFinalTableCanBeSharedByWhoHasANetwork) {
    Fight fight;
    FakeNetwork network;
    // The network is made current before the table is shown. A battle without one has no share
    // button, as the test of the last kill checks.
    network.BecomeCurrent();
    StatTable::Show(*BattleController::GameStat(), TableState::BattleEnd);
    fight.Take("--wait 1 --click btnShare");
    EXPECT_THAT(network.posts, SizeIs(1));
}

TEST(StatTable, TheLastKillIsInTheFinalTable) {
    Fight fight;
    Guest& ann = fight.AddPlayer("Ann");
    const int me = fight.Me().PlayerId();
    // Worked out before Ann dies, from the state in which she is hit.
    const int experience = BonusDispatcher::ExperienceBonusAmount(Fight::UnitOf(ann), fight.Me(), true);
    fight.Die(ann, me);
    // The kill is not yet in the statistics. Without this the test would prove nothing, as the
    // final table could simply show what was known before the end.
    ASSERT_EQ(fight.Me().Statistics().kills, 0);
    BattleController::EndBattle(EndBattleCause::Timeouted);
    fight.Until("score");
    EXPECT_EQ(RowOf(me).Below<ui::TextMesh>("lblKills").Text(), "1");
    EXPECT_EQ(RowOf(me).Below<ui::TextMesh>("lblScore").Text(), std::to_string(experience));
    EXPECT_EQ(RowOf(me).Below<ui::TextMesh>("lblRank").Text(), std::to_string(*BattleStanding::MyVehicleRank));
    EXPECT_FALSE(Hud::Shows("btnShare"));
}

TEST(StatTable, FriendshipIsAskedForAfterTheBattleFromTheOthersRows) {
    Fight fight;
    const Guest& ann = fight.AddPlayer("Ann");
    const int me = fight.Me().PlayerId();
    const auto isOffered = [](int playerId) { return RowOf(playerId).Below("btnAddToFriends")->IsActive(); };
    // The server's answer is set up ahead of the click that asks for it.
    fight.server.Script("/player/addFriend", backend::Fault::Answer(R"({"status": 1})"));
    StatTable::Show(*BattleController::GameStat(), TableState::Quit);
    EXPECT_FALSE(isOffered(ann.ActorNumber()));
    BattleController::EndBattle(EndBattleCause::Timeouted);
    fight.Until("score");
    EXPECT_FALSE(isOffered(me));
    ASSERT_TRUE(isOffered(ann.ActorNumber()));
    const SceneObject& row = RowOf(ann.ActorNumber());
    engine::Input::Current().ReportMouse(engine::Screen::Current().ToPixels(ui::RectOf(row).Middle()));
    // Six clicks on Ann's row within 1.2 s, like those of a player still firing as the battle
    // ends. No request may go out.
    for (int shot = 0; shot < 6; ++shot) Press(fight, engine::Key::MouseLeft), fight.Run(.1);
    EXPECT_EQ(fight.server.Count("/player/addFriend"), 0) << "he has not seen yet that the battle is over";
    fight.Take("--click btnAddToFriends");
    // The later click sends one request, and the button goes away so that it cannot be sent twice.
    EXPECT_EQ(fight.server.Count("/player/addFriend"), 1);
    EXPECT_FALSE(isOffered(ann.ActorNumber()));
    EXPECT_TRUE(Novaru::MessageBox::MessageBox::IsShown());
}

}  // namespace
