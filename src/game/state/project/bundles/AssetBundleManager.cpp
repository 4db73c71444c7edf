/*
 * Loads bundles with everything they depend on and keeps them in one map of entries. A download
 * first makes sure of the manifest, then queues the fixed bundles and the requested one, and
 * registers each load in the map when it ends. Unload follows the dependency names stored in the
 * entry to give back the references that the queue counted, so both sides must count the same way.
 * The map and the manifest are shared by the calls without a lock.
 */
#include "game/state/project/bundles/AssetBundleManager.h"

#include "engine/scene/Bundle.h"
#include "engine/text/Strings.h"
#include "game/state/project/Project.h"
#include "game/state/project/bundles/DownloadBundleOperation.h"

using Novaru::ProjectLayer::Project;

namespace {
constexpr std::string_view ALWAYS_INCLUDED_BUNDLES[] = {"weapons", "battle_weapons"};

using Names = std::vector<std::string>;
using Operation = engine::Owned<DownloadBundleOperation>;

// Stays in the map after a failed load too, because its references and those to its dependencies
// are already counted and Unload has to give them back.
struct AssetBundleRef {
    std::shared_ptr<engine::Bundle> AssetBundle;  // none: its load has failed
    Names Dependencies;
    int RefCount = 0;
};

engine::PerRun<engine::Json> manifest;  // each bundle's direct dependencies
engine::PerRun<std::map<std::string, AssetBundleRef>> loadedBundles;

// Goes depth first and skips names already gathered, so a bundle reached by two paths is listed
// once.
void CollectDependencies(const std::string& bundle, Names& all) {
    for (const engine::Json& each : (*manifest)[bundle].Items()) {
        std::string name = each.StringOr("");
        if (name.empty() || std::ranges::count(all, name)) continue;
        all.push_back(name);
        CollectDependencies(name, all);
    }
}

/// Direct and indirect ones.
Names DependenciesOf(const std::string& bundle) {
    Names all{bundle};  // which ends circular dependencies
    CollectDependencies(bundle, all);
    return {all.begin() + 1, all.end()};
}

/// The loads of one request. They start last in, first out, so that a bundle loads after its dependencies.
class DownloadQueue {
public:
    /// The reference count of a loaded bundle stays the same.
    void Request(const std::string& bundle) {
        if (!loadedBundles->contains(bundle)) return AddReference(bundle);
        Retry(bundle);
        for (const std::string& dependency : DependenciesOf(bundle)) Retry(dependency);
    }
    std::vector<Operation> TakeInStartingOrder() {
        std::ranges::reverse(_operations);
        return std::move(_operations);
    }

private:
    // A shared dependency is counted more than once: if A needs B and B needs C, a request for A
    // queues A and B with 1 and C with 2, once through B and once through A's own list. Unloading
    // A takes off the same numbers.
    void AddReference(const std::string& bundle) {
        if (auto loaded = loadedBundles->find(bundle); loaded != loadedBundles->end()) {
            ++loaded->second.RefCount;
            return Retry(bundle);
        }
        // A bundle that already waits in this queue is not loaded twice; its operation carries the
        // extra reference until it is registered.
        if (auto* queued = Find(bundle)) return static_cast<void>(++queued->RefCount);
        _operations.push_back(engine::MakeOwned<DownloadBundleOperation>(bundle));
        for (const std::string& dependency : DependenciesOf(bundle)) AddReference(dependency);
    }
    /// Repeats a failed load without adding references, since the entry has them already.
    void Retry(const std::string& bundle) {
        if (!loadedBundles->contains(bundle) || loadedBundles->at(bundle).AssetBundle || Find(bundle)) return;
        _operations.emplace_back(engine::MakeOwned<DownloadBundleOperation>(bundle))->RefCount = 0;
    }
    DownloadBundleOperation* Find(const std::string& bundle) const {
        auto found =
            std::ranges::find_if(_operations, [&](auto& operation) { return operation->BundleName() == bundle; });
        return found == _operations.end() ? nullptr : found->Get();
    }

    std::vector<Operation> _operations;
};

engine::Task<> DownloadManifest() {
    auto operation =
        engine::MakeOwned<DownloadBundleOperation>(std::string(AssetBundleManager::ASSET_BUNDLE_MANIFEST_NAME));
    co_await operation->DownloadAsync();
    // A failed download leaves no result and ends in the same throw as unreadable text. The
    // manifest then stays null, so the next request downloads it again.
    const std::string* text = operation->Result() ? operation->Result()->Bytes("AssetBundleManifest") : nullptr;
    auto read = text ? engine::Json::TryParse(*text) : std::nullopt;
    if (!read || !read->IsObject()) throw std::runtime_error("Can't load AssetBundleManifest");
    *manifest = *read;
}

engine::Task<> DownloadAndRegister(Operation operation) {
    co_await operation->DownloadAsync();
    // The counts are added: a new entry starts at 0 and gets the operation's 1 or more, while a
    // retry adds 0 to an existing count of, say, 3.
    AssetBundleRef& entry = (*loadedBundles)[operation->BundleName()];
    entry = {operation->Result(), DependenciesOf(operation->BundleName()), entry.RefCount + operation->RefCount};
    engine::LogInfo("Загружен бандл {}", operation->BundleName());
}
}  // namespace

std::string AssetBundleManager::FullName(std::string_view shortName) {
    return engine::ToLowerAscii(fmt::format("{}/{}", engine::NameOf(Project::CurInterface()), shortName));
}

engine::Task<> AssetBundleManager::DownloadAssetBundleAsync(std::string bundleName) {
    if (manifest->IsNull()) co_await DownloadManifest();
    DownloadQueue queue;
    // Request adds a reference only if there is no entry yet, so later downloads do not raise
    // these counts here.
    for (std::string_view each : ALWAYS_INCLUDED_BUNDLES) queue.Request(FullName(each));
    queue.Request(bundleName);

    bool isSideBySide = Project::GetSDKLevel() >= MIN_ANDROID_API_FOR_COUROUTINE_BUNDLES;
    std::vector<engine::Task<>> inProgress;
    for (Operation& operation : queue.TakeInStartingOrder()) {
        auto download = DownloadAndRegister(std::move(operation));
        if (isSideBySide) inProgress.push_back(std::move(download));
        else co_await download;
    }
    co_await engine::AllOf(std::move(inProgress));
}

void AssetBundleManager::Unload(const std::string& bundleName, bool allObjects) {
    auto found = loadedBundles->find(bundleName);
    if (found == loadedBundles->end() || --found->second.RefCount > 0) return;
    // Leaves the map before the recursion, so that the dependency names stay valid while the
    // nested calls remove other entries.
    auto entry = loadedBundles->extract(found);
    if (entry.mapped().AssetBundle) entry.mapped().AssetBundle->Unload(allObjects);
    engine::LogInfo("Выгружен бандл {}", entry.key());
    for (const std::string& dependency : entry.mapped().Dependencies) Unload(dependency, allObjects);
}

std::shared_ptr<engine::Bundle> AssetBundleManager::GetBundle(const std::string& bundleName) {
    auto found = loadedBundles->find(bundleName);
    return found == loadedBundles->end() ? nullptr : found->second.AssetBundle;
}
