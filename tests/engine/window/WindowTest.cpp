#include "engine/window/Window.h"

#include "engine/graphics/MeshRenderer.h"
#include "engine/graphics/Quality.h"
#include "support/Stage.h"

using namespace engine;

namespace {
constexpr glm::ivec2 SIZE{384, 216};  // a fifth of the interface's
constexpr std::uint32_t BLACK = 0xFF000000, WHITE = 0xFFFFFFFF, RED = 0xFF0000FF, BLUE = 0xFFFF0000;
constexpr auto HANGAR = "world: Hangar/World\nsoldier at=0,0.1,0: Soldiers/Ranger";

struct WindowTest : testing::Test, Stage {
    WindowTest() {
        Screen::Current().SetSize(SIZE);
        window.Open("", false);
    }
    /// Counted right and up from the middle.
    std::uint32_t PixelAt(int x, int y) { return window.ReadPixels().at((SIZE.y / 2 - y) * SIZE.x + SIZE.x / 2 + x); }
    std::vector<std::uint32_t> DrawnAnew() {
        Screen::Current().SetSize(SIZE / 2);
        window.DrawAndWait();
        Screen::Current().SetSize(SIZE);
        return window.ReadPixels();
    }
    window::Window& window = services.Create<window::Window>();
};
}  // namespace

TEST_F(WindowTest, TheInterfaceLiesOverTheWorldAndIsClippedEvenWhenTurned) {
    Load("camera: Camera backdrop=Color background=#0000FF");
    Show(
        "frame at=0,100 size=200,200 clips=true\n  bar size=1000,100 rotation=0,0,45: Sprite image=fill color=#FF0000");
    EXPECT_EQ(PixelAt(15, 35), RED);
    EXPECT_EQ(PixelAt(-15, 35), BLUE);
    EXPECT_EQ(PixelAt(25, 45), BLUE);
}

TEST_F(WindowTest, ShadowsFallAwayFromTheSunAndDarkenOnlyOnce) {
    SceneObject& yard = Load(R"(
yard
  camera at=0,20,0 rotation=90,0,0: Camera orthographicSize=5.4
  daylight rotation=45,90,0: Daylight sunStrength=0 ambientStrength=1 shadow=#00000080
  ground: MeshRenderer
  post: MeshRenderer)");
    yard.Below<MeshRenderer>("ground").SetModel(std::make_shared<Model>("", "patch #FFFFFF -9,-9 9,-9 9,9 -9,9"));
    yard.Below<MeshRenderer>("post").SetModel(std::make_shared<Model>("", "box #FF0000 1,2,1 repeat=2 step=0,1,0"));
    EXPECT_EQ(PixelAt(0, 0), RED);
    EXPECT_EQ(PixelAt(-30, 0), WHITE);
    EXPECT_NEAR(PixelAt(30, 0) & 0xFF, 127, 1);  // where both boxes throw theirs
    EXPECT_EQ(PixelAt(60, 0), PixelAt(30, 0));
    EXPECT_EQ(PixelAt(75, 0), WHITE);
    yard.DestroyNow();
    EXPECT_EQ(PixelAt(0, 0), BLACK);
}

TEST_F(WindowTest, EachLevelLooksDifferentAndDrawingOnlyWhatChangedLeavesNoTrace) {
    Load(HANGAR);
    SceneObject& plate = Show("plate size=300,120: Sprite image=plate16 color=hud\n  text: TextMesh text=1");
    std::set<std::vector<std::uint32_t>> looks;
    for (int level = 0; level < int(Quality::Levels().size()); ++level) {
        Quality::Current().SetLevel(level);
        Quality::Current().SetKeyword("QUALITY_LOW", level == 0);
        for (int step : {1, 2}) {
            window.DrawAndWait();
            Find("soldier").SetPosition({float(step) - 1.5f, .1f, 0});
            window.DrawAndWait();
            plate.SetPosition({step * -350, 300, 0});
            window.DrawAndWait();
            plate.Below<ui::TextMesh>("text").SetText(step == 1 ? "1000" : "8");
        }
        const std::vector<std::uint32_t> patched = window.ReadPixels();
        EXPECT_TRUE(patched == DrawnAnew()) << "level " << level;
        looks.insert(patched);
    }
    EXPECT_EQ(looks.size(), Quality::Levels().size());
}

TEST_F(WindowTest, APictureShowsTheFrameInWhichItWasOrdered) {
    const Path file = DataFolder() / "picture.png";
    Load("camera: Camera backdrop=Color background=#0000FF");
    SceneObject& square = Show("square size=100,100: Sprite image=fill color=#FF000080");
    Screen::Current().TakePicture({DataFolder() / "no such folder/picture.png"});
    Screen::Current().TakePicture({file, 2, true});
    RunFrames();
    square.SetActive(false);
    RunFrames();

    EXPECT_EQ(Logged("cannot write"), 1);
    const ui::ImagePointer picture = ui::Image::FromBytes("picture", ReadFile(file).value());
    ASSERT_EQ(picture->width, 2 * SIZE.x);
    EXPECT_EQ(picture->pixels.at(std::size_t(SIZE.y * picture->width + SIZE.x)), 0x800000FF);
    EXPECT_EQ(picture->pixels.at(0), 0u);
}
