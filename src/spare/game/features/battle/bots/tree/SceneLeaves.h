#pragma once

#include "game/features/battle/bots/tree/BTNode.h"

namespace engine {
class Animator;
}

namespace Bots {

class Condition : public BTNode {
public:
    explicit Condition(BTPredicate condition) : _fn(std::move(condition)) {}
    BTState Tick() override { return _fn() ? BTState::Success : BTState::Failure; }

private:
    BTPredicate _fn;
};

/// Sets or resets a trigger of an animator.
class Trigger : public BTNode {
public:
    Trigger(engine::Animator& target, std::string name, bool isSet = true);
    BTState Tick() override;
    std::string ToString() const override { return "Trigger : " + _triggerName; }

private:
    engine::Ref<engine::Animator> _animator;
    std::string _triggerName;
    bool _set;
};

class SetBool : public BTNode {
public:
    SetBool(engine::Animator& target, std::string name, bool isOn);
    BTState Tick() override;
    std::string ToString() const override;

private:
    engine::Ref<engine::Animator> _animator;
    std::string _triggerName;
    bool _value;
};

/// Continues until a layer is in the state, named as "State" or "Layer.State".
class WaitForAnimatorState : public BTNode {
public:
    /// Logs an error if the layer has no such state.
    WaitForAnimatorState(engine::Animator& target, std::string name, int layerIndex = 0);
    BTState Tick() override;
    std::string ToString() const override { return "Wait For State : " + _stateName; }

private:
    engine::Ref<engine::Animator> _animator;
    std::string _stateName;
    int _layer;
};

class SetActive : public BTNode {
public:
    SetActive(engine::SceneObject& object, bool isActive) : _sceneObject(&object), _active(isActive) {}
    BTState Tick() override;
    std::string ToString() const override;

private:
    engine::Ref<engine::SceneObject> _sceneObject;
    bool _active;
};

/// Ends its root for good.
class Terminate : public BTNode {
public:
    BTState Tick() override { return BTState::Abort; }
};

class Log : public BTNode {
public:
    explicit Log(std::string message) : _msg(std::move(message)) {}
    BTState Tick() override;

private:
    std::string _msg;
};

}  // namespace Bots
