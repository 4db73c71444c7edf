#include <gmock/gmock.h>

#include "engine/text/Format.h"
#include "game/common/exchange/messages/SettingsMessages.h"
#include "game/features/battle/core/BattleClock.h"
#include "game/features/battle/core/BattleWallet.h"
#include "game/features/battle/hud/StatTable.h"
#include "game/features/battle/hud/TopPanelValues.h"
#include "game/features/battle/hud/chat/BattleChatCommands.h"
#include "game/features/battle/hud/tasks/BattleTasksData.h"
#include "game/features/report/BattleServer.h"
#include "game/state/config/rules/GameRules.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/state/quests/Quest.h"
#include "game/ui/indicators/ProgressBar.h"
#include "support/Fight.h"
#include "support/Hud.h"

using namespace testing;
using engine::Json;
using Mode = Battle::Mode;
using Start = Battle::Start;
using Novaru::Core::Enums::BonusType;

namespace {

TEST(BattleGUI, ShowsBannersAndKeepsTheStatusLineFromTheTable) {
    Fight fight(Mode::Team);
    Dispatcher::Send(EventId::TeamWin, EventInfo_I(1 - fight.Me().TeamId()));
    EXPECT_TRUE(Hud::Shows("roundLost") && !Hud::Shows("roundWon"));
    Dispatcher::Send(EventId::TeamWin, EventInfo_I(fight.Me().TeamId()));
    EXPECT_TRUE(Hud::Shows("roundWon"));
    StatTable::Show(*BattleController::GameStat(), StatTable::TableState::Quit);
    fight.Run(.3);
    EXPECT_TRUE(ui::RectOf(fight.Find("roundWon")).Common(ui::RectOf(fight.Find("board"))).IsEmpty());
    Dispatcher::Send(EventId::MyTankRespawned);
    EXPECT_FALSE(Hud::Shows("roundLost") || Hud::Shows("roundWon"));

    StatTable::ShowOrClose();
    BattleGUI::SetStatusText("Wait");
    fight.Run(.3);
    EXPECT_FALSE(Hud::Shows("lblStatusBar") || Hud::Shows("inPlay"));
    StatTable::ShowOrClose();
    fight.Run(.3);
    EXPECT_TRUE(Hud::Shows("lblStatusBar") && Hud::Shows("inPlay"));
}

TEST(HudModules, FollowTheirEvents) {
    Fight fight(Mode::Team);
    const auto& module = *fight
                              .Load(
                                  "module: InterfaceModuleBase eventsToShow=GameProlonged,ShowCursor,ShowCursor "
                                  "eventsToHide=ShowCursor\n"
                                  "  wrapper: StateEventSender")
                              .Child("wrapper");
    Dispatcher::Send(EventId::GameProlonged);
    EXPECT_TRUE(module.IsActive());
    Dispatcher::Send(EventId::ShowCursor, EventInfo_B(false));
    EXPECT_FALSE(module.IsActive());

    fight.AddPlayer("Ann", 1 - fight.Me().TeamId()).client.LocalPlayer().SetCustomProperties({{"sc", 120.f}});
    fight.Run(.3);
    EXPECT_EQ(Hud::Text("ourScore") + ":" + Hud::Text("enemyScore"), "0:120");

    const auto& chat = *Hud::Object("btnQuickChat").Get<ui::TouchItem>();
    BattleChatCommands::Instance->SendChatMessage(fight.Me().PlayerId(), BattleChatCommands::Id::Thanks);
    fight.Run(14.5);
    EXPECT_FALSE(chat.IsEnabled());
    EXPECT_NEAR(Hud::Object("delayProgressBar").Get<ProgressBar>()->Percentage(), .97, .02);
    fight.Run(1);
    EXPECT_TRUE(chat.IsEnabled());

    Dispatcher::Send(EventId::HighPingAlarm, EventInfo_B(true));
    EXPECT_TRUE(Hud::Object("badInternet/wrapper").IsActive());
    fight.Take("--hold Tab 1 --wait 1");
    for (int moment = 0; moment < 3; ++moment, fight.Run(.3))
        EXPECT_TRUE(Hud::Object("badInternet/wrapper/sign").IsActive()) << "the score table has stopped its blinking";
    BattleController::EndBattle(EndBattleCause::Timeouted);
    Dispatcher::Send(EventId::HighPingAlarm, EventInfo_B(true));
    EXPECT_FALSE(Hud::Object("badInternet/wrapper").IsActive());
}

TEST(TopPanel, ShowsMoneyTimeTheLivingAndTheFlag) {
    Fight fight;
    auto& profile = fight.Get<ProfileInfo>();
    fight.AddPlayer("Bob");
    fight.Die(fight.AddPlayer("Ann"), 0);
    Dispatcher::Send(EventId::GoldAcquired, EventInfo_I(3));
    Dispatcher::Send(EventId::SilverAcquired, EventInfo_I(40));
    for (const float amount : {1.75f, 1.75f}) Dispatcher::Send(EventId::ExperienceAcquired, EventInfo_F(amount));
    const std::string silver = engine::Format("{0:N0}", profile.Silver() + 40);
    EXPECT_EQ(Hud::Text("earnedSilver"), silver);
    BattleWallet::Instance->SpendGold(1);
    fight.Run(2.1);
    EXPECT_EQ(Hud::Text("earnedGold"), engine::Format("{0:N0}", profile.Gold() + 3));
    EXPECT_EQ(Hud::Text("earnedSilver"), silver);
    EXPECT_EQ(Hud::Text("earnedExperience"), "3");
    EXPECT_EQ(Hud::Text("deathMatchEnemyAliveCount"), "2");
    const int seconds = BattleController::TimeRemaining();
    EXPECT_EQ(Hud::Text("topPanel/timer"), fmt::format("0{}:{:02}", seconds / 60, seconds % 60));

    profile.avatarOption = AvatarOption::showOnlyAvatars;
    fight.Get<Novaru::Exchange::IMessageBrokerGlobal>().Publish(Novaru::Global::Messages::FlagSettingsChangedMessage{});
    EXPECT_FALSE(Hud::Shows("countryFlag"));
    EXPECT_NEAR(ui::RectOf(Hud::Object("topPanel/nickName")).min.x, ui::RectOf(Hud::Object("countryFlag")).min.x, .01);
}

TEST(TopPanel, TheSameGoldProlongsOnlyOnce) {
    Battle battle(Mode::Deathmatch, Start::InHangar);
    GameRules& rules = battle.Get<GameData>().rules;
    rules.battleDuration = 20;
    rules.prolongTimeAddition = 90;
    battle.Get<ProfileInfo>().doubleExpVehicles.clear();
    battle.Enter().Run(.5);
    TopPanelValues& panel = *TopPanelValues::Instance;
    BattleWallet::Instance->SpendGold(BattleWallet::Instance->CurrentClientGold() - 11);
    EXPECT_EQ(Hud::Text("lblProlongGamePrompt"), "More time: +1 min");
    EXPECT_FALSE(panel.Coord().IsEmpty());

    battle.Take("--click btnProlongGame");
    panel.OnProlongGameClick();
    EXPECT_NEAR(BattleController::TimeRemaining(), 108, 2);
    EXPECT_EQ(battle.Get<ProfileInfo>().Gold(), 7);
    EXPECT_TRUE(panel.Coord().IsEmpty());
    EXPECT_EQ(Hud::Object("topPanel/timer").Place().alpha, 1);
}

TEST(Notifier, ANoticeCountsUpAndStaysUntilThreeSecondsAfterTheLast) {
    Fight fight;
    Notifier::ShowBonus_Extrakill(BonusType::Kill);
    Notifier::ShowBonus(BonusType::Consumable, 1);
    EXPECT_EQ(fight.Logged("Cant show Notifier for bonus Consumable"), 1);
    EXPECT_FALSE(Hud::Shows("bonusNotify"));

    Notifier::ShowBonus_Extrakill(BonusType::Multikill);
    fight.Run(2);
    EXPECT_EQ(Hud::Text("topText") + "|" + Hud::Text("bottomText"), "Five in a row!|");
    EXPECT_EQ(Hud::Label("topText").Color().g, 0);
    Notifier::ShowBonus(BonusType::Silver, 1500);
    fight.Run(2.9);
    EXPECT_TRUE(Hud::Shows("bonusNotify"));
    EXPECT_EQ(Hud::Text("topText") + "|" + Hud::Text("bottomText"), "Silver|1,500");
    EXPECT_EQ(Hud::Label("topText").Color().g, 1);
    fight.Run(.2);
    EXPECT_FALSE(Hud::Shows("bonusNotify"));

    Notifier::ShowBonus(BonusType::Health, 0);
    EXPECT_FALSE(Hud::Shows("twoLines")) << "there is no amount";
    Notifier::ShowBonus_OnMySideAtk("Ann");
    StatTable::ShowOrClose();
    Notifier::ShowBonus(BonusType::Gold, 1);
    EXPECT_FALSE(Hud::Shows("bonusNotify"));

    Notifier::Instance->ShowOutOfMapNotify();
    fight.Run(.7);
    EXPECT_TRUE(Hud::Shows("outOfMapNotify") && Hud::Label("outOfMapNotify").Color().a < 1);
    Notifier::Instance->StopOutOfMapNotify();
    EXPECT_FALSE(Hud::Shows("outOfMapNotify"));
}

TEST(IEPanel, KeepsItsCellsCentred) {
    Game game;
    IEPanel& panel = *game.Show("panel: Battle/Effects cellWidth=100").Get<IEPanel>();
    const auto places = [&] {
        std::vector<float> places;
        for (const auto& [uiId, cell] : panel.CommonCells())
            places.push_back(cell->Owner().WorldPosition().x - panel.Owner().WorldPosition().x);
        return places;
    };
    EXPECT_EQ(panel.AddCell(9, ""), nullptr);
    for (const int uiId : {1, 2, 3, 2}) panel.AddCell(uiId, uiId == 3 ? "no such icon" : "Boost");
    EXPECT_THAT(places(), ElementsAre(100, 0, -100));
    panel.RemoveCell(2);
    EXPECT_THAT(places(), ElementsAre(50, -50));

    panel.GetCell(1)->SetTimer(-3);
    EXPECT_EQ(panel.GetCell(1)->Owner().Below<ui::TextMesh>("timerTextMesh").Text(), "0");
    panel.GetCell(3)->SetIsEffect(false);
    panel.RemoveAllItemsCells();
    EXPECT_THAT(places(), ElementsAre(50));
}

TEST(BattleQuestUI, AMileageQuestIsCompletedOnce) {
    Battle battle(Mode::Deathmatch, Start::InHangar);
    battle.Depart().Get<Http::BattleServer>().quest =
        std::make_shared<Quest>(Quest{Quest::Type::Mileage, "Mileage", 3});
    battle.Until("battle");
    const auto& completed = battle.Listen(EventId::QuestCompleted);
    EXPECT_EQ(Hud::Text("questProgress"), "Meters run: 0 / 3");
    battle.Take("--hold W 2 --hold S 2");
    EXPECT_THAT(completed, SizeIs(1));
    EXPECT_TRUE(Hud::Shows("sprComplete"));
    StatTable::ShowOrClose();
    EXPECT_FALSE(Hud::Shows("questProgress"));
    EXPECT_EQ((Quest{Quest::Type::Revenge, "Revenge"}.LocalizedDescription()), "Take revenge");
}

TEST(BattleQuestUI, AKillCountsAtOnce) {
    Battle battle(Mode::Deathmatch, Start::InHangar);
    battle.Depart().Get<Http::BattleServer>().quest =
        std::make_shared<Quest>(Quest{Quest::Type::MaxKillsInARowPerBattle, "MaxKillsInARowPerBattle", 2});
    battle.Until("battle");
    Guest& ann = battle.AddPlayer();
    battle.SendFrom(ann, EventId::TankKilled, EventInfo_II(ann.ActorNumber(), battle.Me().PlayerId()));
    EXPECT_THAT(Hud::Text("questProgress"), HasSubstr("1 / 2"));
}

TEST(BattleTasks, AreReadFromTheProfileAndShownAtEachTenthOfTheirGoal) {
    BattleTasksData data;
    data.InitializeTasksData(Json::Parse(R"({"tasks": [7, {"action": "fly"}, {"action": "99"},
        {"action": "kill", "amount": 1, "isRewardReceived": true}, {"action": "SHOOT", "amount": 25, "progress": 7},
        {"action": "shoot", "amount": 2}, {"action": "4"}]})"));
    ASSERT_THAT(data.CurrentBattleTasks,
                ElementsAre(testing::Key(BattleTaskAction::Shoot), testing::Key(BattleTaskAction::Die)));
    EXPECT_FALSE(data.CurrentBattleTasks.at(BattleTaskAction::Die).Advance(1));

    BattleTaskData& task = data.CurrentBattleTasks.at(BattleTaskAction::Shoot);
    std::vector<int> shownAt;
    for (int shot = 0; shot < 30; ++shot)
        if (task.Advance(1)) shownAt.push_back(task.Progress);
    EXPECT_THAT(shownAt, ElementsAre(8, 11, 14, 17, 20, 23, 25));
}

TEST(BattleTasks, TwoLinesShowAtATimeAndGiveWayToTheTable) {
    Battle battle(Mode::Deathmatch, Start::InHangar);
    battle.Depart();
    battle.Get<ProfileInfo>().questsDict = Json::Parse(R"({"tasks": [{"action": "kill", "amount": 3}]})");
    battle.Until("battle");
    engine::SceneObject& goals = BattleGUI::Instance->Owner().Load("prepared: Battle/Goals");
    const auto lines = [&] {
        std::map<float, std::string, std::greater<>> lines;
        for (const ui::TextMesh* label : goals.Below("itemsParent")->GetAllBelow<ui::TextMesh>())
            lines[label->Owner().WorldPosition().y] = label->Text();
        const auto texts = std::views::values(lines);
        return std::vector(texts.begin(), texts.end());
    };
    const auto kill = [] {
        Dispatcher::Send(EventId::BattleTaskUpdated, EventInfo_II(int(BattleTaskAction::Kill), 1));
    };
    kill();
    battle.Run(1);
    for (int count = 0; count < 3; ++count) kill();
    EXPECT_THAT(lines(), ElementsAre("Kill enemies (1/3)", "Kill enemies (2/3)"));
    StatTable::ShowOrClose();
    EXPECT_THAT(lines(), IsEmpty());
    StatTable::ShowOrClose();
    battle.Run(2.5);
    EXPECT_THAT(lines(), ElementsAre("Kill enemies (2/3)", "^C62D98BFFKill enemies (3/3)"));

    goals.DestroyNow();
    battle.Run(4);
    EXPECT_THAT(battle.errors, IsEmpty());
}

}  // namespace
