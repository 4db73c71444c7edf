#pragma once
#include "engine/Engine.h"

namespace engine {
class Bundle;
}

/// Loads the bundles of `assets/AppBundles` with their dependencies, and counts the references to each.
class AssetBundleManager {
public:
    static constexpr std::string_view ASSET_BUNDLE_MANIFEST_NAME = "AppBundles";
    /// From this platform level on, bundles load side by side.
    static constexpr int MIN_ANDROID_API_FOR_COUROUTINE_BUNDLES = 23;

    /// "Weapons" is "marrowgate/weapons".
    static std::string FullName(std::string_view shortName);

    /// Calls must not overlap. The first also loads the manifest, and fails without it. A bundle that cannot
    /// be loaded is only logged; the next request that needs it tries again.
    static engine::Task<> DownloadAssetBundleAsync(std::string bundleName);
    /// Releases one reference. With the last one, unloads the bundle and releases one reference to each dependency.
    static void Unload(const std::string& bundleName, bool allObjects = false);
    /// None if it is not loaded.
    static std::shared_ptr<engine::Bundle> GetBundle(const std::string& bundleName);
};
