#pragma once
#include "engine/Engine.h"

/// The base of a component with a single instance, which is found in the scene or created on first access. A subclass
/// needs `COMPONENT(SceneSingleton<TheClass>);` besides its own `COMPONENT` line.
template <class T> class SceneSingleton : public engine::Component {
public:
    /// Finds or creates the instance; null only if a newly created one has destroyed itself.
    static T* instance() {
        if (_instance) return _instance.Get();
        engine::Ref<T> found = engine::Scenes::Current().Find<T>();
        if (!found) found = MakeTemporary();
        if (found) found->TakeUp();
        return found.Get();
    }

protected:
    /// Called whenever this component becomes the instance.
    virtual void Init() {}
    void OnWake() override {
        if (!_instance) TakeUp();
    }

private:
    static engine::Ref<T> MakeTemporary() {
        constexpr std::string_view NAME = engine::FullNameOfType<T>();
        engine::LogInfo("No instance of {}, a temporary one is created.", NAME);
        auto& object = engine::Scenes::Current().Root().AddChild(fmt::format("Temp Instance of {}", NAME));
        engine::Ref<T> made = &object.Add<T>();
        if (!made) engine::LogInfo("Problem during the creation of {}", NAME);
        return made;
    }
    void TakeUp() {
        _instance = static_cast<T*>(this);
        engine::Runtime::Current().onQuit.Add(engine::On(this, [] { _instance = nullptr; }));
        Init();
    }

    static inline engine::Ref<T> _instance;
};
