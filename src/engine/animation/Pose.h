#pragma once
#include "engine/animation/AnimationClip.h"

namespace engine {

/// A clip whose tracks are bound to the joints and fields of an object.
struct BoundClip {
    struct Track {
        const KeyCurve* curve;
        std::size_t channel;
    };
    ClipPointer clip;
    std::vector<Track> tracks;
};

/// Mixes clips, layer by layer, and hands the result to the joints and fields below one object.
/// Turns are mixed as angles, so a clip can turn a joint by more than 180 degrees.
class Pose {
public:
    /// Finds the value of a float parameter; none if there is no such parameter.
    using FindParameter = std::function<float*(std::string_view name)>;
    /// What happens to a joint or a field that some bound clip animates, but none of the playing ones: it returns to
    /// its rest value, or keeps its last one.
    enum class Unkeyed { Rests, Stays };

    explicit Pose(SceneObject& root, FindParameter findParameter = {});
    /// If joints are given, only tracks of these and of the objects below them are bound. A joint or field that is
    /// bound for the first time takes its present value as its rest value. Throws with the clip's file and line for an
    /// unknown joint, field, parameter or method.
    BoundClip Bind(const ClipPointer& clip, std::span<SceneObject* const> joints = {});
    /// "self" is the root. Throws with the origin if there is none.
    SceneObject& JointNamed(std::string_view name, const animation_text::Origin& origin) const;

    /// Mixes a clip into the open layer: in place of the layers below, or on top of them.
    void Mix(const BoundClip& clip, double phase, float weight, bool adds = false);
    void CloseLayer();
    /// Writes the closed layers, and begins the next pose.
    void Apply(Unkeyed unkeyed);
    /// Calls the event's method on each component of the root that lists it.
    void Fire(const AnimationClip::Call& event) const;

private:
    struct Channel {
        AnimationClip::Keyed keyed;
        Ref<SceneObject> joint;
        Ref<Component> component;  // of a field
        std::span<float> numbers;  // of a field or a parameter
        glm::vec4 rest{0}, value{0}, change{0};
        std::optional<glm::vec4> written;
        bool isKeyed = false;
    };
    Channel ChannelFor(const AnimationClip::Track& track) const;
    static void FindField(Channel& channel, const AnimationClip::Track& track);
    static glm::vec4 Read(const Channel& channel);
    static void Write(Channel& channel);

    SceneObject& _root;
    FindParameter _findParameter;
    std::vector<Channel> _channels;
};

}  // namespace engine
