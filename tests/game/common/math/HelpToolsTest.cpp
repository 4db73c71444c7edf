/*
 * Pins down the exact results of small helpers for input curves, angles, screen distances, labels,
 * colours, enum names and parameter lists, including rounding and bad input that callers may meet.
 * The arithmetic tests call free functions on plain values. Those that touch labels, sprites or
 * the screen first build a Stage, which has to outlive the objects taken from it. Failures are
 * checked through returned defaults, exceptions or the recorded log, depending on the helper.
 */
#include "game/common/math/HelpTools.h"

#include "engine/graphics/Screen.h"
#include "game/common/collections/ParamDict.h"
#include "game/common/data/EnumExtensions.h"
#include "game/common/presentation/StateActiveChangeNotifier.h"
#include "support/Stage.h"

using namespace HelpTools;

namespace {
// The values are neither consecutive nor in order, so a parser that mixed up position and value
// would be caught.
NAMED_ENUM(Armour, int, None = -1, Heavy = 2, Light = 1)
NAMED_ENUM(Name, int, EndBattleCause = 1, UIPage = 2, Level2 = 4, teamDeathmatch = 8, X = 16)
}  // namespace

TEST(HelpTools, SensitivityBendsTheInputTowardsItsCubeOrItsRoughRoot) {
    // Sensitivity 0 gives the cube and about 0.5 leaves the input alone, with a linear blend
    // between: for 0.5 at 0.25 the result is halfway from 0.125 to 0.5, so 0.3125. Above that the
    // curve bends towards an approximate root that keeps the sign and misses 1 slightly, at
    // 0.9807.
    const struct {
        float value, sensitivity, result;
    } cases[] = {
        {0.3f, 0.4999995f, 0.3f}, {0.5f, 0, 0.125f}, {0.5f, 0.25f, 0.3125f}, {1, 0, 1}, {-0.5f, 1, -0.8140f},
        {1, 1, 0.9807f},          {0, 1, 0},
    };
    for (const auto& [value, sensitivity, result] : cases)
        EXPECT_NEAR(ApplySensitivity(value, sensitivity), result, 1e-4) << value;
    // PowerA is an approximation: the true cube root of 8 is 2.
    EXPECT_NEAR(PowerA(8, 1. / 3), 1.9613, 1e-4);
}

TEST(HelpTools, AnglesGoTheShortWay) {
    // 330 counts as -30 and is clamped to -20. 350 counts as -10, which is in range, and is
    // returned as given, not rewritten as -10.
    for (const auto [angle, clamped] : {std::pair{-30.f, -20.f}, {30, 20}, {350, 350}, {330, -20}, {20, 20}})
        EXPECT_EQ(ClampAngle(angle, -20, 20), clamped);
    EXPECT_NEAR(SignedAngle({0, 0, 2}, {3, 0, 0}, {0, 1, 0}), 90, 1e-4);
    // Turning the axis round flips the sign; the vectors' lengths play no part.
    EXPECT_NEAR(SignedAngle({0, 0, 2}, {3, 0, 3}, {0, -1, 0}), -45, 1e-4);
}

TEST(HelpTools, ASwipeIsMeasuredInTheInterfacesOwnSize) {
    Stage stage;
    stage.Get<engine::Screen>().SetSize({960, 270});
    // Until the native resolution is saved, the result is zero.
    EXPECT_EQ(GetScreenRelPos({10, 10}), glm::vec2(0));
    SaveNativeResolution();
    // The factors are 2 across and 4 down, as 960 by 270 is scaled up to 1920 by 1080.
    EXPECT_EQ(GetScreenRelPos({10, 10}), glm::vec2(20, 40));
}

TEST(HelpTools, LabelsAreCutByWholeLetters) {
    Stage stage;
    auto& label = *stage.Show("label: Text text=Победитель").Get<ui::TextMesh>();
    ClampLabelText(&label, 1000);
    EXPECT_EQ(label.Text(), "Победитель");
    // Cyrillic letters take two bytes each in UTF-8, so a cut by bytes could split one. The extra
    // 1 leaves room for exactly five letters.
    ClampLabelText(&label, label.Measure("Побед").x + 1);
    EXPECT_EQ(label.Text(), "Побед");
    ClampLabelText(&label, -1);
    EXPECT_EQ(label.Text(), "");
    ClampLabelText(nullptr, 1);
    EXPECT_EQ(stage.Logged("ClampLabelText. lbl is NULL!"), 1);
}

TEST(HelpTools, ColourCodesCutOffAndDoNotClamp) {
    // Channels are truncated, not rounded: 0.5 * 255 = 127.5 becomes 7F. An omitted alpha gives
    // FF.
    EXPECT_EQ(ToColorCodeString({1, 0.5f, 0}), "^CFF7F00FF");
    // Out-of-range channels lengthen the code: 1.004 * 255 truncates to 256, hex 100, and -255 is
    // written as FFFFFF01.
    EXPECT_EQ(ToColorCodeString({1.004f, -1, 0, 0}, "#"), "#100FFFFFF010000");
}

TEST(HelpTools, SettersSkipWhatIsMissing) {
    Stage stage;
    auto& icon = stage.Show("icon scale=1,1,3: Sprite image=gold");
    // The null comes first, to show that the loops carry on past it. The z scale of 3 must
    // survive, as just x and y are set.
    const std::vector<engine::Ref<ui::Sprite>> sprites{nullptr, icon.Get<ui::Sprite>()};
    SetSpriteToAllSpritesInCollection(sprites, "silver");
    SetColorToAllSpritesInCollection(sprites, {1, 0, 0});
    SetScaleToAllSpritesInCollection(sprites, 2, 4);
    EXPECT_EQ(std::tuple(sprites[1]->ImageName(), sprites[1]->Color(), icon.Scale()),
              std::tuple("silver", ui::Color(1, 0, 0), glm::vec3(2, 4, 3)));

    const std::vector<engine::Ref<ui::TextMesh>> labels{nullptr, stage.Show("label: Text").Get<ui::TextMesh>()};
    SetTextToAllLabelsInCollection(labels, "all");
    EXPECT_EQ(labels[1]->Text(), "all");
}

TEST(HelpTools, EnumeratorsAreParsedByTheirExactNamesOnly) {
    const LogRecord record;
    EXPECT_EQ(GetParsedEnumValue("Light", Armour::None), Armour::Light);
    EXPECT_EQ(GetParsedEnumValue("light", Armour::None), Armour::None);
    EXPECT_EQ(GetParsedEnumValue("light", Armour::None, false, true), Armour::Light);
    // Numbers, padded names and lists are refused even with case ignored. A failed parse still
    // overwrites the output: armour goes from Heavy to Light.
    for (const char* text : {"2", " Heavy", "Light, Heavy", ""}) {
        Armour armour = Armour::Heavy;
        EXPECT_FALSE(TryParseToEnum(text, armour, true)) << text;
        EXPECT_EQ(armour, Armour::Light);
    }
    EXPECT_TRUE(record.log.empty());
    // The third argument turns on the log message; the failed parses before it left the log empty.
    GetParsedEnumValue("Paper", Armour::None, true);
    EXPECT_EQ(record.Logged("Can't parse value Paper to enum of type"), 1);
}

TEST(EnumExtensions, TurnsNamesIntoWordsAndBack) {
    using namespace EnumExtensions;
    // Runs of capitals stay together and digits form a word of their own but give no initial. An
    // undeclared value falls back to its number, 77, whose abbreviation is the first digit.
    const std::tuple<Name, const char*, const char*> cases[] = {
        {Name::EndBattleCause, "End Battle Cause", "EBC"},
        {Name::UIPage, "UI Page", "UIP"},
        {Name::Level2, "Level 2", "L"},
        {Name::teamDeathmatch, "team Deathmatch", "tD"},
        {Name::X, "X", "X"},
        {Name(77), "77", "7"},
    };
    for (const auto& [name, words, initials] : cases) {
        EXPECT_EQ(ToFriendlyString(name), words);
        EXPECT_EQ(ToAbbreviationString(name), initials);
    }
    EXPECT_EQ(ToFriendlyString(Name::teamDeathmatch, true), "Team Deathmatch");

    // Case and the space after the comma are ignored, and the names combine as flags: 2 | 16 = 18,
    // which does not contain 4.
    const Name both = ToEnum<Name>("uipage, X");
    EXPECT_TRUE(IsGame(both, Name::UIPage) && IsGame(both, Name::X));
    EXPECT_FALSE(IsGame(both, ToEnum<Name>(4)));
    for (const char* text : {"Y", ""}) EXPECT_THROW(ToEnum<Name>(text), std::invalid_argument) << text;
}

TEST(ParamDict, OverridesUnlessToldNotTo) {
    ParamDict parameters;
    // With false as third argument an existing key keeps its value, so a stays 2, while a missing
    // key is still added.
    parameters.Add("a", 1).Add("a", 2).Add("a", 3, false).Add("b", "new", false);
    EXPECT_EQ(engine::Json::Object(parameters).ToText(), R"({"a":2,"b":"new"})");
    EXPECT_TRUE(parameters.GetValue("c").IsNull());
}

TEST(StateActiveChangeNotifier, TellsOfEachSwitch) {
    Stage stage;
    auto& notifier = stage.Add<StateActiveChangeNotifier>();
    std::vector<bool> states;
    notifier.OnActiveStateChanged.Add(engine::On([&](bool isOn) { states.push_back(isOn); }));
    for (const bool isOn : {false, true, false}) notifier.Owner().SetActive(isOn);
    EXPECT_THAT(states, testing::ElementsAre(false, true, false));
}
