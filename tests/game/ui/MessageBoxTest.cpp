/*
 * Asks questions through MessageBox, answers them by tapping the buttons or holding Escape, and
 * compares the answers and the text that is left on the screen. Boxes are shown one at a time and
 * the others wait in line, so many tests put a second box behind the first and check what closing
 * the first brings up. The fixture runs the game until its options are there and collects the
 * answers. The last test drives a game of its own with command line options.
 */
#include "game/ui/messagebox/MessageBox.h"

#include "game/common/localization/LocalizationLanguage.h"
#include "game/common/localization/Localizer.h"
#include "game/features/loading/NovaruSplashScreen.h"
#include "game/ui/pages/GUIPager.h"
#include "support/Game.h"

using namespace Novaru::MessageBox;
using enum MessageBoxType;

namespace {
struct MessageBoxes : testing::Test, Game {
    void SetUp() override { Until("options"); }
    // The callback keeps its own copy of the text, since it may run long after this call, and
    // notes it with the answer, as in "A Yes, ".
    void Ask(MessageBoxType type, const std::string& text) {
        MessageBox::Show(type, text, engine::On([this, text](MessageBoxAnswer answer) {
                             answers += fmt::format("{} {}, ", text, engine::NameOf(answer));
                         }));
    }
    // Asks IsShown first and touches the instance only if a box is there.
    static std::string Text() { return MessageBox::IsShown() ? MessageBox::Instance->Data().text : "hidden"; }
    std::string answers;
};
}  // namespace

TEST_F(MessageBoxes, ComeOneAfterTheOtherAndEachTextOnce) {
    Ask(Question, "A");
    Ask(Info, "B");
    // Dropped, because the same text is already on the screen. Otherwise a third box would follow
    // B.
    Ask(Question, "A");
    EXPECT_FALSE(NovaruSplashScreen::IsShowed());
    Tap("btnYes");
    EXPECT_EQ(Text(), "B");
    Tap("okButton");
    EXPECT_EQ(Text(), "hidden");
    // The only button of an Info box answers No.
    EXPECT_EQ(answers, "A Yes, B No, ");
}

TEST_F(MessageBoxes, ACallbackMayAskTheSameAgain) {
    // The same text counts as a repetition only while its box is open or waiting. When the
    // callback runs, the first box no longer counts, so the new question is accepted.
    MessageBox::Show({.text = "Again?", .callback = engine::On([this] { Ask(Question, "Again?"); })});
    Tap("okButton");
    EXPECT_EQ(Text(), "Again?");
    Tap("btnNo");
    EXPECT_EQ(answers, "Again? No, ");
}

TEST_F(MessageBoxes, AnAwaitedQuestionGoesOnWithTheAnswerAndARepeatedOneEnds) {
    // The string comes as a parameter and not as a capture, because the coroutine keeps its
    // parameters for as long as it lives. A flow that is still waiting when the test ends can thus
    // write to the string.
    const auto ask = [](std::shared_ptr<std::string> heard) -> engine::Flow {
        // Writes when the flow ends in whatever way, even if the question was never answered.
        const engine::Finally ended([heard] { *heard += "ended, "; });
        *heard += co_await MessageBox::Ask("Quit?") ? "yes, " : "no, ";
    };
    const auto heard = std::make_shared<std::string>();
    for (const char* button : {"btnYes", "btnNo"}) {
        ask(heard);
        // The repeated question ends at once without yes or no, while the first one waits on. One
        // round with btnYes therefore gives "ended, yes, ended, ".
        ask(heard);
        Tap(button);
        RunFrames();
    }
    EXPECT_EQ(*heard, "ended, yes, ended, ended, no, ended, ");
    ask(heard);  // and one that is open when the game ends
}

TEST_F(MessageBoxes, AHardOneIsTakenAwayByCodeEvenWhileItWaits) {
    Ask(Hard, "Wait");
    // A hard box has no button, so the player cannot close it.
    EXPECT_FALSE(scenes.Find("okButton") || scenes.Find("btnYes"));
    MessageBox::HideHardMessage();
    Ask(Info, "News");
    Ask(Hard, "Wait");
    // Here the hard box is still waiting behind the news. It must leave the line, or it would come
    // up after the tap.
    MessageBox::HideHardMessage();
    Tap("okButton");
    EXPECT_EQ(Text(), "hidden");
    // A hard box that is taken away does not call its callback.
    EXPECT_EQ(answers, "News No, ");
}

TEST_F(MessageBoxes, AHardOneIsTakenAwayAlsoFromInsideTheCallbackOfAnother) {
    // The callback runs while one box closes and the next is about to come, and the waiting box
    // must be gone before it gets its turn.
    MessageBox::Show({.text = "News", .callback = engine::On([] { MessageBox::HideHardMessage(); })});
    Ask(Hard, "Wait");
    Tap("okButton");
    EXPECT_EQ(Text(), "hidden");
}

TEST_F(MessageBoxes, ATextLongerThanTheScreenScrollsInLettersOfTheUsualSize) {
    // The second text has no space at which a line could be broken.
    for (const std::string piece : {"Connection lost. ", "x"}) {
        std::string text;
        while (text.size() < 3000) text += piece;
        Ask(Info, text);
        auto& area = *MessageBox::Instance->Owner().GetBelow<ui::ScrollArea>();
        // The plate stays below 1000 while the content is longer than 3000, so the text scrolls
        // and is not squeezed in.
        EXPECT_LT(MessageBox::Instance->Owner().Below("plate")->Size().y, 1000);
        EXPECT_GT(area.ContentLength(), 3000);
        // The text starts at its beginning, and the swipe has to move it.
        EXPECT_EQ(area.Value(), 0);
        Swipe(area.Owner(), {0, 300});
        EXPECT_GT(area.Value(), 0);
        Tap("okButton");
        EXPECT_EQ(Text(), "hidden");
    }
}

TEST_F(MessageBoxes, ACriticalOneQuitsWithoutAnAnswer) {
    Ask(Critical, "Trouble");
    Tap("okButton");
    RunUntil([this] { return IsQuitting(); });
    EXPECT_EQ(answers, "");
}

TEST_F(MessageBoxes, HaveCaptionsWhileTheLanguageIsStillBeingRead) {
    Get<Localizer>().SetLanguage(Localizer::LocalizationLanguage::Korean);
    Ask(Question, "?");
    // No frame is run after the change of language, so the caption cannot depend on the texts
    // having been read.
    EXPECT_EQ(Find("btnNo").GetBelow<ui::TextMesh>()->Text(), "아니요");
}

TEST_F(MessageBoxes, GiveTheDarkeningBackOnlyToThePageThatHadIt) {
    auto& darkening =
        *Load("pager: GUIPager\n  pages\n    Shop: Page\n    Bank: Page\n  blackAlphaLayer").Child("blackAlphaLayer");
    GUIPager::SetActivePage("Shop", {.ShowBlackAlphaLayer = true});
    Ask(Info, "A");
    Tap("okButton");
    // Shop had the dark layer before the box came, so it is still there after the box.
    EXPECT_TRUE(darkening.IsActive());
    Ask(Info, "B");
    // The page changes beneath the open box. The layer belonged to Shop, so closing the box over
    // Bank leaves it off, even though Bank asked for one too.
    GUIPager::SetActivePage("Bank", {.ShowBlackAlphaLayer = true});
    Tap("okButton");
    EXPECT_FALSE(darkening.IsActive());
}

TEST(MessageBox, EscapeSaysNoToAQuestionAndLeavesThePageBelow) {
    Game game;
    game.Veteran().Take("--until menu --hold Escape 0.1");
    EXPECT_TRUE(MessageBox::IsShown());  // whether to quit
    // The same key now answers No instead of opening another question, and the game goes on.
    game.Take("--hold Escape 0.1");
    EXPECT_FALSE(MessageBox::IsShown());
    EXPECT_EQ(GUIPager::ActivePageName(), "MainMenu");

    game.Take("--click btnSettings");
    MessageBox::Show(Info, "News");
    // Escape closes the box only. Had it reached the page as well, Settings would have been left.
    game.Take("--wait 0.5 --hold Escape 0.1");
    EXPECT_FALSE(MessageBox::IsShown());
    EXPECT_EQ(GUIPager::ActivePageName(), "Settings");
}
