#pragma once
#include "engine/interface/look/Color.h"
#include "engine/tweens/Tween.h"

namespace ui {
class Element;
class TextMesh;
}  // namespace ui

/// Starts tweens: `_move = tweens::Move(*_marker, tab, 1).SetEase(Ease::InOutQuad);`. The first argument is the owner.
namespace engine::tweens {

Tween Number(const Object& owner, std::function<float()> get, std::function<void(float)> set, float to, float seconds);

Tween Move(SceneObject& object, const glm::vec3& to, float seconds);
/// Turns to these local angles along the shortest arc.
Tween Turn(SceneObject& object, const glm::vec3& degrees, float seconds);
/// Turns as the numbers say, also beyond 360°. A relative one turns around the object's own axes.
Tween Spin(SceneObject& object, const glm::vec3& degrees, float seconds);
Tween Scale(SceneObject& object, const glm::vec3& to, float seconds);
/// Changes the object's rectangle in the interface.
Tween Resize(SceneObject& object, const glm::vec2& to, float seconds);

/// Changes only the alpha of its colour.
Tween Fade(ui::Element& element, float to, float seconds);
/// Shows the text letter by letter; a relative one writes on behind what is there.
Tween Type(ui::TextMesh& label, std::string text, float seconds);

}  // namespace engine::tweens
