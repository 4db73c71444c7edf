#include "game/ui/sizing/TextScaleFitMB.h"
#include "game/ui/sizing/TextTie.h"
#include "support/Game.h"
#include "support/Places.h"

TEST(TextScaleFitMB, ShrinksOnlyWhatIsTooWide) {
    Game game;
    auto& model = game.Show("name: FittedText widest=100");
    auto& name = model.CopyTo(*model.Parent());
    const auto fit = [&](std::string text) {
        name.Get<ui::TextMesh>()->SetText(std::move(text));
        name.Get<TextScaleFitMB>()->FitText();
    };
    fit("A name of many long words");
    EXPECT_NEAR(ui::RectOf(name).Size().x, 100, .01f);
    EXPECT_LT(name.Size().y, 40);  // one line
    for (const char* text : {"Ann", ""}) {
        fit(text);
        EXPECT_EQ(name.Scale(), glm::vec3(1, 1, 0));
    }
}

TEST(TextTie, KeepsTheDistanceFromTheLabelsEnd) {
    Game game;
    auto& row = game.Show(R"(
row scale=1,1,0
  label align=Left: Text text=1, TextTie tiedObject=coin location=RightCenter
  coin at=40,5)");
    auto &label = *row.Below("label"), &coin = *row.Below("coin");
    const float distance = 40 - ui::RectOf(label).max.x;
    label.Get<TextTie>()->SetText("1,000,000");
    EXPECT_THAT(coin, LiesAt(ui::RectOf(label).max.x + distance, 5));
    coin.DestroyNow();
    label.Get<TextTie>()->SetText("2");
    EXPECT_EQ(game.Logged("Exception in TextTie.SetText()"), 1);
}

TEST(StretchImageByText, FramesTheLabel) {
    Game game;
    auto& label = game.Show("label: Text, StretchImageByText\n  frame scale=2,-1,1: Sprite image=plate10");
    auto& frame = *label.Below("frame");
    EXPECT_FALSE(frame.IsActive());
    label.Get<ui::TextMesh>()->SetText("New");
    EXPECT_TRUE(frame.IsActive());
    EXPECT_LT(glm::distance(frame.Size(), label.Size() / glm::vec2(2, 1) + 15.f), .01f);
    frame.SetScale({0, 1, 1});
    label.Get<ui::TextMesh>()->SetText("Old");
    EXPECT_EQ(frame.Size(), glm::vec2(0));
    EXPECT_EQ(game.Logged("Some scale is 0 in object canvas/label/frame"), 1);
}

TEST(VerticalExpander, ReachesTheBottomOfEachScreen) {
    constexpr std::string_view PAGE = R"(
page: VerticalExpander spritesToExpand=back
  bottomSpriteRenderer size=10,99.5
  mainLayout at=0,200 size=300,200
    back stretch=1,1: Sprite image=plate16)";
    Game game;
    auto &page = game.Show(PAGE), &offScreen = game.Load(PAGE);
    game.RunFrames();
    EXPECT_EQ(ui::RectOf(*page.Below("mainLayout")).min.y, -440.5f);
    EXPECT_EQ(page.Below("back")->Size().y, 740);
    game.Get<ui::Interface>().SetPixels({1024, 768});
    game.RunFrames();
    EXPECT_EQ(ui::RectOf(*page.Below("mainLayout")).min.y, -620.5f);
    EXPECT_EQ(ui::RectOf(*page.Below("mainLayout")).max.y, 300);
    EXPECT_EQ(offScreen.Below("mainLayout")->Size().y, 200);
}

TEST(ScreenHelpers, PlaceAnchorsAtOnceAndLowerPicturesOn5To4) {
    Game game;
    for (const auto& [pixels, y] : {std::pair(glm::vec2(1280, 1024), -50), std::pair(glm::vec2(1024, 768), 0)}) {
        game.Get<ui::Interface>().SetPixels(pixels);
        auto& page = game.Show(R"(
page at=300,0: UiKitCameraAnchorsUpdater, SpriteHelper ladies=lady
  corner active=false: Anchor side=Left offset=10,0
  lady)");
        EXPECT_THAT(*page.Below("corner"), LiesAt(-950, 0));
        game.RunFrames();
        EXPECT_THAT(*page.Below("lady"), LiesAt(300, y));
    }
}
