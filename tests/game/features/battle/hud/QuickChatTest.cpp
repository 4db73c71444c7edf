/*
 * Drives the battle's quick chat and kill feed through scripted clicks, network events and local
 * dispatcher events, then reads back what the HUD shows. A command travels from the menu or a
 * guest's event into the same feed that kills write to, so Feed() turns both into short texts to
 * compare. Menu, feed and windows share the screen, and one test opens them in turn to see which
 * gives way. Much depends on elapsed game time, so the order and length of the waits are part of
 * what is tested.
 */
#include <gmock/gmock.h>

#include "engine/graphics/Screen.h"
#include "engine/input/Input.h"
#include "game/features/battle/hud/BattleSettings.h"
#include "game/features/battle/hud/StatTable.h"
#include "game/features/battle/hud/chat/BattleChatCommands.h"
#include "game/features/battle/hud/chat/BattleChatPanel.h"
#include "support/Fight.h"
#include "support/Hud.h"

using namespace testing;
using Mode = Battle::Mode;
using Novaru::Global::Messages::MessageBoxChangeVisibilityMessage;

namespace {

engine::SceneObject& Line(std::size_t index) { return *Hud::Object("feed/itemsParent").Children().at(index); }

/// The lines that show, from the top: "Ann > Bob" for a kill, "Ann: Thanks!" for a command.
std::vector<std::string> Feed() {
    std::vector<std::string> lines;
    // The wrapper is asked whether it is active in the scene, not just by itself. A feed hidden as
    // a whole by a window therefore reads as empty, though its lines may still exist.
    for (engine::SceneObject* line : Hud::Object("feed/itemsParent").Children())
        if (line->Child("wrapper")->IsActiveInScene())
            lines.push_back(line->Below<ui::TextMesh>("lblPlayerNick").Text() +
                            (line->Below("skull")->IsActive() ? " > " : ": ") +
                            line->Below<ui::TextMesh>("lblMessage").Text());
    return lines;
}

// The info event carries the weapon and has to come first: the event after it names just victim
// and killer, and the feed line is made when that one arrives.
void Kill(int victimId, int killerId, ShellType weapon = ShellType::Usual) {
    Dispatcher::Send(EventId::TankKilledInfo, EventInfo_II(victimId, int(weapon)));
    Dispatcher::Send(EventId::TankKilled, EventInfo_II(victimId, killerId));
}

TEST(QuickChat, ReachesTheTeamOrAllHumansOnceInFifteenSeconds) {
    for (const Mode mode : {Mode::Team, Mode::Deathmatch}) {
        Fight fight(mode);
        const int team = fight.Me().TeamId();
        const Guest &mate = fight.AddPlayer("Mate", team), &foe = fight.AddPlayer("Foe", 1 - team);
        fight.Take("--click btnQuickChat --click btnChatHelpMe --wait 0.3");
        EXPECT_FALSE(BattleChatCommands::OnScreen());
        EXPECT_THAT(Feed(), ElementsAre(fight.Me().PlayerName() + ": Help me!"));
        EXPECT_THAT(fight.GotBy(mate, EventId::BattleChatCommand), SizeIs(1));
        // The foe must get nothing in a team battle but one command in a deathmatch, where the
        // chat goes to everyone.
        EXPECT_THAT(fight.GotBy(foe, EventId::BattleChatCommand), SizeIs(mode == Mode::Team ? 0 : 1));

        // The table is closed again before the feed is read, as an open window would empty it by
        // itself. The waits make 11.3 s here, when the menu must still refuse to open, and 13.3 s
        // plus the time of the clicks when it must open. Changing one wait shifts both checks.
        fight.Take("--click btnOpenStatisticks --wait 11 --click btnBackToGame");
        EXPECT_THAT(Feed(), IsEmpty());
        BattleChatCommands::Instance->OpenChatCommands();
        EXPECT_FALSE(BattleChatCommands::OnScreen());
        fight.Take("--wait 2 --click btnQuickChat");
        EXPECT_TRUE(BattleChatCommands::OnScreen());
    }
}

TEST(QuickChat, TakesNoForgedOrFaultyCommand) {
    Fight fight;
    Guest &ann = fight.AddPlayer("Ann"), &bob = fight.AddPlayer("Bob");
    const int id = ann.ActorNumber();
    // Bob sends a command under Ann's number, so the sender and the number in the payload
    // disagree.
    fight.SendFrom(bob, EventId::BattleChatCommand, EventInfo_U({id, 0}));
    // In turn: nothing at all, no command, a text where a number belongs, and 6, one more than the
    // highest command accepted below.
    for (const realtime::Array& payload :
         {realtime::Array{}, realtime::Array{id}, realtime::Array{id, "text"}, realtime::Array{id, 6}})
        fight.SendFrom(ann, EventId::BattleChatCommand, EventInfo_U(payload));
    EXPECT_THAT(Feed(), IsEmpty());
    fight.SendFrom(ann, EventId::BattleChatCommand, EventInfo_U({id, 5}));
    Dispatcher::Send(EventId::BattleChatCommand, EventInfo_U({777, 0}));
    // The newest line is on top. The number 777 belongs to no player, so that line has an empty
    // name but still shows its command.
    EXPECT_THAT(Feed(), ElementsAre(" : Attack!", "Ann: Thanks!"));
    // Faulty payloads are dropped without an error being reported.
    EXPECT_THAT(fight.errors, IsEmpty());
}

TEST(QuickChat, MenuAndFeedGiveWayToWindows) {
    Fight fight;
    const auto showMessageBox = [&](bool isShown) {
        fight.Get<Novaru::Exchange::IMessageBrokerGlobal>().Publish(MessageBoxChangeVisibilityMessage{isShown});
    };
    // ShowOrClose() toggles and ignores the flag, so show(true) and show(false) must be called in
    // pairs; a single call would leave the table open for the next pass.
    const std::function<void(bool)> WINDOWS[] = {[](bool) { StatTable::ShowOrClose(); }, showMessageBox,
                                                 BattleSettings::SetActive};
    for (const auto& show : WINDOWS) {
        BattleChatCommands::Instance->OpenChatCommands();
        EXPECT_TRUE(BattleChatCommands::OnScreen() && !BattleChatPanel::OnScreen());
        show(true);
        fight.Run(.1);
        EXPECT_FALSE(BattleChatCommands::OnScreen() || BattleChatPanel::OnScreen());
        show(false);
        EXPECT_TRUE(BattleChatPanel::OnScreen());
    }
    // One press of Escape closes the menu and must not open the table as well.
    fight.Take("--click btnQuickChat --hold Escape 0.1");
    EXPECT_FALSE(BattleChatCommands::OnScreen() || StatTable::OnScreen());

    fight.Take("--click btnQuickChat");
    Notifier::ShowBonus_OnMySideAtk("Ann");
    fight.Run(.5);
    EXPECT_TRUE(BattleChatCommands::OnScreen()) << "a notice is no window";
    EXPECT_FALSE(engine::Screen::Current().isCursorLocked);
    engine::Input::Current().ReportMouse(engine::Screen::Current().ToPixels({0, 0}));
    fight.Take("--hold Mouse0 0.1");
    EXPECT_TRUE(!BattleChatCommands::OnScreen() && engine::Screen::Current().isCursorLocked) << "a click beside it";

    // The kill's line is made while the table covers the feed. Observing uncovers it, which shows
    // that the line was kept and not dropped.
    fight.KillMe(fight.AddPlayer("Ann"));
    fight.RunUntil([] { return StatTable::OnScreen(); });
    EXPECT_THAT(Feed(), IsEmpty());
    fight.Take("--click btnObserve");
    EXPECT_THAT(Feed(), ElementsAre("Ann > " + fight.Me().PlayerName()));
}

TEST(KillFeed, ShowsTheThreeNewestKillsWithWeaponAndSides) {
    Fight fight(Mode::Team);
    const int me = fight.Me().PlayerId(), team = fight.Me().TeamId();
    const int ann = fight.AddPlayer("Ann", team).ActorNumber();
    const int bob = fight.AddPlayer("^CFF0000FFBob", 1 - team).ActorNumber();
    fight.AddPlayer("Survivor", 1 - team);
    const auto icon = [] { return Line(0).Below<ui::Sprite>("skull").Image(); };
    const auto colorOf = [](std::size_t line, const char* label) {
        return Line(line).Below<ui::TextMesh>(label).Color();
    };

    // Neither a kill before any weapon info nor one by the unknown player 777 makes a line.
    Dispatcher::Send(EventId::TankKilled, EventInfo_II(ann, bob));
    Kill(ann, 777);
    EXPECT_THAT(Feed(), IsEmpty());
    Kill(ann, ann);
    const auto skull = icon();
    Kill(bob, me, ShellType::Grenade);
    EXPECT_NE(icon(), skull);
    // Sent without info of its own: the last info was about Bob and a grenade, and must not be
    // used for Ann's death.
    Dispatcher::Send(EventId::TankKilled, EventInfo_II(ann, me));
    EXPECT_EQ(icon(), skull) << "the grenade has killed another";
    Kill(bob, ann, ShellType::Turret);

    const std::string& name = fight.Me().PlayerName();
    EXPECT_THAT(Feed(), ElementsAre(StartsWith("Ann > ^CFF0000"), name + " > Ann", StartsWith(name + " > ^C")));
    EXPECT_FALSE(Line(0).Below<ui::TextMesh>("lblMessage").HasColors());
    EXPECT_EQ(colorOf(0, "lblPlayerNick"), colorOf(1, "lblMessage"));
    EXPECT_NE(colorOf(0, "lblPlayerNick"), colorOf(0, "lblMessage"));
    EXPECT_NE(colorOf(0, "lblPlayerNick"), colorOf(1, "lblPlayerNick"));
    // No time passes between the kills, so their lines expire together, between 9.5 and 10.5 s.
    fight.Run(9.5);
    EXPECT_THAT(Feed(), SizeIs(3));
    fight.Run(1);
    EXPECT_THAT(Feed(), IsEmpty());
}

}  // namespace
