#pragma once
#include "engine/Engine.h"

namespace engine {
class Bundle;
}

/// Loads the bundles of `assets/AppBundles` with all that they depend on, and counts who needs each.
class AssetBundleManager {
public:
    static constexpr std::string_view ASSET_BUNDLE_MANIFEST_NAME = "AppBundles";
    /// From this platform level on, bundles load side by side.
    static constexpr int MIN_ANDROID_API_FOR_COUROUTINE_BUNDLES = 23;

    /// "Weapons" is "marrowgate/weapons".
    static std::string FullName(std::string_view shortName);

    /// One at a time. The first also loads the manifest, and fails without it. A bundle that cannot be loaded is only
    /// logged, and tried again by the next request that needs it.
    static engine::Task<> DownloadAssetBundleAsync(std::string bundleName);
    /// Drops one reference; the last one unloads it, and drops one of each that it depends on.
    static void Unload(const std::string& bundleName, bool allObjects = false);
    /// None if it is not loaded.
    static std::shared_ptr<engine::Bundle> GetBundle(const std::string& bundleName);
};
