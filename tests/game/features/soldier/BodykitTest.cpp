/*
 * Tests how a camouflage pattern gets onto a soldier's materials, which parts it leaves alone and
 * how it looks when drawn. Patterns are made from PatternInEditor objects, as in the hangar's own
 * list, and go to BodykitController together with a tank id that can choose a special scale. Most
 * tests read the mask from the material; one renders to a window and reads the pixels back. A last
 * short test covers the gear ids of a bot.
 */
#include "engine/graphics/MeshRenderer.h"
#include "engine/graphics/Screen.h"
#include "engine/window/Window.h"
#include "game/features/soldier/BodykitController.h"
#include "game/state/catalogue/items/Pattern.h"
#include "game/state/catalogue/items/PatternInEditor.h"
#include "game/state/profile/BotVehicleUpgrades.h"
#include "support/Game.h"

using namespace engine;
using namespace testing;

namespace {
struct Bodykits : Test, Game {
    std::shared_ptr<Pattern> Make(std::string_view fields) {
        return std::make_shared<Pattern>(
            *Load(fmt::format("pattern: PatternInEditor {}", fields)).Get<PatternInEditor>());
    }
    static Material::Texture MaskOf(const SceneObject& object, std::string_view part) {
        return object.Below<MeshRenderer>(part).Material()->FindTexture(Material::PATTERN_MASK);
    }
};
}  // namespace

TEST_F(Bodykits, APatternIsOneSoldiersOwnAndComesOffAgain) {
    // The twin has the same model and must stay plain, which shows that the pattern goes onto the
    // soldier's own material and not a shared one.
    const SceneObject& twin = Load("twin: Soldiers/Ranger");
    SceneObject& soldier = Load(R"(
soldier: BodykitController
  model: Soldiers/Ranger
  badge tag=IgnoreMaterial: MeshRenderer material=Materials/Ranger
  rifle: WeaponKit
    barrel: MeshRenderer material=Materials/Ranger)");
    BodykitController& bodykit = *soldier.Get<BodykitController>();
    // Tank 7 has a scale of its own, so 3 wins over the common 2. The badge, by its tag, and the
    // barrel, as part of the weapon, stay plain although they use the soldier's material.
    bodykit.DrawCamouflage(Make("textureMask=urban scale=2,2\n  + scales tank=7 scale=3,3"), 7);
    EXPECT_TRUE(MaskOf(soldier, "chest").image);
    EXPECT_FALSE(MaskOf(twin, "chest").image || MaskOf(soldier, "badge").image || MaskOf(soldier, "barrel").image);
    EXPECT_EQ(MaskOf(soldier, "chest").scale.x, 3);
    // The refresh names no tank, so the pattern falls back to its common scale.
    bodykit.RefreshCurrentMaterials();
    EXPECT_EQ(MaskOf(soldier, "chest").scale.x, 2);
    bodykit.DrawCamouflage(nullptr, 7);
    EXPECT_FALSE(MaskOf(soldier, "chest").image || bodykit.CurrentCamo());
}

TEST_F(Bodykits, EveryPatternHasItsMaskAndAFaultyDefinitionIsReported) {
    for (const auto* definition : Load("all: Hangar/Patterns").GetAllBelow<PatternInEditor>())
        EXPECT_TRUE(Pattern(*definition).TextureMask()) << definition->Name();
    // Checked before the faulty patterns below, because errors collects over the whole test.
    EXPECT_THAT(errors, IsEmpty());
    EXPECT_FALSE(Make("textureMask=plaid")->TextureMask());
    Make("");
    // A mask that cannot be found and one that is not named give one error each, in this order.
    // Two scales for the same tank are refused with an exception instead.
    EXPECT_THAT(errors, ElementsAre(HasSubstr("Marrowgate/Camouflages"), HasSubstr("is NULL")));
    EXPECT_THROW(Make("textureMask=urban\n  + scales tank=1\n  + scales tank=1"), std::invalid_argument);
}

TEST_F(Bodykits, InTheWindowOnlyClothWearsThePatternWhichMovesWithIt) {
    constexpr int SIDE = 200;
    SceneObject& view = Load(R"(
view
  camera at=0,0.5,-5: Camera orthographicSize=0.5 backdrop=Color
  thing: MeshRenderer, BodykitController)");
    Show("nothing");
    Game::Run(1);
    Screen::Current().SetSize({SIDE, SIDE});
    auto& window = services.Create<window::Window>();
    window.Open("", false);
    auto& renderer = view.Below<MeshRenderer>("thing");
    // The cloth fills the left half of the picture and the plain white box the right, so columns
    // 30 and 60 lie on cloth and column 150 does not.
    renderer.SetModel(std::make_shared<Model>("", "box cloth .5,1,.1 at=-.25,0,0\nbox #FFFFFF .5,1,.1 at=.25,0,0"));
    renderer.SetMaterial(std::make_shared<Material>("plain", "shader Lit"));
    view.Below<BodykitController>("thing").DrawCamouflage(Make(R"(textureMask=woodland scale=2,2
  + colors propertyKey=_Color1 color=#FF0000
  + colors propertyKey=_Color2 color=#00FF00
  + colors propertyKey=_Color3 color=#0000FF)"),
                                                          0);
    /// For each pixel of a column: the one colour that it has much of, or '-'.
    const auto column = [&](int x) {
        const std::vector<std::uint32_t> pixels = window.ReadPixels();
        std::string colors;
        for (int y = 5; y < SIDE - 5; ++y) {
            // Only the top three bits of each channel count, so a channel below 32 passes as zero:
            // red 255 with green 31 is still 'r', with green 32 it is '-'. Red is in the lowest
            // byte.
            const std::uint32_t lit = pixels[y * SIDE + x] & 0xE0E0E0;
            colors += (lit & ~0xFFu) == 0 ? 'r' : (lit & ~0xFF00u) == 0 ? 'g' : (lit & ~0xFF0000u) == 0 ? 'b' : '-';
        }
        return colors;
    };
    const std::string cloth = column(30) + column(60);
    EXPECT_THAT(cloth, testing::AllOf(HasSubstr("rrr"), HasSubstr("ggg"), HasSubstr("bbb")));
    EXPECT_THAT(column(150), Each('-'));
    // The camera moves along with the thing, so the picture must stay the same. A pattern fixed to
    // the world would slide over the cloth.
    view.SetPosition({.25f, .125f, 0});
    EXPECT_EQ(column(30) + column(60), cloth);
}

TEST(BotVehicleUpgrades, ReportsGearThatItDoesNotOwn) {
    BotVehicleUpgrades bot(1);
    // The ids are set and read through the base class. The bot was given no such gear, yet must
    // report both ids as they were set.
    VehicleUpgrades& upgrades = bot;
    upgrades.SetCamouflageId(3);
    upgrades.SetDecalId(5);
    EXPECT_EQ(std::pair(upgrades.CamouflageId(), upgrades.DecalId()), std::pair(3, 5));
}
