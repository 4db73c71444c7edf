#pragma once
#include "engine/animation/AnimatorController.h"
#include "engine/animation/Pose.h"
#include "engine/animation/StateBehaviour.h"

namespace engine {

/// The state machine of one layer of an Animator.
class AnimatorLayer {
public:
    /// The input of one frame.
    struct Step {
        float seconds;
        glm::vec2 groundVelocity;  // x and z of how the object really moves, in its own space
    };

    /// `values` must outlive the layer. Throws if a clip names a joint or a field that the animated object does not
    /// have.
    AnimatorLayer(Animator& animator, const AnimatorController::Layer& layer, std::span<float> values, Pose& pose);

    AnimatorStateInfo CurrentState() const;
    /// Starts a transition if one is due, advances the clips, and adds the events that they have passed.
    void Advance(const Step& step, std::vector<const AnimationClip::Call*>& events);
    void MixInto(Pose& pose) const;
    /// The root velocity in the object's own directions, laid over that of the layers below.
    glm::vec3 RootVelocity(const glm::vec3& below) const;

private:
    struct State {
        const AnimatorController::State* source;
        std::vector<BoundClip> clips;
        std::vector<Ref<StateBehaviour>> behaviours;
        std::vector<glm::vec2> velocities;  // of the clips over the ground
        std::vector<float> weights;         // of the clips
        glm::vec3 rootVelocity{0};
        double phase = 0, lastPhase = 0;
        float weight = 0;  // in the layer: below 1 during a fade
    };
    using Transition = AnimatorController::Transition;
    using Callback = void (StateBehaviour::*)(Animator&, const AnimatorStateInfo&);

    State BindState(const AnimatorController::State& source, Pose& pose, std::span<SceneObject* const> joints) const;
    bool IsDue(const Transition& transition) const;
    bool IsTrigger(const AnimatorController::Condition& condition) const;
    void Take(const Transition& transition);
    void Fade(float seconds);
    void Play(State& state, const Step& step) const;
    void WeighByParameters(State& state) const;
    static float FollowGround(State& state, const glm::vec2& groundVelocity, float speed);
    void Tell(Callback callback, std::string_view name) const;

    Animator* _animator;
    const AnimatorController::Layer* _layer;
    std::span<float> _values;
    std::vector<State> _states;
    std::size_t _current = 0;
    float _fadeSeconds = 0;
    bool _hasBegun = false;
};

}  // namespace engine
