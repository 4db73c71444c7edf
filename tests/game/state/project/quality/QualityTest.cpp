/*
 * Checks how a graphics level is chosen for a device, announced, and turned into materials and
 * shadow distances. QualityManager passes the level to engine::Quality and swaps materials by
 * name, while trees with a MaterialSwitcher follow their own list and the level in Settings.
 * Containers and MaterialManager deal with copies of materials, so those tests look at names,
 * counts and lifetimes. Swaps and copies may be spread over frames, which is why the tests run
 * frames or await them.
 */
#include "engine/graphics/Quality.h"

#include "engine/graphics/MeshRenderer.h"
#include "game/common/exchange/messages/SettingsMessages.h"
#include "game/features/settings/Settings.h"
#include "game/state/project/quality/MaterialManager.h"
#include "game/state/project/quality/MaterialSwitcherAuto.h"
#include "game/state/project/quality/MaterialsContainer.h"
#include "game/state/project/quality/QualityLevels.h"
#include "game/state/project/quality/QualityManager.h"
#include "platform/Device.h"
#include "support/Game.h"

using namespace Novaru::Global::Messages;
using engine::SceneObject;

namespace {

// The entry with the highest minimum that the level reaches wins, whatever the order of the lines;
// of two equal ones the first wins. Level 3 therefore takes Rock_max from the first entry for 2,
// and level 0 matches none.
constexpr auto SWITCHES = R"(
  + settings minGraphicsLevel=1 material=Marrowgate/Materials/Rock
  + settings minGraphicsLevel=4 material=Marrowgate/Materials/Rock_Umax
  + settings minGraphicsLevel=2 material=Marrowgate/Materials/Rock_max
  + settings minGraphicsLevel=2 material=Marrowgate/Materials/Rock)";

std::string MaterialOf(const SceneObject& object) { return object.Get<engine::MeshRenderer>()->Material()->Name(); }

struct GraphicsQuality : testing::Test, Game {
    GraphicsQuality() { platform::Device() = {.memoryMB = 8192}; }

    // Appends the rocks as children of the object that begins the text, so a test can pass a root
    // with children of its own.
    SceneObject& Rocks(int count, std::string text = "rocks") {
        for (int i = 0; i < count; ++i) text += "\n  rock: MeshRenderer material=Marrowgate/Materials/Rock";
        return Load(text);
    }
    static int CountIn(const SceneObject& rocks, std::string_view material) {
        // Each child must have a renderer with a material, because MaterialOf dereferences both
        // without asking.
        return int(std::ranges::count(rocks.Children(), material, [](auto* rock) { return MaterialOf(*rock); }));
    }
};

TEST(QualityLevels, FollowTheWeakerOfMemoryAndProcessor) {
    // The rows sit on both sides of each limit, and a value equal to the limit still belongs to
    // the lower level. Memory steps at 2048, 3072, 4096 and 6144 MB, the processor at 1400, 1600,
    // 1800 and 2000 MHz. 8192 MB with 1400 MHz gives 0, the weaker of the two.
    const struct {
        int megabytes, megahertz, optimal, highest;
    } DEVICES[] = {{2048, 3000, 0, 1}, {8192, 1400, 0, 1}, {2049, 1401, 1, 1}, {3072, 3000, 1, 1},
                   {8192, 1600, 1, 1}, {3073, 1601, 2, 3}, {4096, 3000, 2, 3}, {8192, 1800, 2, 3},
                   {4097, 1801, 3, 4}, {6144, 3000, 3, 4}, {8192, 2000, 3, 4}, {6145, 2001, 4, 4}};
    for (const auto& [megabytes, megahertz, optimal, highest] : DEVICES) {
        const platform::DeviceFacts device{.memoryMB = megabytes, .processorFrequency = megahertz};
        EXPECT_EQ(QualityLevels::Optimal(device), optimal) << megabytes << " MB, " << megahertz;
        EXPECT_EQ(QualityLevels::HighestAllowed(device), highest) << megabytes << " MB, " << megahertz;
    }
    // llvmpipe draws on the processor, so plenty of memory does not help: four processors give
    // MEDIUM and two give LOW. The highest level the player may choose stays ULTRA.
    platform::DeviceFacts software{
        .memoryMB = 16000, .processorCount = 4, .graphicsDeviceName = "llvmpipe (LLVM 15.0.6, 256 bits)"};
    EXPECT_EQ(QualityLevels::Optimal(software), QualityLevels::MEDIUM);
    software.processorCount = 2;
    EXPECT_EQ(QualityLevels::Optimal(software), QualityLevels::LOW);
    EXPECT_EQ(QualityLevels::HighestAllowed(software), QualityLevels::ULTRA);
}

TEST_F(GraphicsQuality, IsAnnouncedOnlyWhenItChanges) {
    auto& changes = Heard<QualityLevelChangedMessage>();
    auto& engines = Get<engine::Quality>();
    QualityManager::SetQualityLevel(0);
    EXPECT_TRUE(engines.Keywords().contains("QUALITY_LOW"));
    EXPECT_EQ(QualityManager::GetShellResPath("Rocket"), "Marrowgate/Shells/Rocket_min");

    QualityManager::SetQualityLevel(2);
    EXPECT_TRUE(engines.Keywords().empty());
    EXPECT_EQ(QualityManager::QualitySuffix(), "max");

    // Changes the engine's level behind the manager's back. Asking for 2 again must repair it and
    // log the mismatch, but not announce a change, since the manager was at 2 already.
    engines.SetLevel(4);
    QualityManager::SetQualityLevel(2);
    EXPECT_EQ(engines.Level(), 2);
    EXPECT_EQ(Logged("out of step"), 1);
    ASSERT_EQ(changes.size(), 2u);
    EXPECT_EQ(changes[1].CurrentQualityLevel, 2);
}

TEST_F(GraphicsQuality, SwapsToTheVariantIfThereIsOne) {
    using enum MaterialQualityLevel;
    SceneObject& rock = *Rocks(1).Child("rock");
    // Glow has no variants and must stay as it is; the bare renderer has no material at all and
    // must do no harm.
    SceneObject& lamp = Load("lamp: MeshRenderer material=Marrowgate/Materials/Glow\nbare: MeshRenderer");
    // Going from one variant to another, or to the same again, shows that the old suffix is
    // replaced and not extended: Rock_Umax becomes Rock_max.
    for (auto [variant, name] : {std::pair{mobile_max, "Rock_max"},
                                 {pc_max, "Rock_Umax"},
                                 {pc_max, "Rock_Umax"},
                                 {mobile_max, "Rock_max"},
                                 {mobile_default, "Rock"}}) {
        QualityManager::ChangeMaterialQuality(variant);
        EXPECT_EQ(MaterialOf(rock), name);
        EXPECT_EQ(MaterialOf(lamp), "Glow");
    }
    // The mark of a copy is dropped along with the old suffix before the new one is added.
    EXPECT_EQ(QualityManager::GetMaterialName(pc_max, "Rock_max (Instance)"), "Rock_Umax");
    EXPECT_EQ(QualityManager::GetMaterialName(mobile_default, "Rock_Umax"), "Rock");
}

TEST_F(GraphicsQuality, SpreadsASwapOverFramesAndOutlivesItsTree) {
    SceneObject& rocks = Rocks(70);
    const engine::Routine swap = Get<QualityManager>().ChangeObjectMaterials(&rocks);
    // One rock is swapped at once and twenty more with each frame. At that pace 61 of the 70 are
    // done after the loop, so the routine still has work left when its tree is destroyed.
    for (int swapped : {1, 21, 41}) {
        EXPECT_EQ(CountIn(rocks, "Rock_Umax"), swapped);
        RunFrames();
    }
    rocks.DestroyNow();
    RunFrames();
    EXPECT_FALSE(swap.IsRunning());
    EXPECT_EQ(Logged("ChangeObjectMaterials"), 0);
}

TEST_F(GraphicsQuality, LeavesATreeWithSwitchersToThem) {
    SceneObject& ruled =
        Load(std::string("ruled: MeshRenderer material=Marrowgate/Materials/Glow, MaterialSwitcher") + SWITCHES);
    // It has no switcher of its own, but lies below an object that has one. It therefore keeps
    // Rock even at level 4, where the manager would otherwise take the variant.
    SceneObject& plain = ruled.Load("plain: MeshRenderer material=Marrowgate/Materials/Rock");
    // Level 0 comes first, while the material is still the one loaded, because no entry applies to
    // it. Going from 4 down to 3 shows that the choice also moves back.
    for (auto [level, name] : {std::pair{0, "Glow"}, {1, "Rock"}, {2, "Rock_max"}, {4, "Rock_Umax"}, {3, "Rock_max"}}) {
        Settings::SetGraphicsLevel(level);
        Get<QualityManager>().ChangeObjectMaterials(&ruled);
        RunFrames(3);
        EXPECT_EQ(MaterialOf(ruled), name) << level;
    }
    EXPECT_EQ(MaterialOf(plain), "Rock");
}

TEST_F(GraphicsQuality, IsFollowedByAnAutomaticSwitcher) {
    SceneObject& rock = Load(std::string("rock: MeshRenderer, MaterialSwitcherAuto") + SWITCHES);
    // The renderer was loaded without a material, so this one comes from the switcher as it woke.
    // Later the change of level alone makes it swap, with no call for its tree.
    EXPECT_EQ(MaterialOf(rock), "Rock_Umax");
    Settings::SetGraphicsLevel(1);
    QualityManager::SetQualityLevel(1);
    EXPECT_EQ(MaterialOf(rock), "Rock");
}

TEST_F(GraphicsQuality, AContainerCopiesEachSharedMaterialOnce) {
    // The two rocks share one material and the inactive lamp has another, which makes two copies
    // for three renderers. The tagged object is passed over and keeps the shared original.
    SceneObject& tree = Rocks(2, R"(
tree: MaterialsContainer
  lamp active=false: MeshRenderer material=Marrowgate/Materials/Glow
  ignored tag=IgnoreMaterial: MeshRenderer material=Marrowgate/Materials/Rock)");
    auto& container = *tree.Get<MaterialsContainer>();
    ASSERT_EQ(container.GetMaterials(engine::Shader::Unlit).size(), 1u);
    EXPECT_EQ(container.Materials().size(), 2u);
    EXPECT_EQ(CountIn(tree, "Rock (Instance)"), 2);
    EXPECT_EQ(MaterialOf(*tree.Child("lamp")), "Glow (Instance)");
    EXPECT_EQ(MaterialOf(*tree.Child("ignored")), "Rock");
}

TEST_F(GraphicsQuality, CopiesCanBeHandedOutOverFramesUntilCancelled) {
    auto* renderer = Rocks(1).GetBelow<engine::MeshRenderer>();
    MaterialsContainer::RenderersByMaterial renderers;
    renderers[renderer->Material()] = {renderer};

    engine::CancelSource source;
    auto cancelled = MaterialsContainer::SetProcessMaterials_Async(renderers, source.Token());
    // The work has been started but not awaited. Cancelling now must leave the renderer with its
    // original material, and the wait ends in an exception.
    source.Cancel();
    EXPECT_THROW(Await(std::move(cancelled)), engine::Cancelled);
    EXPECT_EQ(renderer->Material()->Name(), "Rock");

    const auto copies = Await(MaterialsContainer::SetProcessMaterials_Async(renderers, {}));
    // The result holds the very copy that the renderer now uses, one for the one material.
    EXPECT_THAT(copies, testing::ElementsAre(renderer->Material()));
    EXPECT_EQ(renderer->Material()->Name(), "Rock (Instance)");
}

TEST_F(GraphicsQuality, RegisteredMaterialsLiveUntilAManagerWakes) {
    auto material = Rocks(1).GetBelow<engine::MeshRenderer>()->Material()->Copy();
    const std::weak_ptr<engine::Material> watched = material;
    // The pointer is moved, so the register holds the last share. A share kept here would stop the
    // weak pointer from ever expiring.
    MaterialManager::RegisterMaterial(std::move(material));
    EXPECT_FALSE(watched.expired());
    Add<MaterialManager>();
    EXPECT_TRUE(watched.expired());
}

TEST_F(GraphicsQuality, AScenesShadowDistanceHoldsAtItsLevelAndIsTakenBack) {
    auto& quality = Get<engine::Quality>();
    SceneObject& scene = Load(R"(
scene
  ultra: ShadowDistance qualityName=Ultra shadowDistance=20 restoreOnDestroy=true
  low: ShadowDistance qualityName=Low shadowDistance=7)");
    // Read before any frame runs, as this is the value that must return when the object is
    // destroyed.
    const float usual = quality.ShadowDistance();
    RunFrames();
    // Only the component named after the current level acts, so the 7 of the other one plays no
    // part yet.
    EXPECT_EQ(quality.ShadowDistance(), 10);
    scene.Child("ultra")->DestroyNow();
    EXPECT_EQ(quality.ShadowDistance(), usual);

    Settings::SetGraphicsLevel(1);
    quality.SetLevel(1);
    // The component for Low takes effect with this message, after both the setting and the
    // engine's level have moved to 1.
    Get<Novaru::Exchange::IMessageBrokerGlobal>().Publish(SettingsSubmitedMessage{});
    EXPECT_EQ(quality.ShadowDistance(), 7);

    SceneObject& far = Load("far: ShadowDistanceSwitcher");
    // The switcher acts as soon as it is loaded, without a frame, and gives back the 7 it found
    // and not the usual distance.
    EXPECT_EQ(quality.ShadowDistance(), 400);
    far.DestroyNow();
    EXPECT_EQ(quality.ShadowDistance(), 7);
}

}  // namespace
