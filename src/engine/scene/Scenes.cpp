/*
 * Swaps scenes between frames and searches the objects that are alive. A Load only reads the text
 * and leaves a request; Change takes it, unloads the old container, builds the new one and raises
 * onLoaded. Searches look below the scene's root and then the project's, which also keeps the
 * copied settings assets across scene changes.
 */
#include "engine/scene/Scenes.h"

#include "engine/storage/Resources.h"

namespace engine {

void Scenes::Load(std::string_view name) {
    std::string file = fmt::format("scenes/{}.scene", name);
    auto text = Resources::Current().Read(file);
    // Thrown before the request is stored, so a wrong name leaves an earlier request in place.
    if (!text) ThrowMissing(fmt::format("scene {}", name));
    Load(std::string(name), Template::FromText(std::move(file), std::move(*text)));
}

void Scenes::Load(std::string name, Template scene) { _request = {std::move(name), std::move(scene)}; }

void Scenes::Change() {
    if (!_request) return;
    // Emptied first, so a Load called by a listener or a waking object waits for the next Change
    // instead of being lost.
    auto [name, scene] = *std::exchange(_request, {});
    Unload();
    _name = name;
    try {
        _scene = std::make_unique<Container>(&_project);
        _scene->Install(scene.Text(), scene.File());
        _scene->Start();
    } catch (...) {
        LogFailure(fmt::format("The scene {} is refused", name));
        return Unload();
    }
    onLoaded.Raise(name);
}

void Scenes::Unload() {
    if (!_scene) return;
    onUnloading.Raise(_name);
    _scene->DisposeAll();
    _scene->Root().DestroyNow();  // while its objects can still ask which scene this is
    _scene.reset();
    _name.clear();
}

std::vector<SceneObject*> Scenes::Roots() const {
    if (!_scene) return {&_project.Root()};
    return {&_scene->Root(), &_project.Root()};
}

SceneObject* Scenes::Find(std::string_view name) const {
    for (SceneObject* root : Roots())
        if (auto* found = root->FirstBelow([&](SceneObject& object) { return object.Name() == name; }, Inactive::No))
            return found;
    return nullptr;
}

std::vector<SceneObject*> Scenes::FindAllWithTag(std::string_view tag) const {
    std::vector<SceneObject*> all;
    for (SceneObject* root : Roots())
        root->ForEachBelow(
            [&](SceneObject& object) {
                if (object.Tag() == tag) all.push_back(&object);
            },
            Inactive::No);
    return all;
}

SceneObject& Scenes::AssetObject(std::string_view path) {
    Ref<SceneObject>& asset = _assets[std::string(path)];
    // A path without a template throws here and leaves an empty entry, so the next call tries
    // again.
    if (!asset) asset = &Template(path).CopyTo(Store());
    return *asset;
}

SceneObject& Scenes::Store() {
    // Switched off while still empty, so that nothing copied below it wakes.
    if (!_store) (_store = &Survivors().AddChild("store"))->SetActive(false);
    return *_store;
}

}  // namespace engine
