#pragma once
#include "engine/async/Coroutine.h"
#include "engine/scene/ComponentClass.h"
#include "engine/services/Context.h"

namespace engine {

class SceneObject;

/// The base of components, which give a scene object its behaviour.
class Component : public Service {
public:
    SceneObject& Owner() const { return *_owner; }
    const std::string& Name() const;
    /// Its own switch. It works only while its object is active in the scene, too.
    bool IsEnabled() const { return _isEnabled; }
    bool IsWorking() const { return _isOn; }
    virtual void SetEnabled(bool enabled);
    /// For coroutines that end when the component is destroyed.
    CancelToken UntilDestroyed() const { return CancelToken(*this); }
    /// For coroutines that end when its object is switched off.
    CancelToken UntilSwitchedOff() const;
    /// Stops each Routine of its own; those that it begins later run.
    void StopAllRoutines() { _routines.Cancel(); }

protected:
    /// In OnEnabled: `WhileEnabled(event.Add(engine::On<&Lamp::Blink>(this)));` ends just before OnDisabled.
    void WhileEnabled(Subscription subscription) { _whileEnabled.Add(std::move(subscription)); }

    virtual void OnWake() {}         // once, when its object is first active
    virtual void OnEnabled() {}      // each time that it begins to work
    virtual void OnStart() {}        // once, before its first frame
    virtual void OnPhysicsStep() {}  // every 0.02 seconds of game time
    virtual void OnFrame() {}        // in order of creation, as the other two
    virtual void OnLateFrame() {}
    virtual void OnDisabled() {}
    /// Called when its object's size, the parent's size or the list of children has changed, even before OnWake.
    virtual void OnReshaped() {}
    /// Called when its object, or one above it, has moved; then not again until the object's place in the world has
    /// been read. An override may only set a flag, since the tree is in the middle of a change.
    virtual void OnMoved() {}
    virtual void OnLayerChanged() {}
    virtual void OnDestroyed() {}  // unless it never woke

private:
    friend class FrameLoop;
    friend class Routine;
    friend class SceneObject;
    void TakeApart() override;
    void TellReshaped();
    void Refresh();
    void SayGoodbye();

    static inline std::uint64_t _lastNumber = 0;
    std::uint64_t _number = ++_lastNumber;
    Ref<SceneObject> _owner;
    const ComponentClass* _class = nullptr;
    mutable CancelSource _routines;
    Subscriptions _whileEnabled;
    bool _isWaking = false, _hasWoken = false;
    bool _isEnabled = true, _isOn = false, _isStarted = false;
};

}  // namespace engine
