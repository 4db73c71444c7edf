#include "support/Places.h"

namespace {
/// Counts how often it was arranged in.
class Witness : public engine::Component {
public:
    int reshapes = 0;

protected:
    void OnReshaped() override { ++reshapes; }
};
}  // namespace

COMPONENT(Witness);

TEST(Batch, ArrangesAListOnce) {
    Stage stage;
    auto& page = stage.Show("page: Witness\n  rows: Layout columns=1\n  row active=false: Layout\n    text: Text");
    auto& rows = *page.Below("rows");
    int& resizes = page.Get<Witness>()->reshapes = 0;
    ui::ShowAll(std::views::iota(0, 100), *page.Below("row"), rows, [](engine::SceneObject& row, int) {
        row.Below<ui::TextMesh>("text").SetText("1");
        EXPECT_GT(row.Size().x, 0);  // only the list waits
    });
    EXPECT_EQ(resizes, 1);
    const glm::vec2 size = rows.Size();
    EXPECT_NEAR(size.y, 100 * rows.Children()[0]->Size().y, .1f);
    {
        ui::Batch batch;
        for (int i = 0; auto* text : rows.GetAllBelow<ui::TextMesh>())
            text->SetText(std::string(std::size_t(++i), '1'));
    }
    EXPECT_EQ(resizes, 2);
    EXPECT_NEAR(rows.Size().x, 100 * size.x, .1f);
}

TEST(Layout, KeepsItsLeastSizeItsBackgroundAndWhatItStretches) {
    Stage stage;
    auto& badge = stage.Show("badge: Badge");
    auto &pill = *badge.Below("pill"), &disc = *badge.Below("disc");
    EXPECT_EQ(pill.Size(), glm::vec2(44));
    badge.Below<ui::TextMesh>("label").SetText("1234");
    EXPECT_GT(pill.Size().x, 70);
    EXPECT_EQ(disc.Size(), pill.Size() - 8.f);

    auto& list = stage.Show("list size=500,200: List\n  wide stretch=1,0 size=0,50\n  left size=100,50 align=Left");
    list.SetSize({300, 200});
    EXPECT_EQ(list.Below("wide")->Size().x, 300);
    EXPECT_THAT(*list.Below("left"), LiesAt(-100, 100 - 58 - 25));
}

TEST(Placement, IsMeasuredAndTouchedBelowAScaleOf0) {
    Stage stage;
    auto& flat = stage.Show("flat at=100,0 scale=2,2,0\n  plate at=10,0 size=40,20: Sprite image=fill, TouchItem");
    auto& beside = stage.Show("beside at=20,0 scale=0.5,0.5,0");
    auto& plate = *flat.Below("plate");
    EXPECT_EQ(ui::BoundsOf(plate, &flat).min, glm::vec2(-10, -10));
    EXPECT_EQ(ui::BoundsOf(plate, &beside).min, glm::vec2(120, -40));
    EXPECT_EQ(stage.Get<ui::Interface>().Find({155, 15}), plate.Get<ui::TouchItem>());
    flat.SetScale(glm::vec3(0));
    EXPECT_EQ(ui::BoundsOf(plate, &flat).Size(), glm::vec2(40, 20));
    EXPECT_FALSE(stage.Get<ui::Interface>().Find({100, 0}));
}

TEST(Button, BreaksALongCaptionAndKeepsItsIcon) {
    Stage stage;
    auto& button = stage.Show(R"(invite size=300,108: PlainButton icon.image=invite text="Пригласить всех друзей")");
    EXPECT_LE(ui::RectOf(*button.Below("content")).Size().x, 300 - 32);
    EXPECT_GT(button.Below("label")->Size().y, 60);
    EXPECT_EQ(ui::RectOf(*button.Below("icon")).Size().x, 64);
}

TEST(Button, SinksAndRisesAlsoInAPause) {
    Stage stage;
    engine::Time().scale = 0;
    auto& button = stage.Show("buy: MainButton");
    const glm::vec3& face = button.Below("face")->Position();
    stage.Press(0, {0, 0});
    stage.RunFrames();
    EXPECT_THAT(face.y, testing::AllOf(testing::Lt(0), testing::Gt(-6)));
    stage.Run(.08);
    EXPECT_EQ(face.y, -6);
    stage.Get<ui::Interface>().Release(0);
    stage.Run(.06);
    EXPECT_LT(face.y, 0);
    button.SetActive(false);  // as a click that closes its page does
    button.SetActive(true);
    EXPECT_EQ(face.y, 0);
}

TEST(Entrance, EndsWhereTheObjectBelongs) {
    Stage stage;
    auto& plate = stage.Show("plate at=10,100 size=100,100: Plate");
    stage.Run(.06);
    EXPECT_LT(plate.Position().y, 100);
    EXPECT_LT(plate.Place().alpha, 1);
    plate.SetPosition({50, 0, 0});
    stage.Run(.14);
    EXPECT_THAT(plate, LiesAt(50, 0));
    EXPECT_EQ(plate.Place().alpha, 1);

    plate.SetActive(false);
    plate.SetActive(true);
    stage.Run(.06);
    plate.SetActive(false);  // on its way in
    EXPECT_THAT(plate, LiesAt(50, 0));
    EXPECT_EQ(plate.Place().alpha, 1);
}

TEST(ScrollArea, FollowsTheWheelAboveItsRows) {
    Stage stage;
    auto& area =
        *stage.Show("list size=500,100: List\n  a size=500,280: Row\n  b size=500,282: Row").Get<ui::ScrollArea>();
    auto& interface = stage.Get<ui::Interface>();
    EXPECT_TRUE(interface.Wheel({0, 0}, -2));
    EXPECT_FLOAT_EQ(area.Value(), .4f);
    EXPECT_FALSE(interface.Wheel({0, 200}, -2));
    interface.Wheel({0, 0}, 9);
    EXPECT_EQ(area.Value(), 0);
}

TEST(Slider, KeepsItsThumbUnderTheFinger) {
    Stage stage;
    auto& slider = *stage.Show("volume size=456,64 scale=2,2,1: PlainSlider").Get<ui::Slider>();
    auto& interface = stage.Get<ui::Interface>();
    interface.Press(0, {-100, 0});  // beside the thumb
    for (auto [x, value] : {std::pair(0.f, .5f), {900, 1}, {600, 1}, {200, .75f}}) {
        interface.Move(0, {x, 0});
        EXPECT_NEAR(slider.Value(), value, 1e-4) << x;
    }
    interface.Release(0);

    interface.Press(0, {240, 0});  // on its rim
    interface.Move(0, {40, 0});
    EXPECT_NEAR(slider.Value(), .5f, 1e-4);
}

TEST(Slider, FetchesItsThumbToATap) {
    Stage stage;
    auto& slider = stage.Show("volume size=456,64: PlainSlider\n  spot at=100,0");
    stage.Tap("spot");
    EXPECT_FLOAT_EQ(slider.Get<ui::Slider>()->Value(), .75f);
    EXPECT_FLOAT_EQ(ui::RectOf(*slider.Below("fill")).max.x, 100);
}
