#include "engine/input/InputMap.h"

#include "engine/data/FlatXml.h"
#include "engine/input/Input.h"
#include "engine/input/KeyNames.h"
#include "support/Fuzz.h"
#include "support/Stage.h"

using namespace engine;

namespace {

struct KeyMap : Stage, testing::Test {
    InputMap& map = *Load(R"(Driving: InputMap behavior=self, InputBehavior
  Steer: InputAction id=3 keys=D,None,PadA negativeKeys=A axes=PadLeftX)")
                         .Get<InputMap>();

    float SteerWith(Key key) {
        Input::Current().ReportKey(key, true);
        RunFrames();
        Input::Current().ReportKey(key, false);
        return Input::Current().Player().GetAxis("Steer");
    }
};

TEST_F(KeyMap, ReplacedKeysDriveTheActionAndTravelAsXml) {
    map.ReplaceKey(map.FindEntry(3, Pole::Positive, 1)->id, Key::L);
    map.ReplaceKey(map.FindEntry(3, Pole::Negative, 0)->id, Key::J);
    EXPECT_EQ(map.FindEntry(3, Pole::Positive, 2), nullptr);
    const std::string xml = map.ToXml();
    map.LoadDefaults();
    EXPECT_EQ(SteerWith(Key::L), 0);

    EXPECT_TRUE(map.ImportXml(xml));
    for (const auto& [key, value] : {std::pair(Key::L, 1), {Key::J, -1}, {Key::A, 0}, {Key::D, 1}, {Key::PadA, 1}})
        EXPECT_EQ(SteerWith(key), value) << NameOf(key);
}

TEST_F(KeyMap, ADamagedTextLeavesTheDefaults) {
    const std::string defaults = map.ToXml(), good = R"(<keys><entry action="3" pole="Positive" key="L"/>)";
    for (const std::string& text : {good, good + R"(<entry action="3" pole="Negative" key="MouseLeft"/></keys>)",
                                    good + "<entry/></keys>", good + "</keys>more", std::string("<other/>")}) {
        EXPECT_FALSE(map.ImportXml(text)) << text;
        EXPECT_EQ(map.ToXml(), defaults);
    }
}

TEST_F(KeyMap, ItsBehaviorScalesTheAxes) {
    EXPECT_TRUE(map.behavior->ImportXml(R"(<behavior mouse="1" gamepad="0.5"/>)"));
    EXPECT_FALSE(map.behavior->ImportXml(R"(<behavior mouse="1" gamepad="NaN"/>)"));
    Input::Current().ReportAxis(Axis::PadLeftX, 1);
    EXPECT_EQ(SteerWith(Key::None), .5f);
}

TEST_F(KeyMap, KeysAreNamedAsThePlayerKnowsThem) {
    (*keyboardLayout)[Key::W] = "Z";
    for (const auto& [key, label] : {std::pair(Key::W, "Z"),
                                     {Key::Digit1, "1"},
                                     {Key::Keypad4, "Num 4"},
                                     {Key::PageUp, "Page Up"},
                                     {Key::F10, "F10"},
                                     {Key::Comma, ","}})
        EXPECT_EQ(KeyLabel(key), label);
}

}  // namespace

FUZZ(FlatXml, Parse, R"(<keys a="1"><entry action="3" pole="Positive" key="L"/><entry/></keys>)") {
    if (const auto xml = FlatXml::Parse(input)) EXPECT_TRUE(FlatXml::Parse(xml->ToText()));
}
