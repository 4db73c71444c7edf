#include "engine/tweens/Tweens.h"

#include "engine/interface/TextMesh.h"
#include "engine/text/Strings.h"

namespace engine::tweens {

namespace {

/// Interpolates what the getter reads. The functions are called only while the owner lives.
template <class Value> Tween Interpolate(const Object& owner, auto get, auto set, const Value& to, float seconds) {
    return Tween(owner, seconds, [=](bool isRelative) -> Tween::Show {
        // NOLINTNEXTLINE(performance-unnecessary-copy-initialization): the tween overwrites what get() refers to
        const Value from = get(), goal = isRelative ? Value(from + to) : to;
        return [=](float share) { set(glm::mix(from, goal, share)); };
    });
}

/// Two triples of angles mean each rotation. This picks the one whose yaw and roll are nearer to the goal's, so that a
/// wheel which stands at a pitch of 120° goes on around x alone.
glm::vec3 AnglesNear(const glm::quat& rotation, const glm::vec3& goal) {
    const auto offBy = [&](const glm::vec3& angles) {
        return std::abs(DeltaAngle(angles.y, goal.y)) + std::abs(DeltaAngle(angles.z, goal.z));
    };
    const glm::vec3 plain = ToEuler(rotation), flipped{180 - plain.x, plain.y + 180, plain.z + 180};
    glm::vec3 angles = offBy(flipped) < offBy(plain) && offBy(flipped) < 90 ? flipped : plain;
    constexpr float NOISE = .1f;  // 359.99° is a rounded 0°, and no full turn
    for (int axis = 0; axis < 3; ++axis) angles[axis] = Repeat(angles[axis] + NOISE, 360) - NOISE;
    return angles;
}

}  // namespace

Tween Number(const Object& owner, std::function<float()> get, std::function<void(float)> set, float to, float seconds) {
    return Interpolate(owner, std::move(get), std::move(set), to, seconds);
}

Tween Move(SceneObject& object, const glm::vec3& to, float seconds) {
    return Interpolate(object, std::bind_front(&SceneObject::Position, &object),
                       std::bind_front(&SceneObject::SetPosition, &object), to, seconds);
}

Tween Turn(SceneObject& object, const glm::vec3& degrees, float seconds) {
    return Tween(object, seconds, [&object, degrees](bool isRelative) -> Tween::Show {
        const glm::quat from = object.Rotation(), goal = isRelative ? from * FromEuler(degrees) : FromEuler(degrees);
        return [&object, from, goal](float share) { object.SetRotation(Slerp(from, goal, share)); };
    });
}

Tween Spin(SceneObject& object, const glm::vec3& degrees, float seconds) {
    return Tween(object, seconds, [&object, degrees](bool isRelative) -> Tween::Show {
        const glm::quat base = isRelative ? object.Rotation() : glm::quat(1, 0, 0, 0);
        const glm::vec3 from = isRelative ? glm::vec3(0) : AnglesNear(object.Rotation(), degrees);
        return [=, &object](float share) { object.SetRotation(base * FromEuler(glm::mix(from, degrees, share))); };
    });
}

Tween Scale(SceneObject& object, const glm::vec3& to, float seconds) {
    return Interpolate(object, std::bind_front(&SceneObject::Scale, &object),
                       std::bind_front(&SceneObject::SetScale, &object), to, seconds);
}

Tween Resize(SceneObject& object, const glm::vec2& to, float seconds) {
    return Interpolate(object, std::bind_front(&SceneObject::Size, &object),
                       std::bind_front(&SceneObject::SetSize, &object), to, seconds);
}

Tween Fade(ui::Element& element, float to, float seconds) {
    const auto get = [&element] { return element.Color().a; };
    return Interpolate(element, get, std::bind_front(&ui::Element::SetAlpha, &element), to, seconds);
}

Tween Type(ui::TextMesh& label, std::string text, float seconds) {
    return Tween(label, seconds, [&label, text = std::move(text)](bool isRelative) -> Tween::Show {
        const std::string before = isRelative ? label.Text() : "";
        const auto letters = float(ToCharacters(text).size());
        return [=, &label](float share) {
            label.SetText(before + std::string(FirstCharacters(text, std::size_t(RoundToInt(letters * share)))));
        };
    });
}

}  // namespace engine::tweens
