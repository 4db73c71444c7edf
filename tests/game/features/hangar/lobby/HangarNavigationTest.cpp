/*
 * Covers the ways between the hangar's pages: buttons, the Back key, calls to the navigation and
 * messages on the hangar's own broker. The tests start from the main menu, trigger one of these
 * and compare the page reached, often with the sounds, the voice or the bank's tab that go with
 * it. Questions in message boxes stand between some of the pages, so their tests answer with a
 * button before they look at the page. The conductor's tests also record which feature a message
 * was passed on to.
 */
#include "game/features/hangar/lobby/HangarNavigation.h"

#include "InHangar.h"
#include "engine/input/Input.h"
#include "game/common/exchange/messages/HangarBrokerMessages.h"
#include "game/features/events/Dispatcher.h"
#include "game/features/hangar/terms/AcceptBox.h"
#include "game/features/loading/NovaruSplashScreen.h"
#include "game/state/config/rules/SquadParameters.h"
#include "game/ui/messagebox/MessageBox.h"
#include "platform/Browser.h"
#include "support/FakeAds.h"
#include "support/FakeGamesService.h"

using namespace Novaru::Global::Messages;
using namespace Novaru::Hangar::Messages;
using namespace Novaru::MessageBox;
using Novaru::Core::Prices::Common::PriceCurrency;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {
/// Notes what the conductor asks of the features.
struct Features : FakeGamesService {
    void ShowAchievementsUI() override { calls += "achievements;"; }
    void ShowLeaderboardUI() override { calls += "leaderboard;"; }
    // Names are appended in the order of the calls, so one comparison checks order and number
    // together.
    std::string calls;
};

/// The main menu, with the pages that lie behind it and a bank's tabs.
struct Navigating : InHangar {
    void SetUp() override {
        FakeAds::Use(*this);
        Play("menu");
        UsePages({"Chat", "WheelOfFortune", "QuitGame", "Settings", "BattleSettings", "EnterName", "Quests", "Bank",
                  "VipAccountShop", "Armory", "VehicleShopWindow", "PatternShop", "DecalShop", "BattleInterface",
                  "EULA", "MoreGames"});
    }
    void PressBack() {
        // The tap takes effect in the frames that follow, so the page must not be read before they
        // have run.
        engine::Input::Current().Player().Tap("Back");
        RunFrames(3);
    }
    void Answer(std::string_view button) {
        Run(0.5);
        Tap(button);
        RunFrames();
    }
    static ui::ToggleGroup& BankTabs() { return Bank::Instance->TabsGroup(); }
    template <class Message> void Tell(const Message& message) {
        Get<Novaru::Exchange::IMessageBrokerHangar>().Publish(message);
    }
};

struct HangarConductor : Navigating {
    Features& features = services.Bind<Features>();
};
}  // namespace

TEST_F(Navigating, PressingBackOnAsTheOverlayGoesLeavesNoPage) {
    GUIPager::SetActivePage("Settings");
    // Back is ignored under the overlay and also right after it has gone, so a player who keeps
    // pressing does not leave the page unawares. Half a second later it works.
    for (const bool isCovered : {true, false}) {
        NovaruSplashScreen::SetActive(isCovered);
        PressBack();
        EXPECT_EQ(Page(), "Settings");
    }
    Run(0.5);
    PressBack();
    EXPECT_EQ(Page(), "MainMenu");
}

TEST_F(Navigating, ButtonsLeadToTheirPages) {
    struct Case {
        std::string button, page;
        Sound sound;
        int voice;
        bool isDark;
    };
    const auto& voices = Heard<VoiceRequiredMessage>();
    // A voice of -1 stands for a button without one. Since the last message is compared, the 45
    // left by btnWeapon would make btnBank fail if it sent nothing new. btnCannon has its sound
    // but stays on the main menu.
    for (const Case& each : {Case{"btnShopWindow", "VehicleShopWindow", Sound::SoldierSelect, 38, false},
                             {"btnArmory", "Armory", Sound::CheckBox, 40, false},
                             {"btnPattern", "PatternShop", Sound::PatternSelect, 41, false},
                             {"btnWeapon", "DecalShop", Sound::DecalSelect, 45, false},
                             {"btnBank", "Bank", Sound::Common, -1, true},
                             {"btnVipShop", "VipAccountShop", Sound::Common, -1, true},
                             {"btnCannon", "MainMenu", Sound::TabSelectSound, -1, false}}) {
        SCOPED_TRACE(each.button);
        EXPECT_THAT(SoundsOf([&] { Click(each.button); }), ElementsAre(each.sound));
        EXPECT_EQ(std::tuple(Page(), voices.back().VoiceEventId, GUIPager::BlackAlphaLayer()->IsActive()),
                  std::tuple(each.page, each.voice, each.isDark));
        // Goes back through the page's own button, so the next case starts on the main menu and
        // the way back is tested as well.
        if (each.page != "MainMenu") Click("btnBack");
        EXPECT_EQ(Page(), "MainMenu");
    }
    EXPECT_THAT(SoundsOf([this] { Click("btnSettings"); }), ElementsAre(Sound::Common, Sound::TabSelectSound));
    EXPECT_TRUE(Page() == "Settings" && GUIPager::BlackAlphaLayer()->IsActive());
}

TEST_F(Navigating, BackAsksOnTheMainMenuAndNoComesBack) {
    EXPECT_THAT(SoundsOf([this] { PressBack(); }), ElementsAre(Sound::Back, Sound::Back));
    // The name in the question is wrapped in a colour code: ^C with eight hexadecimal digits
    // before it and a bare ^C after it.
    EXPECT_THAT(MessageBox::Instance->Data().text, testing::ContainsRegex("quit \\^C[0-9A-F]{8}Marrowgate\\^C"));
    Run(.5);
    PressBack();
    EXPECT_EQ(Page(), "MainMenu") << "Back says no, too";

    PressBack();
    EXPECT_EQ(Page(), "QuitGame");
    Answer("btnNo");
    EXPECT_EQ(Page(), "MainMenu");
    EXPECT_FALSE(IsQuitting() || MessageBox::IsShown());
}

TEST_F(Navigating, YesQuitsAfterTheAdvertisement) {
    PressBack();
    Answer("btnYes");
    EXPECT_EQ(FakeAds::interstitials, 1);
    // The answer alone does not quit; the game has to wait until the advertisement is closed.
    EXPECT_FALSE(IsQuitting());
    // A folder that is not empty takes the place of the file for the reminders, so writing them
    // fails. The error must be logged and must not keep the game from quitting.
    std::filesystem::create_directories(DataFolder() / "reminders.json/in the way");
    FakeAds::Close();
    EXPECT_TRUE(IsQuitting());
    EXPECT_EQ(Logged("[QuitGame] Push notifications error: "), 1);
}

TEST_F(Navigating, YesQuitsWhenTheAdvertisementFails) {
    // Show throws, so no closing will ever be reported, and the game has to quit without waiting
    // for it.
    FakeAds::isBroken = true;
    PressBack();
    Answer("btnYes");
    EXPECT_TRUE(IsQuitting());
}

TEST_F(Navigating, YesQuitsAtOnceWithoutAdvertisements) {
    Get<GameData>().adsFree = true;
    PressBack();
    Answer("btnYes");
    EXPECT_TRUE(IsQuitting());
    EXPECT_EQ(FakeAds::interstitials, 0);
}

TEST_F(Navigating, WhatTheBackKeyDoesDependsOnThePage) {
    struct Case {
        std::string page;
        bool hasBox, isBuying;
        std::string then;
    };
    // Back leads from BattleSettings to Settings rather than to the main menu, and EnterName
    // cannot be left with it. An open box holds the player on Quests but does not prevent the
    // question on the main menu, whereas a purchase being saved does.
    for (const Case& each : {Case{"Quests", false, false, "MainMenu"},
                             {"Quests", true, false, "Quests"},
                             {"EnterName", false, false, "EnterName"},
                             {"BattleSettings", false, false, "Settings"},
                             {"MainMenu", false, true, "MainMenu"},
                             {"MainMenu", true, false, "QuitGame"}}) {
        // Clears the pages of the case before, since where Back leads depends on the pages already
        // passed.
        GUIPager::ToMainMenu();
        GUIPager::SetActivePage(each.page);
        if (each.hasBox) MessageBox::Show(MessageBoxType::Hard, "Wait");
        Hangar().isWaitingForSaving = each.isBuying;
        PressBack();
        EXPECT_EQ(Page(), each.then) << each.page << each.hasBox << each.isBuying;
        // A box left open would decide the outcome of the next case too.
        MessageBox::HideHardMessage();
    }
}

TEST_F(Navigating, TheBackKeyDoesNotGetPastTheTerms) {
    AcceptBox::Show();
    std::vector<std::string> pages;
    Get<platform::Browser>().onOpen.Add(engine::On([&](const std::string& address) { pages.push_back(address); }));
    // Both links open in the browser while the terms stay in place, so reading them is no way
    // around accepting them.
    Take("--click btnEula --click btnPrivacy");
    EXPECT_THAT(pages, testing::ElementsAre(testing::EndsWith("/eula"), testing::EndsWith("/privacy")));
    // Back asks whether to quit instead of closing the terms and letting the player into the
    // hangar.
    PressBack();
    EXPECT_TRUE(Page() == "QuitGame" && MessageBox::IsShown());
}

TEST_F(Navigating, BackIsHeldForAMomentAfterAnInstall) {
    GUIPager::SetActivePage("Quests");
    // The event blocks Back for a moment. The first press falls into that time and is lost, and
    // the second, a tenth of a second later, goes through.
    Dispatcher::Send(EventId::WeaponWeared, EventInfo_B(true));
    PressBack();
    EXPECT_EQ(Page(), "Quests");
    Run(0.1);
    PressBack();
    EXPECT_EQ(Page(), "MainMenu");
}

TEST_F(Navigating, TheBankOpensOnTheCurrencysTab) {
    const ui::ToggleGroup& tabs = BankTabs();
    const auto& voices = Heard<VoiceRequiredMessage>();
    Hangar().Navigation().GoToBank(PriceCurrency::Silver, true, true);
    EXPECT_EQ(std::tuple(Page(), tabs.Index(), voices.at(0).VoiceEventId), std::tuple("Bank", 0, 37));
    // A currency the navigation does not know is logged and still opens a tab, here the one with
    // index 1.
    Hangar().Navigation().GoToBank(PriceCurrency(7));
    EXPECT_EQ(std::pair(tabs.Index(), Logged("Unknown currency!")), std::pair(1, 1));
}

TEST_F(Navigating, TheVipShopIsEnteredOnlyOnYes) {
    const ui::ToggleGroup& tabs = BankTabs();
    std::string answers;
    for (const char* button : {"btnNo", "btnYes"}) {
        // The callbacks write down the page at the time they run. Both find MainMenu, so on yes
        // the callback comes before the shop is opened.
        Hangar().Navigation().NavigateToVipShop(true, engine::On([&] { answers += "no on " + Page(); }),
                                                engine::On([&] { answers += ", yes on " + Page(); }));
        Answer(button);
    }
    EXPECT_EQ(answers, "no on MainMenu, yes on MainMenu");
    EXPECT_EQ(std::tuple(Page(), tabs.Index()), std::tuple("VipAccountShop", 1));

    Hangar().Navigation().VipShop(HangarNavigation::DesiredItem::Decal);
    EXPECT_EQ(MessageBox::Instance->Data().text, "This weapon is locked. For VIP players only. Go to the VIP shop?");
}

TEST_F(Navigating, ASquadNeedsItsLevelAndItsPrice) {
    // A reference to the live rules, so every assignment below holds for the next click. Fields
    // that an assignment leaves out return to their defaults, which also drops a price set before.
    SquadParameters& rules = Get<GameData>().SquadSettings;
    rules = {.isEnabled = true, .playerLevel = 9};
    Click("btnSquad");
    EXPECT_THAT(MessageBox::Instance->Data().text, HasSubstr("level 9"));
    Answer("okButton");

    rules = {.isEnabled = false};
    Click("btnSquad");
    // Asks one gold more than the player has, so the price alone stands in the way.
    rules = {.isEnabled = true, .price = ProfileInfo::Price(Profile().Gold() + 1, PriceCurrency::Gold)};
    Click("btnSquad");
    Run(0.5);
    // Too low a level, squads switched off and too high a price: none of the three may have sent a
    // request.
    EXPECT_EQ(server.Count("/platoons/add/platoon"), 0);
    rules.price.reset();
    // The second click comes while the first is still being dealt with, and must not create
    // another squad.
    Click("btnSquad");
    Click("btnSquad");
    Run(0.5);
    EXPECT_EQ(server.Count("/platoons/add/platoon"), 1);
}

TEST_F(HangarConductor, TheRightPanelLeadsToKitsVipAndQuests) {
    using Button = RightPanelButtonsMessage::ButtonType;
    const ui::ToggleGroup& tabs = BankTabs();
    std::vector<std::string> pages;
    // Sends every button there is. One that makes no sound is taken to lead nowhere and is left
    // out of the list.
    for (Button button : engine::ValuesOf<Button>()) {
        const auto sounds = SoundsOf([&] { Tell(RightPanelButtonsMessage{button}); });
        if (!sounds.empty()) pages.push_back(fmt::format("{} {} {}", engine::NameOf(button), Page(), tabs.Index()));
    }
    // The number is the bank tab at that moment, not one the button chose: Chat still shows the 3
    // of btnBaseKit, and the pages after btnBuyVip its 1.
    EXPECT_THAT(pages,
                ElementsAre("btnBaseKit Bank 3", "btnChat Chat 3", "btnBuyVip VipAccountShop 1",
                            "btnMoreGames MoreGames 1", "btnWheelOfFortune WheelOfFortune 1", "btnQuests Quests 1"));
}

TEST_F(HangarConductor, TheResultsCloseOnTheMainMenuWithTheNewLevel) {
    const auto closeResults = [this](bool hasMoney) {
        // Leaves the main menu first, so that arriving there can be put down to the message.
        GUIPager::SetActivePage("Quests");
        return SoundsOf([&] { Tell(AfterBattleStatisticPageMessage{.PlayMoneySound = hasMoney}); });
    };
    // Brings the experience up to the threshold of the next level. Closing the results has to
    // refresh the label, which then reads 2.
    Profile().SetExperience(Profile().NextExperience());
    EXPECT_THAT(closeResults(true), ElementsAre(Sound::Common, Sound::Buying));
    EXPECT_THAT(closeResults(false), ElementsAre(Sound::Common));
    EXPECT_EQ(std::tuple(Page(), Text("lblUserLevel")), std::tuple("MainMenu", "2"));
}

TEST_F(HangarConductor, OpensTheClansAndListensOnlyInTheHangar) {
    std::string opened;
    Get<platform::Browser>().onOpen.Add(engine::On([&](const std::string& address) { opened = address; }));
    GUIPager::SetActivePage("Quests");
    Tell(FromStatisticsPageMessages{FromStatisticsPageMessages::ButtonType::btnClans});
    // The address does not open within the same call, so the test runs on until it arrives.
    RunUntil([&] { return opened.contains("searchClans"); });
    EXPECT_EQ(Page(), "MainMenu");

    Tell(TestMessage{TestMessageBody01{true}});
    // The same message is sent once in the hangar and once after leaving it. A single line in the
    // log shows that the conductor stopped listening.
    Leave();
    Tell(TestMessage{TestMessageBody01{true}});
    EXPECT_EQ(Logged("[UseCasesConductorHangar] Test Message 01 TestBool:True"), 1);
}

TEST_F(HangarConductor, PassesVideosAndGamesServicesOnToTheirFeatures) {
    using namespace Novaru::Core::Enums;
    // Every placement and every button goes through, so a value that wrongly reached a feature
    // would add a call or an offer to the lists checked below.
    for (GamePlacementID placement : engine::ValuesOf<GamePlacementID>())
        Tell(FromRewardedVideoControllerMessage{placement, AdsType::Rewarded, true});
    for (auto button : engine::ValuesOf<FromHangarDeliverBoxMessage::ButtonType>())
        Tell(FromHangarDeliverBoxMessage{button});
    for (auto button : engine::ValuesOf<FromStatisticsPageMessages::ButtonType>())
        Tell(FromStatisticsPageMessages{button});
    Tell(AfterBattleStatisticPageMessage{AfterBattleStatisticPageMessage::ButtonType::btnGetDoubleReward, false});
    EXPECT_EQ(features.calls, "achievements;leaderboard;");
    EXPECT_THAT(FakeAds::offers, ElementsAre(AdsRewardType::ModuleDeliver, AdsRewardType::BattleX2));
    EXPECT_FALSE(Hangar().Owner().Below("moduleWindow")->Below("lblDescription")->IsActive());
}
