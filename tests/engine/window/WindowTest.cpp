/*
 * Draws small scenes and interfaces with the window and checks single pixels of the result.
 * WindowTest opens the window at SIZE on top of Stage; a test loads objects, may give them models
 * through Shape, and reads the picture back with PixelAt or ReadPixels. Several tests change
 * something after a first read, because nothing of an earlier picture may stay behind. Shadows,
 * lights and effects are looked at from straight above, where metres turn into pixels by a plain
 * factor.
 */
#include "engine/window/Window.h"

#include "engine/graphics/Camera.h"
#include "engine/graphics/MeshRenderer.h"
#include "engine/graphics/Quality.h"
#include "engine/graphics/effects/EffectRenderer.h"
#include "engine/graphics/effects/Sketch.h"
#include "engine/graphics/light/Light.h"
#include "engine/graphics/pictures/Portrait.h"
#include "engine/interface/Interface.h"
#include "engine/video/RenderTexture.h"
#include "engine/window/Batches.h"
#include "support/Stage.h"

using namespace engine;

namespace {
constexpr glm::ivec2 SIZE{384, 216};  // a fifth of the interface's
// Red is in the lowest byte and alpha in the highest, as in what ReadPixels returns; GreenOf and
// the shifts in the tests rely on it.
constexpr std::uint32_t BLACK = 0xFF000000, WHITE = 0xFFFFFFFF, RED = 0xFF0000FF, BLUE = 0xFFFF0000;
constexpr auto HANGAR = "world: Hangar/World\nsoldier at=0,0.1,0: Soldiers/Ranger";

/// A white square of 18 m from straight above, at 20 pixels a metre.
constexpr auto FROM_ABOVE = R"(
yard
  camera at=0,20,0 rotation=90,0,0: Camera orthographicSize=5.4
  daylight rotation=45,90,0: Daylight sunStrength=0 ambientStrength=1 shadow=#00000080
  scenery: Scenery
    ground: MeshRenderer
  thing: MeshRenderer)";
constexpr auto GROUND = "patch #FFFFFF -9,-9 9,-9 9,9 -9,9\n";

/// A half transparent red disc.
class Puff final : public EffectRenderer {
public:
    Extent WorldExtent() const override { return {Owner().WorldPosition() - .5f, Owner().WorldPosition() + .5f}; }
    void Draw(Sketch& sketch) const override { sketch.AddDisc(Owner().WorldPosition(), .5f, 8, 0, {1, 0, 0, .5f}); }
};

int GreenOf(std::uint32_t pixel) { return int(pixel >> 8 & 0xFF); }

struct WindowTest : testing::Test, Stage {
    WindowTest() {
        Screen::Current().SetSize(SIZE);
        window.Open("", false);
    }
    /// Counted right and up from the middle.
    std::uint32_t PixelAt(int x, int y) { return window.ReadPixels().at((SIZE.y / 2 - y) * SIZE.x + SIZE.x / 2 + x); }
    // Passing through half the size makes the window draw everything afresh, so the result can be
    // held against a picture that was brought up to date piece by piece.
    std::vector<std::uint32_t> DrawnAnew() {
        Screen::Current().SetSize(SIZE / 2);
        window.DrawAndWait();
        Screen::Current().SetSize(SIZE);
        return window.ReadPixels();
    }
    MeshRenderer& Shape(std::string_view name, const std::string& text) {
        MeshRenderer& renderer = *Find(name).Get<MeshRenderer>();
        renderer.SetModel(std::make_shared<Model>("", text));
        return renderer;
    }
    window::Window& window = services.Create<window::Window>();
};
}  // namespace

COMPONENT(Puff);

TEST_F(WindowTest, TheInterfaceLiesOverTheWorldAndIsClippedEvenWhenTurned) {
    Load("camera: Camera backdrop=Color background=#0000FF");
    Show(
        "frame at=0,100 size=200,200 clips=true\n  bar size=1000,100 rotation=0,0,45: Sprite image=fill color=#FF0000");
    // One pixel is 5 units, so the frame spans -20 to 20 across and 0 to 40 up, and the bar runs
    // through its middle at (0, 20). The first point is on the bar, the second beside it, the
    // third on its line but outside the frame.
    EXPECT_EQ(PixelAt(15, 35), RED);
    EXPECT_EQ(PixelAt(-15, 35), BLUE);
    EXPECT_EQ(PixelAt(25, 45), BLUE);
}

TEST_F(WindowTest, SmallPicturesShareOneTextureAndKeepToThemselvesAtAnySize) {
    Show("left at=-200,0 size=400,400: Sprite");
    Show("right at=200,0 size=400,400: Sprite");
    const auto show = [&](const char* name, std::uint32_t color) {
        const auto picture = ui::Image::FromPixels(name, 4, std::vector<std::uint32_t>(16, color));
        Find(name).Get<ui::Sprite>()->SetImage(picture);
    };
    show("left", RED);
    // The left sprite ends at 0, so -1 is its last column, where a neighbour in the shared texture
    // would bleed in first.
    EXPECT_EQ(PixelAt(-1, 0), RED);
    show("right", BLUE);
    EXPECT_EQ(PixelAt(-1, 0), RED);
    EXPECT_EQ(PixelAt(1, 0), BLUE);

    window::Batches batches;
    batches.Collect(Get<ui::Interface>(), SIZE);
    EXPECT_EQ(batches.batches.size(), 1u);
}

TEST_F(WindowTest, APictureThatIsShownSmallerIsTheMeanOfItsPixels) {
    constexpr std::size_t SIDE = 75;  // on its way to a single pixel, a level has a row and a column too many
    std::vector<std::uint32_t> stripes(SIDE * SIDE, BLUE);
    for (std::size_t i = 0; i < stripes.size(); ++i)
        if (i % SIDE % 2 == 1) stripes[i] = RED;
    Show("sprite size=100,100: Sprite")
        .Get<ui::Sprite>()
        ->SetImage(ui::Image::FromPixels("stripes", SIDE, std::move(stripes)));
    // Here 75 pixels shrink to 20. Of the 75 columns 37 are red and 38 blue, which gives about 126
    // and 129 of 255, both within 3 of 128.
    for (int x : {-7, 0, 7}) {
        EXPECT_NEAR(PixelAt(x, 0) & 0xFF, 128, 3) << x;
        EXPECT_NEAR(PixelAt(x, 0) >> 16 & 0xFF, 128, 3) << x;
    }
}

TEST_F(WindowTest, AVideoFillsItsFrameAsFarAsItsShapeAllows) {
    const auto& video = Show("video size=400,400: RenderTexture");
    EXPECT_EQ(PixelAt(0, 0), BLACK);
    video.Get<RenderTexture>()->SetPicture(ui::Image::FromPixels("frame", 2, {RED, RED}));
    // A picture of 2 by 1 in a square of 80 pixels fills 80 by 40, so 16 up is still inside and 24
    // is beyond its edge at 20.
    for (const glm::ivec2& inside : {glm::ivec2(0, 0), {36, 16}, {-36, -16}})
        EXPECT_EQ(PixelAt(inside.x, inside.y), RED);
    for (const int outside : {24, -24}) EXPECT_EQ(PixelAt(0, outside), BLACK);
}

TEST_F(WindowTest, EachPictureOfAVideoTakesThePlaceOfTheLast) {
    auto& screen = *Show("video size=400,400: RenderTexture").Get<RenderTexture>();
    for (const std::uint32_t color : {RED, BLUE, WHITE, BLACK, RED}) {
        screen.SetPicture(ui::Image::FromPixels("frame", 60, std::vector<std::uint32_t>(60 * 60, color)));
        // The second read comes without a new picture and must still show this one.
        for (int frame = 0; frame < 2; ++frame) EXPECT_EQ(PixelAt(0, 0), color);
    }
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
    // The sun shines along x at 45 degrees, so a shadow is as long as its caster is high. The
    // boxes reach up to 3 m, and from their side at .5 m the shadow runs to 3.5 m, which is 70
    // pixels: 60 is dark and 75 is not. At 60 the upper box throws its shadow alone.
    EXPECT_EQ(PixelAt(0, 0), RED);
    EXPECT_EQ(PixelAt(-30, 0), WHITE);
    EXPECT_NEAR(PixelAt(30, 0) & 0xFF, 127, 1);  // where both boxes throw theirs
    EXPECT_EQ(PixelAt(60, 0), PixelAt(30, 0));
    EXPECT_EQ(PixelAt(75, 0), WHITE);
    yard.DestroyNow();
    EXPECT_EQ(PixelAt(0, 0), BLACK);
}

TEST_F(WindowTest, AShadowFollowsACasterThatCreepsByTinySteps) {
    Load(FROM_ABOVE);
    Shape("ground", GROUND);
    SceneObject& post = Shape("thing", "box #FF0000 1,2,1").Owner();
    EXPECT_EQ(PixelAt(20, 15), WHITE);
    // A step of .005 m is a tenth of a pixel, but 100 of them make .5 m. The strip of shadow moves
    // from between -10 and 10 pixels to between 0 and 20, so 15 becomes dark and -5 light.
    for (int step = 1; step <= 100; ++step) {
        post.SetPosition({0, 0, float(step) * .005f});
        window.DrawAndWait();
    }
    EXPECT_NEAR(GreenOf(PixelAt(20, 15)), 127, 2);
    EXPECT_EQ(PixelAt(20, -5), WHITE);
}

TEST_F(WindowTest, ShadowsFallOnRampsAndRoofsAndLitFacesShowNoStripes) {
    Load(FROM_ABOVE);
    Quality::Current().SetLevel(2);
    // Ramps that rise towards the sun and away from it, and a roof; a still post and a moving one beside them.
    Shape("ground", std::string(GROUND) + R"(
prism #FFFFFF 2 0,0 3,0 3,2 at=1,0,3 rotation=0,90,0
prism #FFFFFF 2 0,0 3,0 0,2 at=-8,0,3 rotation=0,90,0
box #FFFFFF 3,1,2 at=2.5,0,-3
box #FF0000 .5,4,.5 at=0,0,3)");
    Shape("thing", "box #FF0000 .5,4,.5 at=0,0,-3");
    const std::vector<std::uint32_t> pixels = window.ReadPixels();
    auto greenAt = [&](int x, int y) { return GreenOf(pixels.at((SIZE.y / 2 - y) * SIZE.x + SIZE.x / 2 + x)); };
    // The posts' shadows are half a metre wide around 60 and -60. The rows at 74 and -74 pass
    // beside them on the ramp and the roof, and the third row lies on the sun's side of the posts.
    // A face that shadowed itself would break the 255 somewhere along these 50 pixels.
    EXPECT_NEAR(greenAt(40, 60), 127, 2);
    EXPECT_NEAR(greenAt(40, -60), 127, 2);
    for (int along = 0; along < 50; ++along) {
        EXPECT_EQ(greenAt(25 + along, 74), 255) << along;
        EXPECT_EQ(greenAt(25 + along, -74), 255) << along;
        EXPECT_EQ(greenAt(-155 + along, 60), 255) << along;
    }
}

TEST_F(WindowTest, FogAtTheCornersLeavesNearGroundClear) {
    Load(R"(
world
  camera at=0,2,0 rotation=20,0,0: Camera
  daylight: Daylight sunStrength=0 ambientStrength=1 fog=#0000FF
  scenery: Scenery
    ground: MeshRenderer)");
    Quality::Current().SetLevel(0);
    Quality::Current().SetKeyword("QUALITY_LOW", true);
    Shape("ground", "patch #FF0000 -300,-300 300,-300 300,300 -300,300");
    EXPECT_EQ(PixelAt(0, 0), RED);
    // The same ground again, but now its size comes from the scale, so the model's own measures do
    // not tell how large it is.
    Shape("ground", "patch #FF0000 -1,-1 1,-1 1,1 -1,1").Owner().SetScale(glm::vec3(300));
    EXPECT_EQ(PixelAt(0, 0), RED);
    // Further off the ground may fade into the blue, but has to keep more than a quarter of its
    // red.
    EXPECT_GT(PixelAt(0, 63) >> 16 & 0xFF, 64u);
}

TEST_F(WindowTest, ALightFadesOverItsRangeAndLeavesNoTrace) {
    Load(FROM_ABOVE);
    Quality::Current().SetLevel(2);
    Shape("ground", "patch #404040 -9,-9 9,-9 9,9 -9,9");
    Light& light = *Load("lamp at=0,1,0: Light color=#00FF00 range=4").Get<Light>();
    // The lamp hangs 1 m up. At 100 pixels the ground is 5.1 m from it, beyond its range of 4; at
    // 40 it is 2.2 m away, lit at first and dark once the range is 2. A green lamp leaves the red
    // channel alone.
    const std::uint32_t unlit = PixelAt(100, 0);
    EXPECT_GT(GreenOf(PixelAt(0, 0)), GreenOf(PixelAt(40, 0)));
    EXPECT_GT(GreenOf(PixelAt(40, 0)), GreenOf(unlit));
    EXPECT_EQ(PixelAt(0, 0) & 0xFF, unlit & 0xFF);
    light.SetRange(2);
    EXPECT_EQ(PixelAt(40, 0), unlit);
}

TEST_F(WindowTest, AnEffectIsBlendedAndLeavesNoTrace) {
    Load(FROM_ABOVE);
    Quality::Current().SetLevel(2);
    Shape("ground", GROUND);
    SceneObject& puff = Load("puff at=0,2,0: Puff");
    // Half transparent red over white keeps red full and halves green: 255 * .5 = 127.5.
    EXPECT_NEAR(GreenOf(PixelAt(0, 0)), 127, 1);
    EXPECT_EQ(PixelAt(0, 0) & 0xFF, 0xFFu);
    puff.SetActive(false);
    EXPECT_EQ(PixelAt(0, 0), WHITE);
}

TEST_F(WindowTest, AMaterialChoosesItsShaderAndItsPlaceInTheOrder) {
    Load(FROM_ABOVE);
    Quality::Current().SetLevel(2);
    Quality::Current().SetShadowDistance(0);
    auto material = std::make_shared<Material>("", "_Outline .2\n_OutlineColor #0000FF\n_RimColor #00FF00");
    MeshRenderer& box = Shape("thing", "box #FF0000 2,2,2");
    box.SetMaterial(material);
    // The box ends at 20 pixels, so 22 can be coloured by an outline alone. The first shader
    // ignores the outline that the material describes.
    EXPECT_EQ(PixelAt(22, 0), BLACK);
    material->SetShader(FindShader("Mobile/Diffuse - ColoredMask AlphaMask OutLine").value());
    EXPECT_EQ(PixelAt(22, 0), BLUE);
    EXPECT_EQ(PixelAt(0, 0), RED);
    material->SetColor("_OutlineColor", ui::Color("#0000FF40"));  // it fades by its alpha
    EXPECT_NE(PixelAt(22, 0), BLUE);
    EXPECT_NE(PixelAt(22, 0), BLACK);
    material->SetShader(FindShader("RimLight").value());
    EXPECT_GT(GreenOf(PixelAt(0, 0)), 0);
    EXPECT_FALSE(FindShader("Chrome"));

    const MeshPointer mesh = box.Mesh();
    material->SetColor("_RimColor", ui::Color("#000000"));
    // The same pointer shows that a new colour in the material does not cost a new mesh.
    EXPECT_EQ(box.Mesh(), mesh);

    material->SetTint({1, 1, 1, .99f});
    Shape("ground", GROUND).SetMaterial(std::make_shared<Material>("", "order 3002"));
    EXPECT_EQ(PixelAt(0, 0), WHITE);  // drawn later, and the translucent box above it hides nothing
}

TEST_F(WindowTest, APortraitShowsATemplateInItsOutfitOnAClearBackground) {
    const Portrait portrait{.size = {24, 40}};
    const Template text =
        Template::FromText("", "leg: Outfit material=Materials/Ranger, MeshRenderer model=soldier/thigh");
    const MaterialPointer outfit = Material::Load("Materials/Ranger");
    // The template names this material by its path, so the red reaches the portrait only if both
    // share one material.
    outfit->SetColor("cloth", ui::Color("#FF0000"));
    const ui::ImagePointer asleep = portrait.Of(text), awake = portrait.Of(text.CopyTo(scenes.Root()));
    // Of just orders the pictures; their pixels are looked at once the window has drawn.
    window.DrawAndWait();
    EXPECT_EQ(asleep->pixels, awake->pixels);
    EXPECT_EQ(asleep->pixels.at(0), 0u);
    const std::uint32_t middle = asleep->pixels.at(20 * 24 + 12);
    EXPECT_EQ(middle >> 8, 0xFF0000u);
    EXPECT_GT(middle & 0xFF, 100u);
}

TEST_F(WindowTest, APortraitShowsNothingOfTheOneBefore) {
    SceneObject& things = Load("things\n  wide: MeshRenderer\n  thin: MeshRenderer");
    things.Below<MeshRenderer>("wide").SetModel(std::make_shared<Model>("", "box #FF0000 1,1,1"));
    things.Below<MeshRenderer>("thin").SetModel(std::make_shared<Model>("", "box #FF0000 .2,1,.2"));
    const Portrait portrait{.size = {24, 24}, .angles{0}, .frame = {{-.5f, 0, -.5f}, {.5f, 1, .5f}}};
    const ui::ImagePointer wide = portrait.Of(Find("wide")), thin = portrait.Of(Find("thin"));
    window.DrawAndWait();
    // The frame is 1 m wide in 24 pixels, so column 4 lies .31 m from the middle: inside the wide
    // box, which reaches to .5, and outside the thin one, which reaches to .1.
    EXPECT_NE(wide->pixels.at(12 * 24 + 4), 0u);
    EXPECT_EQ(thin->pixels.at(12 * 24 + 4), 0u);
    EXPECT_NE(thin->pixels.at(12 * 24 + 12), 0u);
}

TEST_F(WindowTest, EachLevelLooksDifferentAndDrawingOnlyWhatChangedLeavesNoTrace) {
    Load(HANGAR);
    SceneObject& plate = Show("plate size=300,120: Sprite image=plate16 color=hud\n  text: TextMesh text=1");
    std::set<std::vector<std::uint32_t>> looks;
    for (int level = 0; level < int(Quality::Levels().size()); ++level) {
        Quality::Current().SetLevel(level);
        Quality::Current().SetKeyword("QUALITY_LOW", level == 0);
        // The soldier, the plate and the text change in turn with a drawing between them. Going
        // from 1000 to 8 uncovers pixels that have to be drawn again. Each level ends with
        // everything in the same place, so the looks can differ by the level alone.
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
    // This one cannot be written, as its folder is missing; it has to leave one line in the log
    // and not hinder the next.
    Screen::Current().TakePicture({DataFolder() / "no such folder/picture.png"});
    Screen::Current().TakePicture({file, 2, true});
    RunFrames();
    square.SetActive(false);
    RunFrames();

    EXPECT_EQ(Logged("cannot write"), 1);
    const ui::ImagePointer picture = ui::Image::FromBytes("picture", ReadFile(file).value());
    ASSERT_EQ(picture->width, 2 * SIZE.x);
    // At twice the size the middle is at row SIZE.y and column SIZE.x. The red keeps its full 255
    // beside an alpha of 0x80, and the camera's blue is absent here and in the corner, as the
    // picture was ordered with a clear background.
    EXPECT_EQ(picture->pixels.at(std::size_t(SIZE.y * picture->width + SIZE.x)), 0x800000FF);
    EXPECT_EQ(picture->pixels.at(0), 0u);
}
