#pragma once
#include <map>

#include "engine/core/Single.h"
#include "engine/scene/Container.h"

namespace engine {

/// The scene that is playing, and the objects that survive it. "LoadingScene" is `assets/scenes/LoadingScene.scene`.
class Scenes : public Single<Scenes> {
public:
    explicit Scenes(Container& project) : _project(project) {}
    ~Scenes() { Unload(); }

    /// Replaces the active scene when the next frame begins. Of several requests, the last one counts. Throws at once
    /// if there is no such scene.
    void Load(std::string_view name);
    /// For a scene text that is not among the assets.
    void Load(std::string name, Template scene);
    /// Called between frames: carries out the last request. If a scene cannot be built, the error is logged and the new
    /// scene is empty.
    void Change();
    /// Destroys the active scene.
    void Unload();
    /// With the scene's name: before the old one is destroyed, and when all of the new one has woken.
    Event<const std::string&> onUnloading, onLoaded;

    /// Empty before the first scene.
    const std::string& ActiveName() const { return _name; }
    /// The active scene's, else the project's.
    Container& Services() const { return _scene ? *_scene : _project; }
    SceneObject& Root() const { return Services().Root(); }
    /// What lies below it survives scene loads, and finds only the project's services from then on.
    SceneObject& Survivors() const { return _project.Root(); }
    /// An inactive object that survives scene loads. Objects below it never wake; they are there to be read and copied.
    SceneObject& Store();

    // ---- searches in the scene, then among the survivors
    SceneObject* Find(std::string_view name) const;
    std::vector<SceneObject*> FindAllWithTag(std::string_view tag) const;
    template <class T> std::vector<T*> FindAll(Inactive inactive = Inactive::No) const {
        std::vector<T*> all;
        for (SceneObject* root : Roots()) std::ranges::copy(root->GetAllBelow<T>(inactive), std::back_inserter(all));
        return all;
    }
    template <class T> T* Find(Inactive inactive = Inactive::No) const {
        for (SceneObject* root : Roots())
            if (T* found = root->GetBelow<T>(inactive)) return found;
        return nullptr;
    }

    /// A settings asset: the component of a template that is copied once for the run, and never wakes.
    template <class T> T& Asset(std::string_view path) {
        T* found = AssetObject(path).Get<T>();
        if (!found) ThrowMissing(fmt::format("{} in {}", NameOfType<T>(), path));
        return *found;
    }

private:
    struct Request {
        std::string name;
        Template scene;
    };
    std::vector<SceneObject*> Roots() const;
    SceneObject& AssetObject(std::string_view path);

    Container& _project;
    std::unique_ptr<Container> _scene;
    std::string _name;
    std::optional<Request> _request;
    Ref<SceneObject> _store;
    std::map<std::string, Ref<SceneObject>, std::less<>> _assets;
};

}  // namespace engine
