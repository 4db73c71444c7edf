/*
 * Loads a pager with a handful of pages and checks which objects are visible, what is announced,
 * where Back leads and when queued pages and actions get their turn. The fixture opens the main
 * menu before each test, so a page history starts there. Hooks and subscribers append to one
 * string, which lets a single comparison check both the events and their order.
 */
#include "game/ui/pages/GUIPager.h"

#include "game/common/exchange/SignalManager.h"
#include "game/common/exchange/messages/HangarMessages.h"
#include "game/common/exchange/messages/PageMessages.h"
#include "game/common/exchange/messages/SoundMessages.h"
#include "game/ui/pages/ShowHideGUIPage.h"
#include "support/Game.h"

using namespace Novaru::Global::Messages;

namespace {
std::string story;

// Reports the active page from inside each hook. BeforeActivation still sees the page that is
// being left, Activated already sees the new one.
class PopUp : public engine::Component, public IQueueablePage {
    void OnWake() override { story += "wakes, "; }
    void BeforeActivation() override { story += "before " + GUIPager::ActivePageName() + ", "; }
    void Activated() override { story += "activated " + GUIPager::ActivePageName() + ", "; }
};

struct Pager : testing::Test, Game {
    void SetUp() override {
        // The object of Bonus is inactive, yet awakeOnLoad wakes it during loading. MainMenu and
        // Shop share topPanel, which has to stay visible when one follows the other.
        Load(R"(
pager: GUIPager doNotAddThisPagesToHistory=Secret
  pages
    MainMenu: Page objects=menu,topPanel
    Shop: Page objects=shop,topPanel
    Bank: Page objects=bank
    Secret: Page
    Bonus: Page objects=bonus queueablePage=bonus awakeOnLoad=true
  blackAlphaLayer active=false
  menu
  topPanel
  shop
  bank
  bonus active=false: PopUp)");
        RunUntil(GUIPager::HasInstance);
        GUIPager::ToMainMenu();
    }
    // Lists the visible children in the order of the document, not in the order they were switched
    // on. The container of the pages is left out because it is no page object.
    std::string Shown() const {
        std::string shown;
        for (auto* object : GUIPager::Instance->Owner().Children())
            if (object->IsActive() && object->Name() != "pages") shown += object->Name() + " ";
        return shown;
    }
};
}  // namespace

COMPONENT(PopUp);

TEST_F(Pager, ShowsOnePageAndAnnouncesItByMessageSignalAndVoice) {
    auto& broker = Get<Novaru::Exchange::IMessageBrokerGlobal>();
    // Drops what loading has written, such as the waking of the pop-up.
    story.clear();
    broker.Receive<VoiceRequiredMessage>().Subscribe(
        engine::On([](const VoiceRequiredMessage& voice) { story += fmt::format("voice {}, ", voice.VoiceEventId); }));
    SignalManager::Bus->Subscribe<PageChangedSignal>(engine::On(
        [](const PageChangedSignal& change) { story += "signal " + change.PrevPage + ">" + change.CurPage + ", "; }));
    broker.Receive<PageChangedMessage>().Subscribe(engine::On([](const PageChangedMessage& change) {
        story += "message " + change.PreviousPageName + ">" + change.ActivePageName + ", ";
    }));

    GUIPager::SetActivePage("Shop", {.ShowBlackAlphaLayer = true, .VoiceEventId = 4});
    // Asking for the page that is already open announces nothing and leaves the dark layer on.
    GUIPager::SetActivePage("Shop");
    // The order comes from the pager: the voice is last although its subscriber was added first.
    EXPECT_EQ(story, "message MainMenu>Shop, signal MainMenu>Shop, voice 4, ");
    EXPECT_EQ(Shown(), "blackAlphaLayer topPanel shop ");
}

TEST_F(Pager, GoesBackThroughThePagesThatWereAskedFor) {
    // Each case starts on the main menu, where the one before has ended. Visiting MainMenu in
    // between forgets Shop. In the last case Shop was opened from Secret, which is listed in
    // doNotAddThisPagesToHistory, and Back passes over Shop but returns to Secret.
    const std::pair<std::vector<std::string>, std::string> CASES[] = {
        {{"Shop", "Bank"}, "Shop MainMenu MainMenu "},
        {{"Shop", "MainMenu", "Bank"}, "MainMenu MainMenu MainMenu "},
        {{"Secret", "Shop", "Bank"}, "Secret MainMenu MainMenu "},
    };
    for (auto& [visited, wayBack] : CASES) {
        for (auto& page : visited) GUIPager::SetActivePage(page);
        std::string passed;
        // The third step is one more than the history holds and shows that Back stays on the main
        // menu.
        for (int i = 0; i < 3; ++i) passed += (GUIPager::Back(), GUIPager::ActivePageName() + " ");
        EXPECT_EQ(passed, wayBack);
    }
}

TEST_F(Pager, ServesPagesBeforeActionsAndOnlyOnTheMainMenu) {
    // Empties the story as well, so that the later comparison starts from nothing.
    EXPECT_EQ(std::exchange(story, ""), "wakes, ");
    GUIPager::SetActivePage("Shop");
    // The action is queued before the page, yet has to wait for it.
    GUIPager::EnqueueAction(engine::On([] { story += "action, "; }));
    GUIPager::EnqueuePage("Bonus");
    GUIPager::EnqueuePage("Nowhere");
    Get<Novaru::Exchange::IMessageBrokerGlobal>().Publish(OnReadyToStartWindowsQueueMessage{});
    RunFrames(5);
    // The queue has been started, but nothing leaves it while Shop is open.
    EXPECT_TRUE(GUIPager::QueueContainsPage("Bonus"));

    GUIPager::Back();
    RunFrames(5);
    // The action is still missing here, because the open pop-up holds it up.
    EXPECT_EQ(story, "before MainMenu, activated Bonus, ");
    GUIPager::Back();
    RunFrames();
    // Only the end is compared, since hooks may add to the story before the action.
    EXPECT_TRUE(story.ends_with("action, "));
    EXPECT_EQ(Logged("Pages doesn't have Nowhere page"), 1);
}

TEST_F(Pager, AnUnknownPageDoesNotLockThePlayerOutOfTheOneBefore) {
    GUIPager::SetActivePage("Nowhere");
    // Nothing is visible, as the old page was left although the new one does not exist. The main
    // menu must still open from this state.
    EXPECT_EQ(Shown(), "");
    GUIPager::ToMainMenu();
    EXPECT_EQ(Shown(), "menu topPanel ");
    // Only one pager can serve at a time: the object of a second one ends up inactive.
    EXPECT_FALSE(Load("second: GUIPager\n  pages\n    Shop: Page").IsActive());
}

TEST(ShowHideGUIPage, IsPutInPlaceAndHiddenOnceTheTextsAreThere) {
    Game game;
    auto& page = game.Load("page at=900,0: ShowHideGUIPage defaultPagePosition=10,20,0");
    game.Get<Novaru::Exchange::IMessageBrokerGlobal>().Publish(AfterLocalizationLoadMessage{});
    EXPECT_EQ(page.Position(), glm::vec3(10, 20, 0));
    EXPECT_FALSE(page.IsActive());
    // Moves the page away again, so that the next call has to place it as well as show it.
    page.SetPosition({});
    page.Get<ShowHideGUIPage>()->MoveToDefaultPositionAndShow();
    EXPECT_EQ(page.Position(), glm::vec3(10, 20, 0));
    EXPECT_TRUE(page.IsActive());
}
