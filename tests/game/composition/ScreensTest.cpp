/*
 * Opens the game's pages, pop-ups, tables and lessons and has a Tour look at them, expecting that
 * it finds no faults. The hangar tests run once for each language and share a fixture whose
 * TearDown asks the tour for its faults, so they need only open something and look. That fixture
 * also remembers which pages were seen, which lets a list of ways, the pop-ups and a sweep over
 * the pager's pages follow one another without looking at a page twice. The battle and lesson
 * tests make their own Tour, look in each language in turn and ask for the faults themselves. One
 * test feeds the Proofreader small scenes with known faults instead.
 */
#include "../features/battle/tutorial/Pupil.h"
#include "../features/hangar/leaderboards/AtBoards.h"
#include "backend/World.h"
#include "engine/text/Strings.h"
#include "game/common/exchange/messages/ServerMessages.h"
#include "game/common/exchange/messages/SettingsMessages.h"
#include "game/common/localization/LanguageFile.h"
#include "game/features/battle/hud/BattleSettings.h"
#include "game/features/battle/hud/StatTable.h"
#include "game/features/hangar/bank/RefillGasTank.h"
#include "game/features/hangar/offers/VehicleOffersController.h"
#include "game/features/hangar/squads/InviteMessage.h"
#include "game/features/hangar/squads/SquadWindow.h"
#include "game/features/hangar/terms/AcceptBox.h"
#include "game/features/loading/NovaruSplashScreen.h"
#include "game/features/report/BattleServer.h"
#include "game/features/social/vk/VkMobile.h"
#include "game/state/config/rules/GameRules.h"
#include "game/ui/messagebox/MessageBox.h"
#include "platform/networks/StandInDialog.h"
#include "support/Fight.h"
#include "support/Servers.h"
#include "support/Tour.h"

using Novaru::MessageBox::MessageBox;
using Novaru::MessageBox::MessageBoxType;
using Novaru::SubCore::SpecialOffers::VehicleOffersController;
using testing::IsEmpty;

namespace {

/// How a player comes from the main menu to a place, and back. A page of the pager needs a row only if its own button
/// fills it, or leaves the soldier in view.
struct Way {
    // Both steps and back are written in the language of the step scripts. An empty back means
    // that nothing is clicked on leaving, and the next LookAt returns to the main menu by itself.
    std::string_view place, steps, back = "--click btnBack";
};
// The steps of each row start from the main menu, where LookAt puts the player before it takes
// them. A new row can therefore go anywhere in the list, as long as its place has a name of its
// own.
constexpr Way WAYS[] = {
    {"VehicleShopWindow", "--click btnShopWindow"},
    {"Armory", "--click btnArmory"},
    {"DecalShop", "--click btnWeapon"},
    {"PatternShop", "--click btnPattern"},
    {"CrewsShopWindow", "--click btnCrews"},
    {"Bank", "--click btnBank"},
    {"vip_kit_details", "--click btnBank --click btnKitsMode --click vip_kit"},
    {"gold_kit_details", "--click btnBank --click btnKitsMode --click gold_kit"},
    {"vehicle_kit_details", "--click btnBank --click btnKitsMode --click vehicle_kit"},
    {"BaseKit_details", "--click btnBank --click btnKitsMode --click base_kit"},
    {"BaseKitWithoutUnit", "--click btnBank --click btnKitsMode --click supply_kit"},
    {"store", "--click btnBank --click btnGoldMode --click novaru.550_gold", "--click btnStoreCancel --click btnBack"},
    {"Statistics", "--click btnStatistics", "--click btnOk"},
    {"squad", "--click btnSquad --wait 1", "--click btnDissolve"},
    {"leaderboards", "--click btnLeaders", "--click btnLeaders"},
    {"player's menu", "--click btnLeaders --click Player_2", "--click btnLeaders"},
    {"PlayerInfo", "--click btnLeaders --click Player_2 --click ProfileInfoButton", "--click btnOk"},
    {"WeeklyAwardsInfo", "--click btnLeaders --click btnTournament", "--click btnOk"},
    {"drawer", "--click btnPullPanel", ""},
    {"Chat", "--click btnChat --wait 1"},
    {"MoreGames", "--click btnMoreGames --wait 1"},
    {"app store", "--click btnOffer_vantorra", "--click btnCloseApp"},
    {"wheel's prize", "--click btnWheelOfFortune --click btnSpin --wait 20", "--click btnTakePrize --click btnBack"},
};

/// Of those in the player's language whose keys begin so.
std::string LongestText(std::string_view prefix) {
    // Length is measured in bytes, so a Cyrillic letter counts as two, and of equally long texts
    // the first is kept. An empty prefix fits every key, and a prefix that fits none gives an
    // empty text.
    const Tour::Language language = Localizer::Instance->Language();
    std::string longest;
    for (const auto& [key, text] :
         LanguageFile::Parse(*engine::Resources::Current().Read(LanguageFile::PathOf(language)), language))
        if (key.starts_with(prefix) && text.size() > longest.size()) longest = text;
    // Placeholders are filled after the choice, with one wide letter each: "Level %%0" becomes
    // "Level W". Left in, they would be shown to the player as they stand.
    for (int index = 0; index < 5; ++index) longest = engine::Replace(longest, fmt::format("%%{}", index), "W");
    return longest;
}

struct HangarScreens : AtBoards, testing::WithParamInterface<Tour::Language> {
    // Runs after each test of this fixture, so a test that calls tour.Look needs no check of its
    // own.
    void TearDown() override { EXPECT_THAT(tour.Faults(), IsEmpty()); }

    void AddOthers() {
        server.Visit([](backend::World& world) {
            // Two names of fourteen characters, one of them Cyrillic, and one made of nothing but
            // the wide letter W, to try the width of the columns and chat lines where players are
            // named.
            for (const char* name : {"Kommandobuster", "Сапёр-подрывни", "WWWWWWWWWWWWWW"}) {
                backend::Account account = world.accounts.Create(name);
                account.profile.Set("NickName", name);
                account.profile.Set("Experience", 9'000'000);
                // The changes above are made to a local account. Store hands them to the world.
                world.accounts.Store(account);
                world.chats.Post("country ", {.sender = account.playerId, .text = "Who joins me for a team battle?"});
            }
        });
    }
    /// A page that the tour has not seen yet, opened by its own means.
    void LookAt(std::string_view page, const std::function<void()>& open) {
        // The page is marked as visited before it is opened. Asked for again within the same test,
        // it is passed over, and open isn't called.
        if (!_visited.emplace(page).second) return;
        GUIPager::ToMainMenu();
        open();
        tour.LookAtTabs(std::string(page));
    }
    void LookAtPopUps() {
        // Ends after ten quiet checks in a row, which is 2 seconds. After a pop-up calm is set to
        // 0 and the loop makes it 1, so nine more checks, or 1.8 seconds, must stay quiet. A page
        // that was seen before counts as quiet, so one that stays open can't hold the loop
        // forever.
        for (int calm = 0; calm < 10; ++calm) {
            Run(.2);
            if (Page().empty() || Page() == GUIPager::MAIN_MENU || !_visited.insert(Page()).second) continue;
            // The look comes before the gifts are taken, because taking them clicks the page's
            // buttons and may close it.
            tour.Look(Page());
            TakeGifts();
            GUIPager::ToMainMenu();
            calm = 0;
        }
    }
    /// A gift that is left comes back.
    void TakeGifts() {
        // Each button is clicked for as long as Read still lists it, so several gifts in a row are
        // all taken. The half second after a click lets the next one appear before Read is asked
        // again.
        for (const std::string button :
             {"btnTakeLevelUpAward", "btnNoticeAcquire", "btnNoticeClose", "btnNoticeAction"})
            while (std::ranges::count(Read(), "button: " + button) > 0) Take("--click " + button + " --wait 0.5");
    }
    void Ask(platform::StandInDialog::Question question) {
        // Refuses whatever it is given, so that after Allow the dialog is still there to be looked
        // at, and Cancel ends it.
        const auto refuse = [](std::string) -> engine::Task<std::optional<platform::StandInDialog::Refusal>> {
            co_return platform::StandInDialog::Refusal::lblStandInNameTaken;
        };
        const engine::Task<bool> answer = platform::StandInDialog::Ask(
            {.network = "Odnoklassniki", .question = question, .message = Get<Localizer>().GetText("textNewLevel", 30)},
            refuse);
        Run(.5);
        Take("--click btnStandInAllow");
        tour.Look(std::string(engine::NameOf(question)));
        Take("--click btnStandInCancel");
    }

    Tour tour{GetParam()};

private:
    // LookAt and LookAtPopUps pass over these names from the start, since inserting them again
    // fails.
    std::set<std::string, std::less<>> _visited{"AfterBattleScreen", "ScoresAnimation", "EULA",
                                                "QuitGame"};  // which the tests open otherwise
};

// Both fixtures carry just the parameter. The Battle or the Pupil is made in the test's body, from
// GetParam().
struct BattleScreens : testing::TestWithParam<Battle::Mode> {};
struct LessonScreens : testing::TestWithParam<Pupil::Hands> {};
}  // namespace

// Each row pairs a scene with a part of the fault expected in it. An empty string means that the
// Proofreader must find nothing at all, which guards against false alarms.
TEST(Proofreader, FindsWhatAPlayerWouldMind) {
    Game game;
    game.Until("options");
    for (const auto& [text, fault] : std::initializer_list<std::pair<const char*, const char*>>{
             {"fine size=400,100: Sprite image=plate16\n  name: Text text=Hello", ""},
             {"name at=950,0: Text text=Hello", "name is cut off: \"Hello\""},
             {"plate size=90,60: Sprite image=plate16\n  name: Text text=\"Much too long\"",
              "plate/name leaves its plate"},
             {"names\n  one: Text text=Hello\n  two at=20,0: Text text=World", "names/one overlaps"},
             {"names\n  one: Text text=Hello\n  box size=50,50 at=40,0: Sprite image=plate16",
              "names/one is covered by"},
             {"price\n  amount: Text text=Hello\n  coin size=40,40: Sprite image=gold",
              "price/amount runs into the icon"},
             {"name: Text text=lblOk", "name shows a key"},
             {"name: Text text=\"%%0 gold\"", "name shows a placeholder"},
             {"name: Text text=\"\U00010FFFF\"", "name has a letter that no font has"},
             {"name: Text text=Hello fontSize=14", "name has letters of 14 units"},
             {"button size=200,100 at=900,0: TouchItem", "button is outside the screen"}}) {
        engine::SceneObject& shown = game.Show(text);
        const std::vector<std::string> faults = Proofreader().Read();
        EXPECT_EQ(faults.empty(), !*fault) << text;
        // One matching fault is enough, as a scene may have others besides the one it was written
        // for.
        if (*fault) EXPECT_THAT(faults, testing::Contains(testing::HasSubstr(fault))) << text;
        // The scene goes before the next is shown, or its faults would be counted in the next row
        // too.
        shown.DestroyNow();
    }
}

TEST_P(HangarScreens, AreReadable) {
    // The settings are gathered in the game first, and their "server" part is then handed to the
    // server in one piece. Whatever is laid over after Configure would not reach the server.
    for (const char* file : {"news-due", "prize-due", "rewards-due"})
        settings.LayOver(resources.ReadJson(fmt::format("server/{}.json", file)));
    settings.LayOver(engine::Json::Parse(R"({"server": {"newProfile": {"Fuel": 3}}})"));
    server.Configure(settings["server"]);
    Until("options");
    AddOthers();
    Play("hangar");
    // Pop-ups are dealt with first, since one that opened later would lie over the buttons that
    // the ways click.
    LookAtPopUps();
    Take("--click btnReceiveRegularBonus");
    for (const auto& [place, steps, back] : WAYS) {
        LookAt(place, [&] { Take(steps); });
        if (!back.empty()) Take(back);
    }
    LookAt("FreeTankDetails", [] { VehicleOffersController::Instance->ShowFreeVehicleDetails(); });
    LookAt("RefillGasTank", [] { RefillGasTank::Instance->ShowRefillGasTankWindow(); });
    // The page is only queued here, so the game runs for a moment to let it open before the tour
    // looks.
    LookAt("RateThisGame", [&] { GUIPager::EnqueuePage("RateThisGame", {.ShowBlackAlphaLayer = true}), Run(.1); });
    LookAt("VkFriendInvitation", [] {
        VkMobile::OnInviteListRequested->Raise();
        GUIPager::SetActivePage("VkFriendInvitation", {.ShowBlackAlphaLayer = true});
    });
    Publish(Novaru::Global::Messages::OnLanguageChangeMessage{});  // which fills the page "UpdateGame"
    // Goes through all pages that the pager holds, and LookAt skips those seen above. A page newly
    // added to the pager is thereby looked at without a change to this test.
    for (const auto* page : GUIPager::Instance->Owner().Below("pages")->Children())
        LookAt(page->Name(), [&] { GUIPager::SetActivePage(page->Name(), {.ShowBlackAlphaLayer = true}); });
    AcceptBox::Show();
    tour.Look("terms");
}

TEST_P(HangarScreens, AfterABattleAreReadable) {
    ScriptBoards({{"world", Board(20, 19)}});
    ScriptBoards({{"world", Board(20, 2)}});
    Take("--until menu");
    WaitForBox();
    // The result is put straight into the service, so the page after the battle has figures to
    // show without a battle being fought. Large values such as 5000000 make for wide texts.
    Get<Http::BattleServer>().result.load(engine::Json::Parse(R"({
        "result": {"place": 3, "isProperBattleEnd": true, "isEnoughPlayers": true,
                   "award": {"currency": "silver", "value": 1700}},
        "stats": {"shoots": 1234, "hits": 987, "frags": 21, "deaths": 13, "killAssist": 8, "odometer": 12345,
                  "givenDamage": 5000000, "experienceBase": 1700, "experienceVIP": 2500, "silverBase": 12000,
                  "silverVIP": 18000, "questSilverBase": 800, "questSilverVIP": 1200, "gold": 12, "questGold": 10,
                  "fuel": 2}})"));
    Leave();
    Until("results").Run(3);
    tour.Look("AfterBattleScreen");
    GUIPager::ToMainMenu();
    Run(20);
    tour.Look("ScoresAnimation");
}

TEST_P(HangarScreens, OverAllOthersAreReadable) {
    server.Configure(resources.ReadJson("server/flash-sale.json")["server"]);
    Take("--until menu --wait 1");
    tour.Look("flash sale");
    // The sale is closed before the message boxes open, so that their buttons can be clicked.
    Take("--click btnFlashSaleClose");
    for (const auto type : {MessageBoxType::Info, MessageBoxType::Question}) {
        // With an empty prefix this is the longest text of the whole language, a hard case for the
        // box's layout.
        MessageBox::Show(type, LongestText(""));
        tour.Look("message box");
        // The two types close by different buttons, and each box has to be gone before the next is
        // shown.
        Take(type == MessageBoxType::Info ? "--click okButton" : "--click btnYes");
    }
    for (const auto question : engine::ValuesOf<platform::StandInDialog::Question>()) Ask(question);
    // The question is still unanswered when the tour looks, so the window is open at that moment.
    const engine::Task<InviteMessage::Answer> invitation =
        SquadWindow::Instance->Owner().Below<InviteMessage>("inviteMessage").Ask("WWWWWWWWWWWWWW");
    tour.Look("invitation");
}

TEST_P(HangarScreens, AtTheStartAreReadable) {
    // The proxy entry for "dead" leads to the server that does run, while the server list gives
    // "dead" an address where none answers.
    const engine::Json mapping = engine::Json::Object({{"serverShortId", "dead"}, {"endpointWeb", server.Address()}});
    OfferProxies(*this, engine::Json::Object({{"reverseProxies", engine::Json::Array({mapping})}}));
    LayOver(*this, "proxy", engine::Json::Object({{"isUseReverseProxies", true}}));
    ListOnly(*this, {ServerEntry("dead", DEAD_ADDRESS), ServerEntry("alive", server.Address())});
    // Just one request is refused, so the options can still arrive once the server "alive" has
    // been chosen.
    server.Script("/options/photon", Fault::Status(503).Times(1));
    Play("manual").Run(10);
    tour.Look("choice of a server");
    Take("--click btnConnectionIssues");
    tour.Look("proxy");
    Take("--click btnProxyClose --wait 5 --click btnServer_alive");
    Until("options");
    // Switched off before the ban is announced, so that the splash screen is not part of what the
    // tour sees.
    NovaruSplashScreen::SetActive(false);
    Publish(Novaru::Global::Messages::PlayerBannedMessage{77, "Cheating"});
    tour.Look("banned");
}

/// Also those that no other test opens. One that refuses to load alone is a part of another.
TEST_P(HangarScreens, AreReadableInEachTemplate) {
    Take("--until menu");
    const engine::Path folder = engine::Resources::FindFolder() / "resources";
    for (const auto& file : std::filesystem::recursive_directory_iterator(folder)) {
        // The path below the folder without its extension, such as "Hangar/HangarController", is
        // the name by which Load finds a template.
        const std::string name = std::filesystem::relative(file, folder).replace_extension();
        // Whatever can't be read as a file, such as a folder, counts as empty text and is skipped
        // along with the templates that have no "Caption".
        if (!engine::ReadFile(file.path()).value_or("").contains("Caption") || name == "Hangar/HangarController")
            continue;
        engine::SceneObject& canvas = scenes.Root().Load("canvas: Canvas order=500\n  back: Dim color=ink");
        try {
            engine::SceneObject& shown = canvas.Load("shown: " + name);
            shown.SetActive(true);
            // No controller fills in the values here, so a number stands in for the first
            // placeholder, which would otherwise be shown as it is.
            for (ui::TextMesh* label : shown.GetAllBelow<ui::TextMesh>())
                label->SetText(engine::Replace(label->Text(), "%%0", "30"));
            tour.Look(name);
        } catch (const std::runtime_error&) {
            // A template that refuses to load must leave nothing behind. An error thrown later, by
            // SetActive or Look, finds the object in place and so fails the test here.
            EXPECT_FALSE(canvas.Below("shown")) << name;
        }
        canvas.DestroyNow();
    }
}

TEST_P(BattleScreens, AreReadable) {
    using enum Notifier::BonusType;
    Battle battle(GetParam(), Battle::Start::InBattle, Battle::Opponents::None, Battle::Ground::RealMaps);
    // A reference, so the changes reach the running battle. The player does nothing while the tour
    // looks, hence the long limit on inactivity.
    GameRules& rules = battle.Get<GameData>().rules;
    rules.respawnTime = 60;  // so that no countdown takes the table away
    rules.maxInactivityTime = 600;
    Tour tour;
    tour.LookInEachLanguage("HUD");
    battle.Take("--click btnQuickChat");
    tour.LookInEachLanguage("commands");
    battle.Take("--click btnChatHelpMe");
    Notifier::Instance->ShowOutOfMapNotify();
    // The function is called for each language, so that the notice is put together anew in the
    // language being looked at.
    tour.LookInEachLanguage("assist", [] { Notifier::ShowBonus_OnMySideAssistAtk("Kommandobuster"); });
    Notifier::Instance->StopOutOfMapNotify();
    for (const auto type : {Reload, GoldRush})
        tour.LookInEachLanguage("notice", [type] { Notifier::ShowBonus(type, 15); });
    BattleSettings::SetActive(true);
    tour.LookInEachLanguage("settings");
    BattleSettings::SetActive(false);

    StatTable::Rows rows;
    for (int place = 0; place < 10; ++place) {
        // The fourth row is the player's own, and the others get the ids 50 to 59 without 53.
        // Teams alternate, and scores fall from 9000 to 8991.
        const int id = place == 3 ? battle.Me().PlayerId() : 50 + place;
        rows.Set(id, std::make_shared<PlayerStat>(PlayerStat{
                         .playerId = id, .teamId = place % 2, .playerName = "Kommandobuster", .score = 9000 - place}));
    }
    using State = StatTable::TableState;
    for (const auto& [state, place] : {std::pair(State::Quit, "table"),
                                       {State::AfterDeath, "table after death"},
                                       {State::BattleEnd, "table at the end"},
                                       {State::ExitWaiting, "table on leaving"}})
        tour.LookInEachLanguage(place, [&, state] {
            // From the second language on the table still waits for the player to leave, so that
            // state is ended by "stay" before the table is shown again.
            if (StatTable::State() == State::ExitWaiting) battle.Take("--click btnStay");
            StatTable::Show(rows, state);
        });
    Dispatcher::Send(EventId::BattleEnd, EventInfo_I(int(EndBattleCause::ApplicationPaused)));
    tour.LookInEachLanguage("table after the game was minimized", [&] { StatTable::Show(rows, State::BattleEnd); });
    // Without this the test could pass by looking at a screen with no table on it.
    EXPECT_TRUE(StatTable::OnScreen());
    EXPECT_THAT(tour.Faults(), IsEmpty());
}

TEST_P(LessonScreens, AreReadable) {
    Pupil pupil(GetParam());
    Tour tour;
    pupil.Take("--until battle");
    pupil.Get<GameData>().rules.maxInactivityTime = 600;
    // The tutor has to be showing a message before its label can be given another text.
    pupil.AwaitMessageOf(Pupil::Lesson::move);
    tour.LookInEachLanguage("lesson", [] {
        // Chosen inside the function because LongestText reads the language that is set at the
        // moment, which changes from look to look.
        std::string text = LongestText("tutorialMessage");
        for (const char* key : {"%%0", "%%1", "%%2", "%%3", "%%4"}) text = engine::Replace(text, key, "W");
        Pupil::Tutor().LblTutorMessage().SetText(text);
    });
    EXPECT_THAT(tour.Faults(), IsEmpty());
}

TEST(HangarLessons, AreReadable) {
    // Each lesson gets a player and a tour of its own, so nothing is carried over and a fault is
    // reported under the lesson that caused it.
    for (const Tutorials lesson : {Tutorials::goToBattle, Tutorials::vehicleUpgrade, Tutorials::buyCamouflage}) {
        NewPlayer player(lesson);
        Tour tour;
        player.Take("--until menu --wait 2");
        tour.LookInEachLanguage("lesson " + engine::ToText(lesson));
        EXPECT_THAT(tour.Faults(), IsEmpty());
    }
}

// The squad window is opened while the lesson is on, and the tour looks at the two together.
TEST(HangarLessons, LieBehindTheSquadsWindow) {
    NewPlayer player(Tutorials::vehicleUpgrade);
    player.server.Configure(engine::Json::Parse(R"({"newProfile": {"Experience": 1200, "LastLevelUpAward": 30}})"));
    Tour tour;
    player.Take("--until menu --wait 2 --click btnSquad --wait 1");
    tour.Look("squad");
    EXPECT_THAT(tour.Faults(), IsEmpty());
}

// GoogleTest wants names that are unique and made of letters, digits and underscores, so the names
// of the enumerators serve as they are.
INSTANTIATE_TEST_SUITE_P(, HangarScreens, testing::ValuesIn(Tour::Languages()),
                         [](const auto& info) { return std::string(engine::NameOf(info.param)); });
INSTANTIATE_TEST_SUITE_P(, BattleScreens, testing::Values(Battle::Mode::Deathmatch, Battle::Mode::Team),
                         [](const auto& info) { return std::string(engine::NameOf(info.param)); });
INSTANTIATE_TEST_SUITE_P(, LessonScreens, testing::Values(Pupil::Hands::KeysAndMouse, Pupil::Hands::Touch),
                         [](const auto& info) { return info.param == Pupil::Hands::Touch ? "Touch" : "KeysAndMouse"; });
