#include "engine/graphics/Camera.h"

#include <glm/gtc/matrix_transform.hpp>

#include "engine/graphics/Screen.h"
#include "engine/graphics/World.h"

COMPONENT(engine::Camera, _main, _fieldOfView, _orthographicSize, _near, _far, _depth, _layers, _backdrop, _background);

namespace engine {

Camera* Camera::Main() {
    if (!World::IsThere()) return nullptr;
    for (const Ref<Camera>& camera : World::Current().Cameras())
        if (camera->_main) return camera.Get();
    return nullptr;
}

void Camera::OnEnabled() { _world->Add(*this); }

void Camera::OnDisabled() {
    if (_world) _world->Remove(*this);
}

void Camera::SetFieldOfView(float degrees) {
    _fieldOfView = std::clamp(degrees, 1.f, 179.f);
    SceneObject::NoteChange();
}

void Camera::SetOrthographicSize(float size) {
    _orthographicSize = size;
    SceneObject::NoteChange();
}

void Camera::SetNear(float distance) {
    _near = distance;
    SceneObject::NoteChange();
}

void Camera::SetFar(float distance) {
    _far = distance;
    SceneObject::NoteChange();
}

void Camera::SetCullDistance(int layer, float distance) {
    _cullDistances.at(std::size_t(layer)) = distance;
    SceneObject::NoteChange();
}

bool Camera::Reaches(int layer, float distance) const {
    return (_layers >> layer & 1) && (CullDistance(layer) <= 0 || distance <= CullDistance(layer));
}

float Camera::Aspect() const { return float(_screen->Width()) / float(_screen->Height()); }

/// Without the object's scale.
glm::mat4 Camera::ToWorld() const {
    return glm::translate(glm::mat4(1), Owner().WorldPosition()) * glm::mat4_cast(Owner().WorldRotation());
}

glm::vec2 Camera::HalfSizeAt(float distance) const {
    const float height =
        _orthographicSize > 0 ? _orthographicSize : distance * std::tan(glm::radians(_fieldOfView) / 2);
    return {height * Aspect(), height};
}

glm::mat4 Camera::ToClip() const {
    const glm::vec2 half = HalfSizeAt(Near());
    const glm::mat4 lens = _orthographicSize > 0
                               ? glm::orthoLH_NO(-half.x, half.x, -half.y, half.y, Near(), Far())
                               : glm::perspectiveLH_NO(glm::radians(_fieldOfView), Aspect(), Near(), Far());
    return lens * glm::inverse(ToWorld());
}

glm::vec3 Camera::WorldToViewport(const glm::vec3& point) const {
    const glm::vec3 seen = glm::inverse(ToWorld()) * glm::vec4(point, 1);
    const glm::vec2 half = HalfSizeAt(seen.z);
    if (half.y == 0) return {.5f, .5f, 0};
    return {glm::vec2(seen) / half * .5f + .5f, seen.z};
}

glm::vec3 Camera::WorldToScreen(const glm::vec3& point) const {
    return WorldToViewport(point) * glm::vec3(_screen->Size(), 1);
}

glm::vec3 Camera::ViewportToWorld(const glm::vec3& point) const {
    return ToWorld() * glm::vec4((glm::vec2(point) * 2.f - 1.f) * HalfSizeAt(point.z), point.z, 1);
}

}  // namespace engine
