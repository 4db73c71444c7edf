/*
 * Blends animation clips into the joints, component fields and parameters of one object. Bind
 * resolves the names in a clip to channels, which all clips bound to this pose share, and hands
 * back indices into them. In a frame, Mix gathers the changes of a layer's clips, CloseLayer adds
 * them to the channel values, and Apply writes the result and sets the values back to rest for the
 * next frame. Fire calls an event's method on the root's components.
 */
#include "engine/animation/Pose.h"

#include "engine/interface/look/Color.h"

namespace engine {

using Keyed = AnimationClip::Keyed;

namespace {
bool LiesAtOrBelow(const SceneObject* object, std::span<SceneObject* const> joints) {
    for (; object; object = object->Parent())
        if (std::ranges::count(joints, object)) return true;
    return false;
}

/// How many floats a field of this type consists of; 0 if a clip cannot key it.
std::size_t CountFloats(const FieldType* type) {
    if (type == &TYPE<float>) return 1;
    if (type == &TYPE<glm::vec2>) return 2;
    if (type == &TYPE<glm::vec3>) return 3;
    return type == &TYPE<glm::vec4> || type == &TYPE<ui::Color> ? 4 : 0;
}

bool Lists(const Component& component, std::string_view method) {
    const Member* member = ComponentClass::Of(typeid(component)).Find(method);
    return member && member->call;
}
}  // namespace

Pose::Pose(SceneObject& root, FindParameter findParameter) : _root(root), _findParameter(std::move(findParameter)) {}

// Names are checked here, before anything plays, so a wrong one is reported with its place in the
// text. The bound tracks point at curves inside the clip and must not outlive it.
BoundClip Pose::Bind(const ClipPointer& clip, std::span<SceneObject* const> joints) {
    for (const AnimationClip::Call& event : clip->Events())
        if (std::ranges::none_of(_root.Components(), [&](Component* each) { return Lists(*each, event.method); }))
            event.origin.Refuse(fmt::format("{} has no method \"{}\"", _root.Name(), event.method));

    BoundClip bound{clip, {}};
    for (const AnimationClip::Track& track : clip->Tracks()) {
        const Channel wanted = ChannelFor(track);
        // An empty list of joints lets every track through. Parameters have no joint, so the list
        // does not hold them back.
        if (wanted.joint && !joints.empty() && !LiesAtOrBelow(wanted.joint.Get(), joints)) continue;
        // The address of the numbers tells two fields of the same joint apart; for places, turns
        // and scales it is null on both sides.
        const auto known = std::ranges::find_if(_channels, [&](const Channel& each) {
            return each.keyed == wanted.keyed && each.joint == wanted.joint &&
                   each.numbers.data() == wanted.numbers.data();
        });
        // For a new channel this is the index that push_back fills next. Channels are only added,
        // so indices given out earlier stay valid.
        bound.tracks.push_back({&track.curve, std::size_t(known - _channels.begin())});
        if (known == _channels.end()) _channels.push_back(wanted);
    }
    return bound;
}

SceneObject& Pose::JointNamed(std::string_view name, const animation_text::Origin& origin) const {
    // "self" stands for the root itself.
    SceneObject* joint = name == "self" ? &_root : _root.Below(name);
    if (!joint) origin.Refuse(fmt::format("{} has no joint \"{}\"", _root.Name(), name));
    return *joint;
}

Pose::Channel Pose::ChannelFor(const AnimationClip::Track& track) const {
    Channel channel{.keyed = track.keyed};
    if (track.keyed == Keyed::Parameter) {
        float* parameter = _findParameter ? _findParameter(track.target) : nullptr;
        if (!parameter) track.origin.Refuse(fmt::format("there is no float parameter \"{}\"", track.target));
        channel.numbers = {parameter, 1};
    } else {
        channel.joint = &JointNamed(track.target, track.origin);
    }
    if (track.keyed == Keyed::Field) FindField(channel, track);
    // The rest value is what the object holds when the channel is first bound. Later binds of the
    // same target drop their own reading, so a pose in mid-animation does not become the rest.
    channel.rest = channel.value = Read(channel);
    return channel;
}

void Pose::FindField(Channel& channel, const AnimationClip::Track& track) {
    for (Component* component : channel.joint->Components()) {
        const ComponentClass& type = ComponentClass::Of(typeid(*component));
        for (const Member& member : type.members) {
            // Tracks name a field as "Type.member". A type that cannot be keyed is passed over as
            // if it were not there, and the cast below relies on that.
            if (!CountFloats(member.type) || fmt::format("{}.{}", type.name, member.name) != track.field) continue;
            channel.component = component;
            channel.numbers = {static_cast<float*>(member.field(*component)), CountFloats(member.type)};
            return;
        }
    }
    track.origin.Refuse(fmt::format("{} has no number, vector or colour \"{}\"", track.target, track.field));
}

void Pose::Mix(const BoundClip& clip, double phase, float weight, bool adds) {
    const float time = clip.clip->TimeAt(phase);
    for (const auto& [curve, index] : clip.tracks) {
        Channel& channel = _channels[index];
        // Changes are measured from the value of the layers below, which stays put until
        // CloseLayer, so the order of the clips does not matter. From 2, clips at 4 and 6 with
        // weights .25 and .75 add .5 and 3, which gives 5.5. Weights that sum to less than 1 let
        // the layers below show through. An adding clip contributes its own value, not the
        // distance to it.
        channel.change += (adds ? curve->At(time) : curve->At(time) - channel.value) * weight;
        channel.isKeyed = true;
    }
}

void Pose::CloseLayer() {
    // Clears the change as well, so the next layer starts from nothing.
    for (Channel& channel : _channels) channel.value += std::exchange(channel.change, glm::vec4(0));
}

void Pose::Apply(Unkeyed unkeyed) {
    for (Channel& channel : _channels) {
        // What rests is put back once, and is then the game's to move.
        if (channel.isKeyed || (unkeyed == Unkeyed::Rests && channel.written)) Write(channel);
        // Forgetting the written value makes the branch above skip this channel until a clip keys
        // it again.
        if (!channel.isKeyed) channel.written.reset();
        // Without this the changes of each frame would pile up on those of the last.
        channel.value = channel.rest;
        channel.isKeyed = false;
    }
}

void Pose::Fire(const AnimationClip::Call& event) const {
    const Value argument = event.argument.value_or(0);
    const Arguments arguments(&argument, event.argument ? 1 : 0);
    // The called method may destroy the root or change its components, so both are looked at anew
    // in each round, by index and not by iterator.
    for (std::size_t i = 0; !_root.IsDestroyed() && i < _root.Components().size(); ++i) {
        Component& component = *_root.Components()[i];
        if (!Lists(component, event.method)) continue;
        Guard(component, event.method, [&] {
            if (!CallByName(component, event.method, arguments)) event.origin.Refuse("the argument does not fit");
        });
    }
}

glm::vec4 Pose::Read(const Channel& channel) {
    if (channel.keyed == Keyed::Place) return {channel.joint->Position(), 0};
    if (channel.keyed == Keyed::Scale) return {channel.joint->Scale(), 0};
    if (channel.keyed == Keyed::Turn) {
        const glm::vec3 angles = channel.joint->Angles();
        // Angles are brought to within half a turn of 0, as they are mixed as plain numbers: 350
        // becomes -10, and halfway to 10 is then 0 and not 180.
        return {DeltaAngle(0, angles.x), DeltaAngle(0, angles.y), DeltaAngle(0, angles.z), 0};
    }
    glm::vec4 value(0);
    std::ranges::copy(channel.numbers, &value.x);
    return value;
}

void Pose::Write(Channel& channel) {
    // An empty written value differs from any value, so the first write after a rest counts as a
    // change.
    const bool hasChanged = std::exchange(channel.written, channel.value) != channel.value;
    if (channel.keyed == Keyed::Parameter) channel.numbers[0] = channel.value.x;
    SceneObject* joint = channel.joint.Get();
    if (!joint) return;
    if (channel.keyed == Keyed::Place) joint->SetPosition(channel.value);
    if (channel.keyed == Keyed::Scale) joint->SetScale(channel.value);
    if (channel.keyed == Keyed::Turn) {
        // The joint is left alone when it already has this rotation.
        if (const glm::quat turn = FromEuler(channel.value); turn != joint->Rotation()) joint->SetRotation(turn);
    }
    if (channel.component) {
        // This goes straight into the component's memory, past any setter, so the scene has to be
        // told, but only when the value differs from the last one written.
        std::copy_n(&channel.value.x, channel.numbers.size(), channel.numbers.begin());
        if (hasChanged) SceneObject::NoteChange();
    }
}

}  // namespace engine
