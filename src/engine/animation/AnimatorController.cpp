/*
 * Builds a state machine from rows that depend on those above them: states, blended clips and
 * transitions belong to the last layer, and a blended clip to the last state. Names of parameters
 * and states are turned into indices as soon as they are read, so they must be declared before
 * their use. The indices stay valid because the lists only grow while reading, and the finished
 * controller is shared as const.
 */
#include "engine/animation/AnimatorController.h"

#include "engine/text/Strings.h"

namespace engine {

using namespace animation_text;

namespace {
[[noreturn]] void ThrowUnknown(std::string_view what, std::string_view name) {
    throw std::runtime_error(fmt::format("there is no {} \"{}\"", what, name));
}
}  // namespace

ControllerPointer AnimatorController::Load(std::string_view name) {
    return LoadShared<AnimatorController>(name, "controller");
}

AnimatorController::AnimatorController(std::string_view file, std::string_view text) {
    ForEachRowAt(file, text, std::bind_front(&AnimatorController::ReadRow, this));
    // Whether a layer stays empty is known only after the last row, so the error takes its line
    // from the layer's stored origin.
    for (const Layer& layer : _layers)
        if (layer.states.empty()) layer.origin.Refuse("the layer has no state");
}

std::optional<std::size_t> AnimatorController::FindParameter(NameHash name) const {
    // Names are compared by hash alone, so the index found here is also what conditions, speeds
    // and blends store.
    const auto found = std::ranges::find(_parameters, name, &Parameter::hash);
    if (found == _parameters.end()) return {};
    return found - _parameters.begin();
}

void AnimatorController::ReadRow(const Words& words, const Origin& origin) {
    const std::string_view kind = words[0];
    if (kind == "bool") ReadParameter(Kind::Bool, words);
    else if (kind == "float") ReadParameter(Kind::Float, words);
    else if (kind == "integer") ReadParameter(Kind::Integer, words);
    else if (kind == "trigger") ReadParameter(Kind::Trigger, words);
    else if (kind == "layer") ReadLayer(words, origin);
    else if (kind == "state") ReadState(words, origin);
    else if (kind == "clip") ReadBlendedClip(words);
    else if (kind == "transition") ReadTransition(words);
    else ThrowUnknown("row", kind);
}

void AnimatorController::ReadParameter(Kind kind, const Words& words) {
    // One row may declare several parameters, as in "float speed=1 turn", where turn begins at 0.
    // A name must be unique across all kinds, since lookups by name ignore the kind.
    for (std::string_view word : words | std::views::drop(1)) {
        const auto [name, initial] = SplitSetting(word);
        if (FindParameter(NameHash(name))) throw std::runtime_error(fmt::format("\"{}\" is declared twice", name));
        _parameters.push_back({NameHash(name), kind, initial.empty() ? 0 : ReadNumber(initial)});
    }
}

void AnimatorController::ReadLayer(const Words& words, const Origin& origin) {
    Layer layer{.name = std::string(WordAt(words, 1)), .origin = origin};
    for (std::string_view word : words | std::views::drop(2)) {
        const auto [name, value] = SplitSetting(word);
        // Compares the whole word, so "adds=1" is refused as an unknown setting.
        if (word == "adds") layer.adds = true;
        else if (name == "joints") layer.joints = ReadWord<std::vector<std::string>>(value);
        else ThrowUnknown("setting", name);
    }
    _layers.push_back(std::move(layer));
}

void AnimatorController::ReadState(const Words& words, const Origin& origin) {
    Layer& layer = LastLayer();
    const std::string name(WordAt(words, 1));
    // "any" is reserved because a transition uses it in place of a source state. Names need to be
    // unique only within their layer; the full hash, of "Layer.State", includes the layer's name.
    if (name == "any" || std::ranges::count(layer.states, name, &State::name))
        throw std::runtime_error(fmt::format("the name \"{}\" is taken", name));
    State state{
        .name = name, .shortHash = NameHash(name), .fullHash = NameHash(layer.name + "." + name), .origin = origin};
    for (std::string_view word : words | std::views::drop(2)) ReadStateSetting(state, word);
    if (state.blend.size() > 2) throw std::runtime_error("a blend has one or two parameters");
    layer.states.push_back(std::move(state));
}

void AnimatorController::ReadStateSetting(State& state, std::string_view word) const {
    const auto [name, value] = SplitSetting(word);
    if (word == "gait") state.isGait = true;
    else if (name == "clip") AddClip(state, value, {});
    else if (name == "speed") state.speed = FloatNamed(value);
    else if (name == "blend")
        for (std::string_view each : Split(value, ',')) state.blend.push_back(FloatNamed(each));
    else if (name == "behaviours")
        for (std::string_view each : Split(value, ',')) state.behaviours.push_back(&ComponentClass::Named(each));
    else ThrowUnknown("setting", name);
}

void AnimatorController::ReadBlendedClip(const Words& words) {
    std::vector<State>& states = LastLayer().states;
    if (states.empty() || states.back().blend.empty()) throw std::runtime_error("the row belongs below a blend");
    // Reading the third word first also proves that words[1] exists.
    const auto [name, value] = SplitSetting(WordAt(words, 2));
    if (name != "at") ThrowUnknown("setting", name);
    const glm::vec4 point = ReadNumbers(value);
    // A single number fills all components, so with one parameter "at=.5" would become (.5, .5).
    // The second coordinate is therefore set to 0, which keeps the points on the line.
    AddClip(states.back(), words[1], {point.x, states.back().blend.size() == 2 ? point.y : 0});
}

void AnimatorController::AddClip(State& state, std::string_view name, const glm::vec2& point) const {
    ClipPointer clip = AnimationClip::Load(name);
    if (!clip) ThrowUnknown("clip", name);
    // Points must differ because the clips are weighed by their position. Clips and points are
    // added together, so the same index serves both.
    if (std::ranges::count(state.points, point)) throw std::runtime_error("two clips lie at the same point");
    state.clips.push_back(std::move(clip));
    state.points.push_back(point);
}

void AnimatorController::ReadTransition(const Words& words) {
    // Both ends are looked up in the last layer only, so a transition cannot lead into another
    // layer or to a state declared further down.
    Transition transition{.to = StateNamed(WordAt(words, 2))};
    if (words[1] != "any") transition.from = StateNamed(words[1]);
    bool readsConditions = false;
    for (std::string_view word : words | std::views::drop(3)) {
        const auto [name, value] = SplitSetting(word);
        // After "if" every word is a condition, and all of them must hold. Settings such as fade
        // and exit must therefore stand before it.
        if (readsConditions) transition.conditions.push_back(ReadCondition(word));
        else if (word == "if") readsConditions = true;
        else if (name == "fade") transition.fadeSeconds = ReadNumber(value);
        else if (name == "exit") transition.exitPhase = ReadNumber(value);
        else ThrowUnknown("setting", name);
    }
    // With neither, the transition would be due in every frame in which its source state is
    // current.
    if (transition.conditions.empty() && !transition.exitPhase)
        throw std::runtime_error("a transition needs a condition or an exit time");
    LastLayer().transitions.push_back(std::move(transition));
}

// Reduces the short forms to comparisons with 0: "!armed" becomes armed = 0 and "armed" becomes
// armed unequal 0. In "count!=3" the sign takes two characters but is stored as '!', with the
// value 3.
AnimatorController::Condition AnimatorController::ReadCondition(std::string_view word) const {
    if (word.starts_with('!')) return {ParameterNamed(word.substr(1)), '=', 0};
    const std::size_t sign = word.find_first_of("<>=!");
    if (sign == std::string_view::npos) return {ParameterNamed(word), '!', 0};
    const std::size_t signLength = word.substr(sign).starts_with("!=") ? 2 : 1;
    return {ParameterNamed(word.substr(0, sign)), word[sign], ReadNumber(word.substr(sign + signLength))};
}

std::size_t AnimatorController::ParameterNamed(std::string_view name) const {
    const auto found = FindParameter(NameHash(name));
    if (!found) ThrowUnknown("parameter", name);
    return *found;
}

std::size_t AnimatorController::FloatNamed(std::string_view name) const {
    const std::size_t index = ParameterNamed(name);
    // Speeds and blends take continuous values, so a parameter of another kind is reported as
    // unknown here although it exists.
    if (_parameters[index].kind != Kind::Float) ThrowUnknown("float parameter", name);
    return index;
}

std::size_t AnimatorController::StateNamed(std::string_view name) {
    const std::vector<State>& states = LastLayer().states;
    const auto found = std::ranges::find(states, name, &State::name);
    if (found == states.end()) ThrowUnknown("state", name);
    return std::size_t(found - states.begin());
}

// The reference holds only until the next layer row, which may move the layers in memory.
AnimatorController::Layer& AnimatorController::LastLayer() {
    if (_layers.empty()) throw std::runtime_error("the row belongs below a layer");
    return _layers.back();
}

// False means that the name was not found; "none" also yields a null pointer but counts as read.
bool ReadText(ControllerPointer& controller, std::string_view name) {
    controller = name == "none" ? nullptr : AnimatorController::Load(name);
    return controller || name == "none";
}

}  // namespace engine
