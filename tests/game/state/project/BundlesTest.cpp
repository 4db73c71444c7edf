#include "engine/physics/Collider.h"
#include "game/state/project/bundles/BundleResourceManager.h"
#include "platform/Device.h"
#include "support/Stage.h"

using Manager = AssetBundleManager;

namespace {
/// Two maps need the houses, which need the bricks.
struct Bundles : testing::Test, Stage {
    void SetUp() override {
        resources.LayOver(assets.path);
        Write("AppBundles/manifest.json", R"({"town":["houses"],"port":["houses"],"houses":["bricks"]})");
        for (auto name : {"town", "port", "houses", "bricks"}) Write(std::string("AppBundles/") + name, "{}");
    }
    void Write(const std::string& path, std::string_view text) { engine::WriteFile(assets.path / path, text); }
    void Download(std::string name) { Await(Manager::DownloadAssetBundleAsync(std::move(name))); }
    static std::string Loaded() {
        std::string loaded;
        for (std::string name : {"town", "port", "houses", "bricks"})
            loaded += Manager::GetBundle(name) ? name + " " : "";
        return loaded;
    }
    ::TempFolder assets;
};
}  // namespace

TEST_F(Bundles, WhatIsSharedIsLoadedOnceAndGoesWithTheLastWhoNeedsIt) {
    for (auto name : {"town", "port", "houses"}) Download(name);
    EXPECT_EQ(Logged("Загружен бандл bricks"), 1);
    Manager::Unload("town");
    Manager::Unload("town");
    EXPECT_EQ(Loaded(), "port houses bricks ");
    Manager::Unload("port");
    EXPECT_EQ(Loaded(), "");
    EXPECT_TRUE(Manager::GetBundle("marrowgate/battle_weapons"));
}

TEST_F(Bundles, OnAnOldPlatformTheyLoadOneByOneLastInFirstOut) {
    platform::Device().operatingSystem = "Android OS 5.1 / API-22";
    Download("town");
    EXPECT_THAT(log,
                testing::ElementsAre("Загружен бандл bricks", "Загружен бандл houses", "Загружен бандл town",
                                     "Загружен бандл marrowgate/battle_weapons", "Загружен бандл marrowgate/weapons"));
}

TEST_F(Bundles, AFailedLoadIsRepeatedIntoItsEntry) {
    Write("AppBundles/houses", R"({"Roof":"resources/Lost.scene"})");
    Download("town");
    EXPECT_EQ(Loaded(), "town bricks ");
    EXPECT_EQ(Logged("[BundleDownloadError] "), 1);

    Write("resources/Lost.scene", "roof");
    Download("town");
    EXPECT_EQ(Loaded(), "town houses bricks ");
    Manager::Unload("town");
    EXPECT_EQ(Loaded(), "");
}

TEST_F(Bundles, WithoutAManifestNothingLoads) {
    Write("AppBundles/manifest.json", "[");
    EXPECT_THAT([this] { Download("town"); },
                testing::ThrowsMessage<std::runtime_error>("Can't load AssetBundleManifest"));
}

TEST_F(Bundles, HandOutTheComponentsOfTheirTemplates) {
    using Assets = BundleResourceManager;
    EXPECT_FALSE(Assets::LoadResources<engine::BoxCollider>("weapons"));
    EXPECT_TRUE(Await(Assets::LoadResourcesAsync<engine::BoxCollider>("weapons")).empty());

    Write("AppBundles/marrowgate/weapons", R"({"Rifle":"resources/Rifle.scene","Sling":"resources/Sling.scene"})");
    Write("resources/Rifle.scene", "Rifle: BoxCollider");
    Write("resources/Sling.scene", "Sling");
    Download("town");
    auto rifle = Await(Assets::LoadResourceAsync<engine::BoxCollider>("weapons", "Rifle"));
    EXPECT_EQ(Assets::LoadResources<engine::BoxCollider>("weapons"), std::vector{rifle});
    EXPECT_FALSE(Assets::LoadResource<engine::BoxCollider>("weapons", "Bow"));
    EXPECT_THROW(Assets::LoadResource<ui::Image>("weapons", "Rifle"), std::bad_cast);
    Manager::Unload("marrowgate/weapons");
    Manager::Unload("marrowgate/weapons");
    EXPECT_TRUE(rifle);  // its objects are kept
}
