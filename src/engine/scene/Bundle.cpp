#include "engine/scene/Bundle.h"

#include "engine/async/Worker.h"
#include "engine/scene/Scenes.h"
#include "engine/storage/Resources.h"

namespace engine {

Task<std::shared_ptr<Bundle>> Bundle::LoadAsync(std::string path) {
    const Resources* resources = &Resources::Current();  // which outlive the workers, and do not change
    co_return co_await OnWorker([resources, path] {
        auto bundle = std::make_shared<Bundle>();
        for (const Json index = resources->ReadJson(path); const auto& [name, file] : index.AsObject()) {
            auto bytes = resources->Read(file.AsString());
            if (!bytes) ThrowMissing(fmt::format("{}, which {} lists", file.AsString(), path));
            bundle->_assets.Add(name, {file.AsString(), std::move(*bytes)});
        }
        return bundle;
    });
}

std::vector<std::string> Bundle::AssetNames() const {
    auto names = std::views::keys(_assets);
    return {names.begin(), names.end()};
}

const std::string* Bundle::Bytes(std::string_view name) const {
    const Asset* asset = _assets.Find(name);
    return asset ? &asset->bytes : nullptr;
}

bool Bundle::IsTemplate(std::string_view name) const {
    const Asset* asset = _assets.Find(name);
    return asset && asset->path.starts_with("resources/") && asset->path.ends_with(".scene");
}

SceneObject* Bundle::Object(std::string_view name) {
    Asset* asset = _assets.Find(name);
    if (!asset) return nullptr;
    if (!IsTemplate(name)) throw std::bad_cast();
    if (!asset->object)
        asset->object = &Template::FromText(asset->path, asset->bytes).CopyTo(Scenes::Current().Store());
    return asset->object.Get();
}

void Bundle::Unload(bool allObjects) {
    for (auto& [name, asset] : std::exchange(_assets, {}))
        if (allObjects && asset.object) asset.object->DestroyNow();
}

}  // namespace engine
