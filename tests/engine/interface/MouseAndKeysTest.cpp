#include "engine/input/Input.h"
#include "support/Stage.h"

using engine::Key;

namespace {
struct Field : testing::Test, Stage {
    Field() { Tap(input.Owner()); }
    void Press(std::initializer_list<Key> keys) {
        for (Key key : keys)
            for (bool isHeld : {true, false}) Get<engine::Input>().ReportKey(key, isHeld);
    }
    ui::TextInput& input = *Show("name: TextField longest=6 text=Имя").Get<ui::TextInput>();
    ui::Interface& interface = Get<ui::Interface>();
};
}  // namespace

TEST_F(Field, EditsAtTheCaret) {
    const struct {
        std::initializer_list<Key> keys;
        std::string_view typed, text;
    } CASES[] = {{{Key::LeftArrow}, "-", "Им-я"},
                 {{Key::Home, Key::LeftArrow, Key::Backspace, Key::Delete}, "^", "^м-я"},
                 {{Key::RightArrow, Key::Backspace}, "", "^-я"},
                 {{Key::End, Key::RightArrow, Key::Delete}, "!", "^-я!"},
                 {{Key::Home}, "12345", "12^-я!"}};
    for (const auto& [keys, typed, text] : CASES) {
        Press(keys);
        interface.Type(typed);
        EXPECT_EQ(input.Text(), text);
    }
    EXPECT_EQ(Find("caret").Position().x, input.Owner().Below<ui::TextMesh>("label").Measure("12").x);
}

TEST_F(Field, ReplacesASelectionButNotByCharactersWithoutAFont) {
    interface.Edit(ui::EditKey::SelectAll);
    interface.Type("😀\n\xFF");
    EXPECT_EQ(input.Text(), "Имя");
    EXPECT_TRUE(scenes.Find("selection"));
    interface.Type("a😀\t兵");
    EXPECT_EQ(input.Text(), "a兵");
    EXPECT_FALSE(scenes.Find("selection"));
}

TEST_F(Field, TabGoesToTheNextOneThatCanBePressedAndRoundAtTheEnd) {
    auto& next = *Show("mail: TextField at=0,-100").Get<ui::TextInput>();
    Show("off: TextField at=0,-200").Get<ui::TextInput>()->SetEnabled(false);
    Press({Key::Tab});
    EXPECT_TRUE(next.HasFocus() && !input.HasFocus());
    Press({Key::Tab});
    EXPECT_TRUE(input.HasFocus());
    Get<engine::Input>().ReportKey(Key::LeftShift, true);
    Press({Key::Tab});
    EXPECT_TRUE(next.HasFocus());
}

TEST_F(Field, TakesNoKeysUnderADialog) {
    Show("dialog: Dim");
    interface.Type("x");
    Press({Key::Backspace, Key::Backspace});
    EXPECT_EQ(input.Text(), "Имя");
}

TEST(Hover, LightsAnEnabledButton) {
    Stage stage;
    auto& button = *stage.Show("button: PlainButton").Get<ui::Button>();
    const auto& face = button.Owner().Below<ui::Sprite>("face");
    stage.Get<ui::Interface>().Hover({0, 0});
    EXPECT_GT(face.Color().g, ui::Color("raised").g + .1f);
    button.SetEnabled(false);
    EXPECT_EQ(face.Color(), ui::Color("disabled"));
    button.SetEnabled(true);
    stage.Get<ui::Interface>().Hover({900, 0});
    EXPECT_EQ(face.Color(), ui::Color("raised"));
}

TEST(Slider, ShowsItsValue) {
    Stage stage;
    auto& slider = stage.Show("volume: PlainSlider");
    EXPECT_EQ(slider.Below<ui::TextMesh>("percent").Text(), "0");
    slider.Get<ui::Slider>()->SetValue(.376f);
    EXPECT_EQ(slider.Below<ui::TextMesh>("percent").Text(), "38");
}
