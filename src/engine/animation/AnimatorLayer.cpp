/*
 * Plays one layer of a controller: it takes due transitions, fades between states, moves their
 * phases on and hands the weighted clips to the pose. Advance must run before MixInto and
 * RootVelocity, which use the weights, phases and velocities it leaves in the states. The states'
 * weights begin with 1 on the first and keep a sum of 1 through each fade. Parameters are read
 * from the animator's own values, and a used trigger is reset there.
 */
#include "engine/animation/AnimatorLayer.h"

#include "engine/animation/Animator.h"
#include "engine/animation/Blend.h"

COMPONENT(engine::StateBehaviour);

namespace engine {

namespace {
bool Holds(const AnimatorController::Condition& condition, float value) {
    if (condition.comparison == '<') return value < condition.value;
    if (condition.comparison == '>') return value > condition.value;
    // Covers '=' and '!': the values must be equal exactly when the comparison is '='. With '!'
    // and 3, a value of 3 gives true == false, so the condition fails.
    return (value == condition.value) == (condition.comparison == '=');
}

Component& FindOrAdd(SceneObject& object, const ComponentClass& type) {
    // Only the exact class matches, not one derived from it. States that name the same behaviour
    // therefore share one component on the object.
    for (Component* component : object.Components())
        if (&ComponentClass::Of(typeid(*component)) == &type) return *component;
    return object.Add(type);
}
}  // namespace

AnimatorLayer::AnimatorLayer(Animator& animator, const AnimatorController::Layer& layer, std::span<float> values,
                             Pose& pose)
    : _animator(&animator), _layer(&layer), _values(values) {
    std::vector<SceneObject*> joints;
    joints.reserve(layer.joints.size());
    for (const std::string& name : layer.joints) joints.push_back(&pose.JointNamed(name, layer.origin));
    for (const AnimatorController::State& source : layer.states) _states.push_back(BindState(source, pose, joints));
    _states.front().weight = 1;
}

AnimatorLayer::State AnimatorLayer::BindState(const AnimatorController::State& source, Pose& pose,
                                              std::span<SceneObject* const> joints) const {
    // The clip weights start at 0 and are computed anew each time the state plays.
    State state{.source = &source, .weights = std::vector<float>(source.clips.size())};
    for (const ComponentClass* type : source.behaviours) {
        auto* behaviour = dynamic_cast<StateBehaviour*>(&FindOrAdd(_animator->Owner(), *type));
        if (!behaviour) source.origin.Refuse(fmt::format("{} is no StateBehaviour", type->name));
        state.behaviours.emplace_back(behaviour);
    }
    for (const ClipPointer& clip : source.clips) {
        state.clips.push_back(pose.Bind(clip, joints));
        // Only the horizontal part is kept, to compare with the measured ground velocity.
        state.velocities.emplace_back(clip->RootVelocity().x, clip->RootVelocity().z);
    }
    return state;
}

AnimatorStateInfo AnimatorLayer::CurrentState() const {
    const State& state = _states[_current];
    return {state.source->fullHash, state.source->shortHash, state.phase};
}

void AnimatorLayer::Advance(const Step& step, std::vector<const AnimationClip::Call*>& events) {
    // The first state is entered here and not in the constructor, so its behaviours are told when
    // playing begins.
    if (!std::exchange(_hasBegun, true)) Tell(&StateBehaviour::OnStateEnter, "OnStateEnter");
    // At most one transition is taken in a step, and the earliest row wins if several are due.
    const auto due = std::ranges::find_if(_layer->transitions, [&](const Transition& each) { return IsDue(each); });
    if (due != _layer->transitions.end()) Take(*due);
    // Fading comes before playing, so that a newly entered state already has weight and moves on
    // in this same step.
    Fade(step.seconds);
    for (State& state : _states)
        if (state.weight > 0) Play(state, step);

    // Only the heaviest clip of the heaviest state gives events. Otherwise a footstep keyed in
    // both a walk and a run would sound twice while they are blended.
    const State& heaviest = *std::ranges::max_element(_states, {}, &State::weight);
    if (!heaviest.clips.empty()) {
        const auto clip = std::size_t(std::ranges::max_element(heaviest.weights) - heaviest.weights.begin());
        heaviest.clips[clip].clip->CollectEvents(heaviest.lastPhase, heaviest.phase, events);
    }
    Tell(&StateBehaviour::OnStateUpdate, "OnStateUpdate");
}

bool AnimatorLayer::IsDue(const Transition& transition) const {
    if (transition.from && transition.from != _current) return false;
    // The absolute value lets a state that plays backwards reach its exit as well: with an exit of
    // 1, phase -1 is enough.
    if (transition.exitPhase && std::abs(_states[_current].phase) < *transition.exitPhase) return false;
    for (const AnimatorController::Condition& condition : transition.conditions)
        if (!Holds(condition, _values[condition.parameter])) return false;
    // From any state, only a trigger restarts the current one: a lasting condition would do so in every frame.
    return transition.from || transition.to != _current ||
           std::ranges::any_of(transition.conditions, [&](const auto& each) { return IsTrigger(each); });
}

bool AnimatorLayer::IsTrigger(const AnimatorController::Condition& condition) const {
    return _animator->Controller()->Parameters()[condition.parameter].kind == AnimatorController::Kind::Trigger;
}

void AnimatorLayer::Take(const Transition& transition) {
    // Triggers are reset before the behaviours are told, so one that a behaviour sets again is
    // kept for a later transition.
    for (const AnimatorController::Condition& condition : transition.conditions)
        if (IsTrigger(condition)) _values[condition.parameter] = 0;
    // Tell addresses the current state, so the exit must be told before _current changes and the
    // entry after it.
    Tell(&StateBehaviour::OnStateExit, "OnStateExit");
    const State& from = _states[_current];
    State& to = _states[transition.to];
    const bool keepsInStep = from.source->isGait && to.source->isGait;
    // Between gaits the part of the stride carries over, so the feet stay in step: phase 3.4
    // becomes .4. Whole rounds are dropped, so an exit phase counts afresh from the entry.
    to.phase = keepsInStep ? from.phase - std::floor(from.phase) : 0;
    _current = transition.to;
    _fadeSeconds = transition.fadeSeconds;
    Tell(&StateBehaviour::OnStateEnter, "OnStateEnter");
}

/// The current state gains weight, and all others lose theirs in proportion, so a fade can be interrupted.
void AnimatorLayer::Fade(float seconds) {
    const float before = _states[_current].weight;
    // Also prevents a division by zero below, when no other state has weight.
    if (before >= 1) return;
    // A state that still has weight needs only the rest of the fade: from .4 it takes 60% of the
    // time.
    const float now = _fadeSeconds > 0 ? std::min(1.f, before + seconds / _fadeSeconds) : 1;
    // If the current weight goes from .25 to .5, the others shrink by .5 / .75 and their sum falls
    // from .75 to .5. The current state is scaled too, so its weight must be set after the loop.
    for (State& state : _states) state.weight *= (1 - now) / (1 - before);
    _states[_current].weight = now;
}

void AnimatorLayer::Play(State& state, const Step& step) const {
    const float speed = state.source->speed ? _values[*state.source->speed] : 1;
    WeighByParameters(state);
    // A state without clips counts as one second long, so its phase still advances and exit phases
    // work.
    float length = state.clips.empty() ? 1 : 0;
    state.rootVelocity = glm::vec3(0);
    for (std::size_t i = 0; i < state.clips.size(); ++i) {
        state.rootVelocity += state.clips[i].clip->RootVelocity() * (state.weights[i] * speed);
        length += state.clips[i].clip->Length() * state.weights[i];
    }
    // All clips of a state share one phase, so their lengths are blended: clips of 1 and 2 seconds
    // at half weight each make a round of 1.5 seconds. For a gait, FollowGround weighs the clips
    // anew, after the root velocity was summed with the weights from the parameters.
    const float rate = state.source->isGait ? FollowGround(state, step.groundVelocity, speed) : speed / length;
    // Stored after a transition may have reset the phase, so the events collected cover this
    // step's play and not the jump.
    state.lastPhase = state.phase;
    state.phase += double(rate) * step.seconds;
}

void AnimatorLayer::WeighByParameters(State& state) const {
    const std::vector<std::size_t>& blend = state.source->blend;
    // Without a blend the position is 0, where the state's own clip lies.
    if (blend.size() == 2)
        WeighAroundOrigin({_values[blend[0]], _values[blend[1]]}, state.source->points, state.weights);
    else WeighAlongLine(blend.empty() ? 0 : _values[blend[0]], state.source->points, state.weights);
}

/// Weighs a gait's clips so that they match the real movement, and returns the strides that this makes in a second.
float AnimatorLayer::FollowGround(State& state, const glm::vec2& groundVelocity, float speed) {
    constexpr float SLOWEST = .1f, SHORTEST_STRIDE = .01f;
    // Below the full pace, the steps get both shorter and slower, each by the root of the share.
    float fullPace = 0;
    for (const glm::vec2& velocity : state.velocities) fullPace = std::max(fullPace, glm::length(velocity));
    const float pace = glm::length(groundVelocity) / std::max(speed, SLOWEST);
    // With a pace of 1 and a full pace of 4 the clips are weighed for a velocity of 2, half the
    // full stride. If the clips last one second, the rate below is then 1 / 2, so the steps are
    // also half as frequent.
    WeighAroundOrigin(Normalized(groundVelocity) * std::sqrt(pace * fullPace), state.velocities, state.weights);
    glm::vec2 stride(0);
    for (std::size_t i = 0; i < state.clips.size(); ++i)
        stride += state.velocities[i] * (state.clips[i].clip->Length() * state.weights[i]);
    // An object that stands still gets a rate of 0, which halts the phase. The lower bound keeps
    // the rate finite when opposite clips cancel out.
    return glm::length(groundVelocity) / std::max(glm::length(stride), SHORTEST_STRIDE);
}

void AnimatorLayer::MixInto(Pose& pose) const {
    for (const State& state : _states)
        for (std::size_t i = 0; state.weight > 0 && i < state.clips.size(); ++i)
            if (state.weights[i] > 0)
                pose.Mix(state.clips[i], state.phase, state.weight * state.weights[i], _layer->adds);
    // Closes the layer even if it mixed nothing, so each layer is closed exactly once in a frame.
    pose.CloseLayer();
}

glm::vec3 AnimatorLayer::RootVelocity(const glm::vec3& below) const {
    const bool replaces = !_layer->adds && _layer->joints.empty();
    glm::vec3 velocity = below;
    for (const State& state : _states)
        if (!state.clips.empty())
            velocity += (replaces ? state.rootVelocity - below : state.rootVelocity) * state.weight;
    return velocity;
}

void AnimatorLayer::Tell(Callback callback, std::string_view name) const {
    for (const Ref<StateBehaviour>& behaviour : _states[_current].behaviours)
        if (behaviour && !_animator->IsDestroyed())
            Guard(*behaviour, name, [&] { (*behaviour.*callback)(*_animator, CurrentState()); });
}

}  // namespace engine
