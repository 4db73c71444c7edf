#include "engine/scene/Placement.h"

#include <glm/gtc/matrix_transform.hpp>
#include <stdexcept>

#include "engine/scene/Registration.h"

namespace engine {

glm::vec2 DirectionOf(Align align) {
    static constexpr glm::vec2 DIRECTIONS[] = {{0, 0},   {-1, 0}, {1, 0},  {0, -1}, {0, 1},
                                               {-1, -1}, {1, -1}, {-1, 1}, {1, 1}};
    return DIRECTIONS[std::size_t(align)];
}

bool Placement::Read(std::string_view name, std::string_view value) {
    if (name == "at") {
        glm::vec2 flat;
        if (!ReadText(flat, value)) return ReadText(position, value);
        position = {flat, 0};
        return true;
    }
    if (name == "scale") {
        float all;
        if (!ReadText(all, value)) return ReadText(scale, value);
        scale = glm::vec3(all);
        return true;
    }
    if (name == "rotation") {
        glm::vec3 angles;
        if (!ReadText(angles, value)) return false;
        rotation = FromEuler(angles);
        return true;
    }
    if (name == "size") return ReadText(size, value);
    if (name == "stretch") return ReadText(stretch, value);
    if (name == "align") return ReadText(align, value);
    if (name == "alpha") return ReadText(alpha, value);
    return name == "clips" && ReadText(clips, value);
}

// ---- what a scene object does with it

void SceneObject::SetPlace(const Placement& place) {
    _place = place;
    Settle();
}

void SceneObject::SetPosition(const glm::vec3& position) {
    if (std::exchange(_place.position, position) != position) Moved();
}

void SceneObject::SetRotation(const glm::quat& rotation) {
    _place.rotation = rotation;
    Moved();
}

void SceneObject::SetScale(const glm::vec3& scale) {
    if (std::exchange(_place.scale, scale) == scale) return;
    Settle();
    if (_parent) _parent->TellReshaped();
}

void SceneObject::SetAlpha(float alpha) {
    if (std::exchange(_place.alpha, alpha) != alpha) NoteChange();
}

void SceneObject::SetSize(const glm::vec2& size) {
    if (size == _size) return;
    _place.size += size - _size;
    Settle();
}

void SceneObject::MoveCorners(const glm::vec2& lowerLeft, const glm::vec2& upperRight) {
    glm::vec2 growth = upperRight - lowerLeft, middle = (lowerLeft + upperRight) * .5f;
    _place.position += glm::vec3(middle + DirectionOf(_place.align) * growth * .5f, 0);
    _place.size += growth;
    Settle();
}

/// Works out its size and origin, which depend on the size above, and notifies the components and children that this
/// affects.
void SceneObject::Settle() {
    glm::vec2 above = _parent ? _parent->_size : glm::vec2(0);
    glm::vec2 size = _place.size + _place.stretch * above;
    _origin = DirectionOf(_place.align) * (above - size * glm::vec2(_place.scale)) * .5f;
    Moved();
    if (std::exchange(_size, size) == size) return;
    for (std::size_t i = 0; i < Children().size(); ++i) {
        SceneObject* child = _children[i];
        child->Settle();
        child->TellReshaped();
    }
    TellReshaped();
    if (_parent) _parent->TellReshaped();
}

void SceneObject::TellReshaped() {
    for (std::size_t i = 0; i < _components.size(); ++i) _components[i]->TellReshaped();
}

void SceneObject::Moved() {
    NoteChange();
    if (!std::exchange(_isPlaced, false)) return;
    for (Component* component : _components) component->OnMoved();
    for (SceneObject* child : Children()) child->Moved();
}

glm::mat4 SceneObject::ToParent() const {
    glm::mat4 matrix = glm::scale(glm::mat4_cast(_place.rotation), _place.scale);
    matrix[3] = {_place.position + glm::vec3(_origin, 0), 1};
    return matrix;
}

const glm::mat4& SceneObject::ToWorld() const {
    if (!std::exchange(_isPlaced, true)) _toWorld = _parent ? _parent->ToWorld() * ToParent() : ToParent();
    return _toWorld;
}

glm::quat SceneObject::WorldRotation() const {
    return _parent ? _parent->WorldRotation() * _place.rotation : _place.rotation;
}
glm::vec3 SceneObject::WorldScale() const { return _parent ? _parent->WorldScale() * _place.scale : _place.scale; }

void SceneObject::SetWorldRotation(const glm::quat& rotation) {
    SetRotation(_parent ? glm::inverse(_parent->WorldRotation()) * rotation : rotation);
}

/// Where the matrix has no inverse, this is the nearest point to `otherwise` of those that come nearest in the world.
glm::vec3 SceneObject::ToLocal(const glm::vec3& point, const glm::vec3& otherwise) const {
    glm::dmat3 axes(ToWorld());
    glm::dvec3 offset = glm::dvec3(point) - glm::dvec3(WorldPosition());
    glm::vec3 scale = WorldScale();
    if (scale.x != 0 && scale.y != 0 && scale.z != 0) return glm::inverse(axes) * offset;

    glm::dmat3 square = glm::transpose(axes) * axes;
    double damping = std::max((square[0].x + square[1].y + square[2].z) * 1e-10, 1e-60);
    glm::dvec3 missing = offset - axes * glm::dvec3(otherwise);
    return glm::dvec3(otherwise) + glm::inverse(square + glm::dmat3(damping)) * (glm::transpose(axes) * missing);
}

void SceneObject::SetWorldPosition(const glm::vec3& position) {
    glm::vec3 origin(_origin, 0);
    SetPosition((_parent ? _parent->ToLocal(position, _place.position + origin) : position) - origin);
}

void SceneObject::SetParent(SceneObject& parent, Keep keep) {
    if (parent.IsDestroyed()) ThrowMissing(parent._name);
    if (IsLeaving()) return;  // the new parent would keep it past its end
    for (auto* above = &parent; above; above = above->_parent)
        if (above == this) throw std::logic_error(_name + " cannot lie below itself");
    auto position = WorldPosition(), scale = WorldScale();
    auto rotation = WorldRotation();
    Leave();
    Join(parent);
    if (keep == Keep::World) {
        _place.rotation = glm::inverse(parent.WorldRotation()) * rotation;
        glm::vec3 above = parent.WorldScale();
        for (int axis = 0; axis < 3; ++axis)
            if (above[axis] != 0 && scale[axis] != 0) _place.scale[axis] = scale[axis] / above[axis];
        Settle();
        SetWorldPosition(position);
    }
    Refresh();
}

}  // namespace engine
