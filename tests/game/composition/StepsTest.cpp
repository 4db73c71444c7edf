/*
 * Tests the steps with which a script plays the game: reading, clicking, holding keys, typing and
 * waiting. Small components are placed in scenes written as text, record what reaches them, and
 * mostly report it through StatusLines, which Read lists among the texts and buttons. A step that
 * can't be taken throws, and the tests compare the message. The last test feeds the parser
 * arbitrary input.
 */
#include "engine/input/Input.h"
#include "game/common/status/IStatusSource.h"
#include "game/composition/steps/Script.h"
#include "game/ui/pages/GUIPager.h"
#include "support/Fuzz.h"
#include "support/Game.h"

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::ThrowsMessage;

namespace {
/// Reports what was clicked, and for how many frames the left mouse button was held.
class StepWitness : public engine::Component, public IStatusSource {
public:
    std::vector<std::string> StatusLines() const override {
        return {fmt::format("witness: clicked={} held={}", _clicked, _heldFrames)};
    }

protected:
    // Adds 1 in each frame in which the button is down, since a bool counts as 0 or 1.
    void OnFrame() override { _heldFrames += engine::Input::Current().IsHeld(engine::Key::MouseLeft); }

private:
    void OnClick(ui::TouchItem::Sender item) { _clicked += item->Name(); }

    std::string _clicked;
    int _heldFrames = 0;
};

/// Three coins, one after the other.
class Purse : public engine::Component, public IStatusSource {
public:
    std::vector<std::string> StatusLines() const override { return {fmt::format("purse: {}", _taken)}; }

private:
    // After the first and second click 1 < 3 and 2 < 3 keep the coin active. The third makes it 3
    // < 3, and the coin disappears.
    void TakeOne(ui::TouchItem::Sender coin) { coin->Owner().SetActive(++_taken < 3); }

    int _taken = 0;
};

/// Needs a few frames to do what a click asks for.
class Ponderer : public engine::Component {
public:
    bool hasActed = false;

private:
    // Two frames pass between the click and hasActed, so whoever checks sooner still finds false.
    engine::Flow OnClick() {
        for (int frame = 0; frame < 2; ++frame) co_await engine::NextFrame();
        hasActed = true;
    }
};

// "cover" has the same centre as "covered" and is larger, so no click can reach the latter. "far"
// lies well down a list that shows 200 of its 2000 units, so it must be scrolled to.
constexpr auto PAGE = R"(page: StepWitness
  title at=0,400: TextMesh text="^cf00fRed ^^"
  hidden active=false size=100,100: TouchItem click=OnClick
  covered at=600,0 size=100,100: TouchItem click=OnClick
  cover at=600,0 size=300,300: TouchItem click=OnClick
  list size=200,200: ScrollArea vertical=true
    content size=200,2000
      far at=0,-900 size=200,100: TouchItem click=OnClick
        label: TextMesh text=Far)";

auto FailsWith(const std::string& text) { return ThrowsMessage<std::exception>(HasSubstr(text)); }
}  // namespace

COMPONENT(StepWitness, OnClick);
COMPONENT(Purse, TakeOne);
COMPONENT(Ponderer, OnClick);

TEST(Steps, ReadClickAndHoldAsAPlayerWould) {
    Game game;
    game.Show(PAGE);
    // The colour code is dropped and "^^" is read as one "^". The hidden and the covered item are
    // missing, while "far" is listed although its label isn't in view yet.
    EXPECT_THAT(game.Read(),
                ElementsAre("page: ", "text: Red ^", "button: cover", "button: far", "witness: clicked= held=0"));
    game.Take("--click far --hold Mouse0 1");
    // The label can be read now because the click scrolled to it. One second of holding makes 50
    // frames of 0.02 seconds.
    EXPECT_THAT(game.Read(), testing::IsSupersetOf({"text: Far", "witness: clicked=far held=50"}));
}

TEST(Steps, ClickAwayTakesWhatComesUntilNothingDoes) {
    Game game;
    game.Show(R"(page: Purse
  coin size=100,100: TouchItem click=TakeOne)");
    // The first step clicks until the coin is gone, after three times. The second finds none,
    // which is no error, and the count stays at 3.
    EXPECT_THAT(game.Take("--click-away coin --click-away coin").Read(), Contains("purse: 3"));
}

TEST(Steps, AClickHasTimeToActThoughASingleFrameLastsASecond) {
    Game game;
    auto& ponderer = *game.Show("page size=100,100: Ponderer, TouchItem click=OnClick").Get<Ponderer>();
    // Each frame lasts a whole second here, so a click that waited for a span of time alone could
    // return before the Ponderer's two frames have passed.
    steps::Player player({[&] { game.loop.RunFrameAhead(1); }, {}, {}});
    player.Click("page");
    EXPECT_TRUE(ponderer.hasActed);
}

TEST(Steps, SayWhyOneCannotBeTaken) {
    Game game;
    game.Show(PAGE);
    // Disabled so that the list below has three kinds of unclickable items: covered, hidden and
    // switched off.
    game.Find("far").Get<ui::TouchItem>()->SetEnabled(false);
    for (auto [steps, reason] : {std::pair("--click covered", "covered cannot be clicked; these can: cover"),
                                 {"--click hidden", "hidden cannot be clicked"},
                                 {"--click far", "far cannot be clicked"},
                                 {"--type Joe", "no text field has the focus"},
                                 {"--hold Any 1", "--hold cannot be \"Any\""},
                                 {"--hold W", "--hold needs its KEY SECONDS"},
                                 {"--wait -1", "--wait cannot be \"-1\""},
                                 {"--fly", "there is no step --fly"}})
        EXPECT_THAT([&] { game.Take(steps); }, FailsWith(reason));
}

TEST(Steps, TheMenuIsReachedAnewOrByAQueuedPopUp) {
    Game game;
    EXPECT_THAT(game.Veteran().Take("--until menu --click btnSettings").Read(), Contains("page: Settings"));
    // The menu was reached before, and that doesn't count again, so this wait runs into its limit.
    EXPECT_THAT([&] { game.Take("--until menu --timeout 2"); }, FailsWith("2 seconds ran out before the stage menu"));
    GUIPager::EnqueuePage("Settings");
    // Escape closes the settings, and the page queued above then opens over the menu, which the
    // wait accepts as having arrived.
    EXPECT_THAT(game.Take("--hold Escape 0.1 --until menu --timeout 2").Read(), Contains("page: Settings"));
}

TEST(Steps, TypingReplacesTheTextOfTheFocusedField) {
    Game game;
    auto& field = *game.Show("name: TextField").Get<ui::TextInput>();
    field.SetText("Recruit");
    // The quotes keep the two words together as one value. The click comes first because typing
    // needs a field with the focus.
    game.Take(R"(--click name --type "Old Joe")");
    EXPECT_EQ(field.Text(), "Old Joe");
}

TEST(Steps, ARefusedSceneEndsAWaitAtOnce) {
    Game game;
    const auto loadBroken = [&] { game.scenes.Load("broken", engine::Template::FromText("broken", "a: NoSuchThing")); };
    loadBroken();
    EXPECT_THAT([&] { game.Take("--wait 100"); }, FailsWith("NoSuchThing"));
    // Loaded a second time because the first error was already thrown by the wait above.
    loadBroken();
    EXPECT_THAT([&] { game.Until("menu"); }, FailsWith("NoSuchThing"));
    // Both waits together took less than a second of game time, so neither sat out its full span.
    EXPECT_LT(engine::Time().unscaled, 1);
}

TEST(Steps, AClickThatNobodyListensToIsLogged) {
    Game game;
    game.Show("page: GUIController\n  btnLost size=100,100: TouchItem click=ButtonClick");
    EXPECT_EQ(game.Take("--click btnLost").Logged("Nobody listens to the click on btnLost"), 1);
}

// Any input must either parse or be refused with an invalid_argument that has a message. Another
// type of exception isn't caught here and counts as a failure.
FUZZ(Steps, Parse, R"(--timeout 5 --until menu --click btnSettings --type "Old Joe" --wait 0.5 --read)") {
    try {
        steps::Script::Parse(input);
    } catch (const std::invalid_argument& refusal) {
        EXPECT_STRNE(refusal.what(), "");
    }
}
