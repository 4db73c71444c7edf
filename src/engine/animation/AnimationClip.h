#pragma once
#include "engine/animation/AnimationText.h"
#include "engine/animation/KeyCurve.h"

namespace engine {

class AnimationClip;
using ClipPointer = std::shared_ptr<const AnimationClip>;

/// A movement, read from a text of `assets/animations`. See docs/animation.md.
class AnimationClip {
public:
    enum class Keyed { Place, Turn, Scale, Field, Parameter };
    struct Track {
        Keyed keyed;
        std::string target;  // a joint or a parameter
        std::string field;   // "Light.range"
        KeyCurve curve;
        animation_text::Origin origin;
    };
    /// Calls a method of a component on the animated object.
    struct Call {
        float time;
        std::string method;
        std::optional<std::int32_t> argument;
        animation_text::Origin origin;
    };

    /// "Soldiers/Stand" is `animations/Soldiers/Stand.clip`. None if there is no such file.
    static ClipPointer Load(std::string_view name);
    /// Throws an error that names the faulty line.
    AnimationClip(std::string_view file, std::string_view text);

    /// The file's name without its folders and extension.
    const std::string& Name() const { return _name; }
    float Length() const { return _length; }
    bool Loops() const { return _loops; }
    /// The velocity of the animated walk or run, in the object's own directions. The clip itself does not move the
    /// object.
    const glm::vec3& RootVelocity() const { return _rootVelocity; }
    const std::vector<Track>& Tracks() const { return _tracks; }
    const std::vector<Call>& Events() const { return _events; }

    /// The time within the clip at a phase. A phase counts how many times the clip has been played: 2.5 is the middle
    /// of the third time.
    float TimeAt(double phase) const;
    /// Adds the events that a step from one phase to another passes, forwards or backwards: each once, in order.
    void CollectEvents(double from, double to, std::vector<const Call*>& passed) const;

private:
    void ReadRow(const Words& words, const animation_text::Origin& origin);
    void ReadTrack(Keyed keyed, const Words& words, const animation_text::Origin& origin);
    void ReadEvent(const Words& words, const animation_text::Origin& origin);
    float ReadTime(std::string_view word) const;

    std::string _name;
    float _length = 1;
    bool _loops = false;
    glm::vec3 _rootVelocity{0};
    std::vector<Track> _tracks;
    std::vector<Call> _events;
};

/// In scene texts: a clip's name or "none".
bool ReadText(ClipPointer& clip, std::string_view name);

}  // namespace engine
