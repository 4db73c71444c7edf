/*
 * Builds small documents on a stage, drives them through the widgets' public calls and reads back
 * what is shown, drawn or measured. The drawing tests pass a painter of their own to Draw and
 * count what reaches it, so no picture has to be compared. Each test has its own stage, but the
 * order of steps inside a test matters, since later expectations build on the state left by
 * earlier ones.
 */
#include "engine/interface/documents/StyleSheet.h"
#include "game/ui/documents/Arc.h"
#include "game/ui/documents/HorizontalSelector.h"
#include "game/ui/documents/VisualElementEx.h"
#include "support/Stage.h"

using namespace Novaru::Core::UI::Elements;

namespace {

/// Counts what an element draws.
struct CountingPainter : ui::Painter {
    virtual ~CountingPainter() = default;
    void Draw(const ui::ImagePointer&, float, const ui::Rect&, const ui::Rect& place, const ui::Color&) override {
        images.push_back(place);
    }
    void Draw(const ui::Glyph&, float, const glm::vec2&, const ui::Color&) override { ++letters; }
    std::vector<ui::Rect> images;
    int letters = 0;
};

}  // namespace

TEST(Documents, ClassesShowHideAndColourAndHidingWins) {
    Stage stage;
    engine::SceneObject& root = stage.Show(R"(
root size=200,20: StyleSheet
  + rules when=lock hides=sticker,bar
  + rules when=sale shows=sticker colors=bar color=gold
  sticker
  bar stretch=1,1: Sprite image=fill color=ink)");
    // Reads the state afresh at each call, as visible sticker, visible bar and golden bar, in that
    // order.
    const auto look = [&] {
        return std::tuple(root.Below("sticker")->IsActive(), root.Below("bar")->IsActive(),
                          root.Below<ui::Sprite>("bar").Color() == ui::Color("gold"));
    };
    EXPECT_EQ(look(), std::tuple(false, true, false));
    VisualElementEx::AddToClassListIf(root, "sale", true);
    EXPECT_EQ(look(), std::tuple(true, true, true));
    // Both classes are set now, and the hiding of lock beats the showing of sale. The colour of
    // sale still applies to the hidden bar.
    VisualElementEx::SetStyleClass(root, "lock", true);
    EXPECT_EQ(look(), std::tuple(false, false, true));
    // Dropping both classes also undoes what they did: the bar is visible and has its ink colour
    // again, and the sticker is hidden as at the start.
    VisualElementEx::ResetClassList(root, "root");
    EXPECT_EQ(look(), std::tuple(false, true, false));
    // 25 percent of the root's width of 200 is 50.
    VisualElementEx::ExSetPercentToWidth(*root.Below("bar"), 25);
    EXPECT_EQ(root.Below("bar")->Size().x, 50);
}

TEST(Documents, TagsStrikeTextThroughButNotInAPlayersName) {
    Stage stage;
    auto& label = *stage.Show("label: Text").Get<ui::TextMesh>();
    const auto draw = [&](const std::string& text) {
        CountingPainter painter;
        label.SetText(text);
        label.Draw(painter);
        return std::pair(painter.letters, painter.images.size());
    };
    // The four digits count as letters, the space and the tags do not. The two images belong to
    // the struck part.
    EXPECT_EQ(draw("<s>90</s> 63"), std::pair(4, 2uz));
    // The tags add nothing to the width either.
    EXPECT_NEAR(label.Owner().Size().x, label.Measure("90 63").x, 1);
    // WithoutCodes keeps the tags as plain text, so all eight characters are drawn and nothing is
    // struck through.
    EXPECT_EQ(draw(ui::WithoutCodes("<s>^</s>")), std::pair(8, 0uz));
}

TEST(Documents, ARingDrawsItsTwoPartsAndIsRepaintedOnlyForAChange) {
    Stage stage;
    auto& arc = *stage.Show("ring size=64,64: Arc arcStartAngle=-90 arcWidth=6").Get<Arc>();
    // An empty and a full ring need one part, and anything between needs two: a value of .25 fills
    // 90 of 360 degrees and leaves the rest to the other part.
    for (const auto& [value, degrees, parts] : {std::tuple(0.f, 0, 1uz), {.25f, 90, 2}, {1.f, 360, 1}}) {
        CountingPainter painter;
        arc.SetArcEndValue(value);
        arc.Draw(painter);
        EXPECT_EQ(arc.FilledDegrees(), degrees);
        EXPECT_EQ(painter.images.size(), parts);
    }
    const auto changes = engine::SceneObject::Changes();
    // The ring already has this value, so the shared count of changes must stand still.
    arc.SetArcEndValue(1);
    EXPECT_EQ(engine::SceneObject::Changes(), changes);
    // The value 1 is now read as an end angle of one degree, and from the start at -90 that makes
    // 91.
    arc.SetArcEndValueType(Arc::ArcEndValueEnum::Angle);
    EXPECT_EQ(arc.FilledDegrees(), 91);
}

TEST(Documents, TheSelectorCentresAClickedItemUnlessThePlayerScrolls) {
    Stage stage;
    engine::SceneObject& view =
        stage.Show("view size=1000,200: ScrollArea, HorizontalSelector\n  content: ToggleGroup");
    auto& selector = view.Get<HorizontalSelector>()->Initialize(*view.Get<ui::ScrollArea>());
    std::vector<int> selected;
    selector.SelectedEvent.Add(engine::On([&](int index) { selected.push_back(index); }));
    std::vector<engine::SceneObject*> items(3);
    for (auto& item : items) item = &selector.AddItem(engine::Template::FromText("item", "item: Tab")).Owner();
    // The bounds are read only after the items are in and the selector is enabled. Offset 0
    // centres the first of the three items and -400 the last, two steps of 200.
    selector.Enable();
    EXPECT_EQ(std::pair(selector.LeftBound(), selector.RightBound()), std::pair(-400.f, 0.f));
    EXPECT_NEAR(items[0]->WorldPosition().x, 0, .01);

    stage.Tap(*items[2]);
    stage.Run(2);
    EXPECT_NEAR(items[2]->WorldPosition().x, 0, .01);

    selector.Select(0);
    // Stops the clock while the selector is still on its way, so that the wheel interrupts a
    // running movement.
    stage.Run(.1);
    stage.Get<ui::Interface>().Wheel({0, 0}, -1);
    const float stopped = selector.Offset();
    stage.Run(1);
    EXPECT_EQ(selector.Offset(), stopped);
    // The interrupted selection was still announced, and enabling the selector announced none.
    EXPECT_THAT(selected, testing::ElementsAre(2, 0));
}
