#pragma once
#include "engine/scene/Template.h"
#include "engine/services/Context.h"

namespace engine {

/// A context with the objects that live as long as it does: the project's, or a scene's. Components can be its
/// services. `Start` injects everything that was bound or loaded before it; then wakes it, services first, each after
/// those that it uses; then initializes the services.
class Container final : public Context {
public:
    explicit Container(const Context* parent = nullptr);
    ~Container() override;
    SceneObject& Root() const { return *_root; }

    /// Makes the objects of a scene text, and runs the installers of its uppermost ones.
    void Install(std::string_view text, std::string_view file = {});

    /// A new object with a new component.
    template <class T, class... Interfaces> T& BindComponent(std::string_view name = NameOfType<T>()) {
        return BindFound<T, Interfaces...>(Postponed(std::string(name)).Add<T>());
    }
    /// The first such component in a copy of the template.
    template <class T, class... Interfaces> T& BindTemplate(const Template& model) {
        BeginInstalling();
        return BindFound<T, Interfaces...>(Demand<T>(model.CopyTo(*_root)));
    }
    template <class T, class... Interfaces> T& BindTemplate(std::string_view path) {
        return BindTemplate<T, Interfaces...>(Template(path));
    }
    /// The first such component of the scene, switched off or not.
    template <class T, class... Interfaces> T& BindInScene() { return BindFound<T, Interfaces...>(Demand<T>(*_root)); }
    /// A component that was made since installing began.
    template <class T, class... Interfaces> T& BindFound(T& component) {
        Adopt(component);
        Know<"", T, Interfaces...>(component, &component);
        return component;
    }

private:
    template <class T> static T& Demand(const SceneObject& tree) {
        T* found = tree.GetBelow<T>(Inactive::Too);
        if (!found) ThrowMissing(fmt::format("{} in {}", NameOfType<T>(), tree.Name()));
        return *found;
    }
    SceneObject& Postponed(std::string name);
    void OnInstalled(const std::vector<Service*>& services) override;

    Ref<SceneObject> _root;
};

/// Fills a container. It is a component, so a scene text gives it its settings; the installers of the objects below
/// it are nested, and run first. It gets services from the container itself, since its Inject fields are still empty.
class Installer : public Component {
public:
    void Run(Container& container);

protected:
    virtual void InstallBindings(Container& container) = 0;
};

}  // namespace engine
