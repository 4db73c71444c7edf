#pragma once
#include "engine/interface/look/Image.h"
#include "engine/scene/Bundle.h"
#include "game/state/project/bundles/AssetBundleManager.h"

/// Takes assets out of bundles that are loaded, by the bundle's short name: the component of a template, or with
/// `ui::Image` a picture. An asset of the other kind throws std::bad_cast.
class BundleResourceManager {
public:
    template <class T> using Asset = std::conditional_t<std::same_as<T, ui::Image>, ui::ImagePointer, engine::Ref<T>>;

    /// None without the bundle, the asset or the component.
    template <class T> static Asset<T> LoadResource(std::string_view bundle, std::string_view name) {
        auto loaded = Find(bundle);
        return loaded ? LoadFromBundle<T>(*loaded, name) : nullptr;
    }
    /// All assets that have the component, in the bundle's order. None without the bundle.
    template <class T> static std::optional<std::vector<Asset<T>>> LoadResources(std::string_view bundle) {
        auto loaded = Find(bundle);
        if (!loaded) return std::nullopt;
        std::vector<Asset<T>> all;
        for (const std::string& name : loaded->AssetNames())
            if (auto asset = LoadFromBundle<T>(*loaded, name)) all.push_back(asset);
        return all;
    }

    /// Loads an asset asynchronously; an asset of the wrong kind gives none instead of throwing.
    template <class T> static engine::Task<Asset<T>> LoadResourceAsync(std::string bundle, std::string name) {
        if (Find(bundle)) co_await engine::NextFrame();
        auto loaded = Find(bundle);
        bool fits = loaded && loaded->IsTemplate(name) != std::same_as<T, ui::Image>;
        co_return fits ? LoadFromBundle<T>(*loaded, name) : nullptr;
    }
    template <class T> static engine::Task<std::vector<Asset<T>>> LoadResourcesAsync(std::string bundle) {
        if (Find(bundle)) co_await engine::NextFrame();
        co_return LoadResources<T>(bundle).value_or(std::vector<Asset<T>>());
    }

private:
    static std::shared_ptr<engine::Bundle> Find(std::string_view bundle) {
        return AssetBundleManager::GetBundle(AssetBundleManager::FullName(bundle));
    }
    template <class T> static Asset<T> LoadFromBundle(engine::Bundle& bundle, std::string_view name) {
        if constexpr (std::same_as<T, ui::Image>) {
            if (bundle.IsTemplate(name)) throw std::bad_cast();
            const std::string* bytes = bundle.Bytes(name);
            return bytes ? ui::Image::FromBytes(std::string(name), *bytes) : nullptr;
        } else {
            engine::SceneObject* object = bundle.Object(name);
            return object ? object->Get<T>() : nullptr;
        }
    }
};
