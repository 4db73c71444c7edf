#pragma once
#include "engine/animation/AnimationClip.h"
#include "engine/animation/NameHash.h"

namespace engine {

class AnimatorController;
using ControllerPointer = std::shared_ptr<const AnimatorController>;

/// The state machine of an Animator: which clips it plays, and when it changes between them. It is read from a text of
/// `assets/animations`; see docs/animation.md.
class AnimatorController {
public:
    enum class Kind { Bool, Float, Integer, Trigger };
    struct Parameter {
        NameHash hash;
        Kind kind;
        float initial = 0;
    };
    struct State {
        std::string name;
        NameHash shortHash, fullHash;
        std::vector<ClipPointer> clips;
        std::vector<glm::vec2> points;   // of each clip in the blend
        std::vector<std::size_t> blend;  // none, one or two parameters
        std::optional<std::size_t> speed;
        bool isGait = false;
        std::vector<const ComponentClass*> behaviours;
        animation_text::Origin origin;
    };
    struct Condition {
        std::size_t parameter;
        char comparison;  // '<', '>', '=', or '!' for unequal
        float value;
    };
    struct Transition {
        std::optional<std::size_t> from;  // none: any state
        std::size_t to = 0;
        float fadeSeconds = 0;
        std::optional<float> exitPhase;
        std::vector<Condition> conditions;
    };
    struct Layer {
        std::string name;
        bool adds = false;
        std::vector<std::string> joints;  // with those below them; none: all
        std::vector<State> states;        // it begins in the first
        std::vector<Transition> transitions;
        animation_text::Origin origin;
    };

    /// "Soldiers/Battle" is `animations/Soldiers/Battle.controller`. None if there is no such file.
    static ControllerPointer Load(std::string_view name);
    /// Throws an error that names the faulty line.
    AnimatorController(std::string_view file, std::string_view text);

    const std::vector<Parameter>& Parameters() const { return _parameters; }
    std::optional<std::size_t> FindParameter(NameHash name) const;
    const std::vector<Layer>& Layers() const { return _layers; }

private:
    void ReadRow(const Words& words, const animation_text::Origin& origin);
    void ReadParameter(Kind kind, const Words& words);
    void ReadLayer(const Words& words, const animation_text::Origin& origin);
    void ReadState(const Words& words, const animation_text::Origin& origin);
    void ReadStateSetting(State& state, std::string_view word) const;
    void ReadBlendedClip(const Words& words);
    void ReadTransition(const Words& words);
    Condition ReadCondition(std::string_view word) const;
    void AddClip(State& state, std::string_view name, const glm::vec2& point) const;
    std::size_t ParameterNamed(std::string_view name) const;
    std::size_t FloatNamed(std::string_view name) const;
    std::size_t StateNamed(std::string_view name);
    Layer& LastLayer();

    std::vector<Parameter> _parameters;
    std::vector<Layer> _layers;
};

/// In scene texts: a controller's name or "none".
bool ReadText(ControllerPointer& controller, std::string_view name);

}  // namespace engine
