/*
 * Drives one object's animation in each frame: it measures how the object moves, advances and
 * mixes the controller's layers, applies the pose, fires the clips' events and then lets the rig
 * reach its goals. Parameters of all kinds are kept as floats in _values, which the setters write
 * and the layers read and reset through a span. The playback is built in the first working frame
 * with a controller; until then parameters can already be set.
 */
#include "engine/animation/Animator.h"

#include "engine/animation/AnimatorLayer.h"
#include "engine/animation/HumanRig.h"

COMPONENT(engine::Animator, _controller, _lookWeight);

namespace engine {

using Kind = AnimatorController::Kind;

namespace {
constexpr float GROUND_SMOOTHING = .05f;  // seconds over which the measured velocity is averaged
constexpr float FASTEST_WALK = 30;        // metres a second; an object that moves faster was put somewhere else
}  // namespace

struct Animator::Playback {
    Pose pose;
    std::vector<AnimatorLayer> layers;
    std::vector<const AnimationClip::Call*> events;
};

// Constructor and destructor stand here because the unique_ptr needs the complete Playback, which
// the header only declares.
Animator::Animator() = default;
Animator::~Animator() = default;

bool Animator::GetBool(NameHash name) const { return ValueOf(name, Kind::Bool) != 0; }
void Animator::SetBool(NameHash name, bool value) { ValueOf(name, Kind::Bool) = value ? 1 : 0; }
float Animator::GetFloat(NameHash name) const { return ValueOf(name, Kind::Float); }
int Animator::GetInteger(NameHash name) const { return ToInt(ValueOf(name, Kind::Integer)); }
// A float holds whole numbers exactly up to 16777216; 16777217 would come back as 16777216.
void Animator::SetInteger(NameHash name, int value) { ValueOf(name, Kind::Integer) = float(value); }
void Animator::SetTrigger(NameHash name) { ValueOf(name, Kind::Trigger) = 1; }
void Animator::ResetTrigger(NameHash name) { ValueOf(name, Kind::Trigger) = 0; }

void Animator::SetFloat(NameHash name, float value) {
    // A stored NaN would pass through a speed into a state's phase and stay there.
    if (std::isfinite(value)) ValueOf(name, Kind::Float) = value;
    else ComplainOnce("a parameter");
}

// A missing controller, an unknown name and a wrong kind all end in the same exception.
float& Animator::ValueOf(NameHash name, Kind kind) const {
    const auto index = _controller ? _controller->FindParameter(name) : std::nullopt;
    if (!index || _controller->Parameters()[*index].kind != kind)
        throw std::invalid_argument(fmt::format("the animator of {} has no such parameter ({})", Name(), name.value));
    return Values()[*index];
}

// Filled in one go and never resized afterwards: the layers hold a span of these floats and the
// pose is given pointers to them, which a reallocation would leave dangling.
std::span<float> Animator::Values() const {
    if (_values.empty())
        for (const auto& parameter : _controller->Parameters()) _values.push_back(parameter.initial);
    return _values;
}

AnimatorStateInfo Animator::CurrentState(std::size_t layer) const {
    if (_playback) return _playback->layers.at(layer).CurrentState();
    if (!_controller) return {};
    // The layers begin in their first state, so this matches what Bind will start. The controller
    // refuses a layer without states, so there is a front.
    const AnimatorController::State& first = _controller->Layers().at(layer).states.front();
    return {first.fullHash, first.shortHash};
}

void Animator::OnWake() { FrameLoop::Current().onAnimate.Add(On<&Animator::Animate>(this)); }

void Animator::Animate() {
    if (!IsWorking() || (!_playback && !Bind())) return;
    const auto seconds = float(Time().delta);
    MeasureGround(seconds);
    if (_rig) _rig->Relax();
    Play(seconds);
    // The events fired by Play can disable or destroy this animator, so it is asked again before
    // the IK.
    if (!_rig || !IsWorking()) return;
    _rig->Stand(seconds);
    onIk.Raise();
    if (_goals.DropWhatIsNotFinite()) ComplainOnce("a goal");
    // The handlers of onIk may have removed the rig, hence the second test.
    if (_rig) _rig->Reach(_goals, _lookWeight);
}

/// Waits for the first frame, when the components that the clips' events call have all been added.
bool Animator::Bind() {
    // The flag is set before the attempt and cleared only on success. If binding throws, it stays
    // set and later frames do not try again. Without a controller the flag is left alone, so one
    // that appears later is still bound.
    if (!_controller || std::exchange(_wasRefused, true)) return false;
    auto findFloat = [this](std::string_view name) -> float* {
        const auto index = _controller->FindParameter(NameHash(name));
        return index && _controller->Parameters()[*index].kind == Kind::Float ? &Values()[*index] : nullptr;
    };
    // Built aside and stored only when complete, so an exception leaves _playback null.
    auto playback = std::make_unique<Playback>(Pose(Owner(), findFloat));
    for (const auto& layer : _controller->Layers())
        playback->layers.emplace_back(*this, layer, Values(), playback->pose);
    _playback = std::move(playback);
    _rig = Owner().Get<HumanRig>();
    _wasRefused = false;
    return true;
}

void Animator::MeasureGround(float seconds) {
    if (seconds <= 0) return;
    const glm::vec3 position = Owner().WorldPosition();
    // Without a last position, as after enabling, the movement counts as zero instead of a jump
    // from an old place.
    const glm::vec3 moved = position - std::exchange(_lastPosition, position).value_or(position);
    // Turned and scaled into the object's own space, where the clips' velocities are given: .1
    // moved in .02 seconds at scale 2 is a velocity of 2.5.
    const glm::vec3 own = glm::conjugate(Owner().WorldRotation()) * moved / Owner().WorldScale();
    const glm::vec2 velocity = glm::vec2(own.x, own.z) / seconds;
    // The test must keep this form, as NaN fails it too and so never enters the average. The
    // exponential makes the smoothing independent of the frame rate: a step of .05 seconds covers
    // 63% of the difference, as do two of .025.
    if (glm::length(velocity) < FASTEST_WALK)
        _groundVelocity = Lerp(_groundVelocity, velocity, 1 - std::exp(-seconds / GROUND_SMOOTHING));
}

void Animator::Play(float seconds) {
    auto& [pose, layers, events] = *_playback;
    events.clear();
    _rootVelocity = glm::vec3(0);
    // Order matters: each layer mixes onto the pose and the root velocity left by those before it.
    for (AnimatorLayer& layer : layers) {
        layer.Advance({seconds, _groundVelocity}, events);
        layer.MixInto(pose);
        _rootVelocity = layer.RootVelocity(_rootVelocity);
    }
    pose.Apply(Pose::Unkeyed::Rests);
    // Fired only after all layers are done and the pose is applied, because a called method may
    // change or destroy objects. The test before each event stops the rest once the animator no
    // longer works.
    for (const AnimationClip::Call* event : events)
        if (IsWorking()) pose.Fire(*event);
}

void Animator::ComplainOnce(std::string_view what) {
    if (!std::exchange(_hasComplained, true)) LogError("The animator of {} got {} that is not finite", Name(), what);
}

}  // namespace engine
