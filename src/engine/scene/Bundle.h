#pragma once
#include "engine/data/Json.h"
#include "engine/scene/Template.h"

namespace engine {

/// Assets that are loaded and unloaded together. Its file is a JSON object of their names and their paths in `assets/`.
class Bundle {
public:
    /// Reads it with all its assets on a worker. Throws if one of them is not there.
    static Task<std::shared_ptr<Bundle>> LoadAsync(std::string path);

    /// In the file's order.
    std::vector<std::string> AssetNames() const;
    /// None if there is no such asset.
    const std::string* Bytes(std::string_view name) const;
    bool IsTemplate(std::string_view name) const;
    /// A template's object, made once, which never wakes and can be copied. None if there is no such asset;
    /// throws std::bad_cast if it is no template.
    SceneObject* Object(std::string_view name);
    /// Frees the assets; with `allObjects`, the objects that were made of them are destroyed too.
    void Unload(bool allObjects);

private:
    struct Asset {
        std::string path, bytes;
        Ref<SceneObject> object;
    };
    OrderedMap<std::string, Asset> _assets;
};

}  // namespace engine
