#pragma once
#include "engine/core/Math.h"
#include "engine/physics/Convex.h"
#include "engine/scene/Component.h"

struct btDbvtNode;

namespace engine {

class Physics;
class RigidBody;

/// The shape by which an object is hit, in its own space. It belongs to the nearest RigidBody at or above its object.
class Collider : public Component {
public:
    /// One convex piece of it, as the physics keeps it.
    struct Piece : Convex {
        Collider* collider = nullptr;
        btDbvtNode* leaf = nullptr;
    };

    /// In the world; without a size while it is disabled or its object switched off.
    Bounds WorldBounds() const;
    const glm::vec3& Center() const { return _center; }
    void SetCenter(const glm::vec3& center) { Change(_center, center); }
    /// A trigger blocks nothing, and reports the colliders that overlap it.
    bool IsTrigger() const { return _isTrigger; }
    void SetTrigger(bool isTrigger) { Change(_isTrigger, isTrigger); }
    /// None for a collider that is switched off or has no body.
    RigidBody* Body() const;
    /// Whether it is lasting scenery: solid, without a body, and not marked `moves=true`.
    bool IsFixed() const { return !_isTrigger && !_moves && !Body(); }

    // ---- for the physics; true as of its last update
    std::span<const Piece> Pieces() const { return _pieces; }
    /// Counts up in order of creation.
    std::uint64_t Serial() const { return _serial; }
    int Layer() const { return _layer; }
    /// Whether its pieces are the triangles of one surface.
    virtual bool IsSurface() const { return false; }

protected:
    virtual Bounds BoundsIn(const glm::mat4& toWorld) const = 0;
    virtual std::size_t PieceCount() const { return 1; }
    /// The matrix includes the centre.
    virtual void Shape(Convex& piece, std::size_t index, const glm::mat4& toWorld) const = 0;
    template <class T> void Change(T& field, const T& value) {
        field = value;
        NoteChange();
    }

    void OnEnabled() override { NoteChange(); }
    void OnDisabled() override;
    void OnMoved() override { NoteChange(); }
    void OnLayerChanged() override { NoteChange(); }

private:
    friend class ColliderTree;
    friend class RigidBody;
    void NoteChange();
    glm::mat4 ShapeToWorld() const;
    void FindBody();
    void JoinBody(RigidBody* body);

    Inject<Physics> _physics;
    glm::vec3 _center{0};
    bool _isTrigger = false, _moves = false;

    static inline std::uint64_t _lastSerial = 0;
    std::uint64_t _serial = ++_lastSerial;
    std::vector<Piece> _pieces;
    RigidBody* _body = nullptr;                // reset when the body is switched off
    std::vector<const SceneObject*> _lineage;  // the objects at and above it when the body was found
    int _layer = 0;
    bool _hasChanged = false;
};

/// A box along its object's axes.
class BoxCollider : public Collider {
public:
    const glm::vec3& Size() const { return _size; }
    void SetSize(const glm::vec3& size) { Change(_size, size); }

protected:
    Bounds BoundsIn(const glm::mat4& toWorld) const override { return Bounds{{}, _size}.Transformed(toWorld); }
    void Shape(Convex& piece, std::size_t index, const glm::mat4& toWorld) const override;

private:
    glm::vec3 _size{1};
};

/// A sphere. An uneven scale leaves it round: the greatest one counts.
class SphereCollider : public Collider {
public:
    float Radius() const { return _radius; }
    void SetRadius(float radius) { Change(_radius, radius); }

protected:
    Bounds BoundsIn(const glm::mat4& toWorld) const override;
    void Shape(Convex& piece, std::size_t index, const glm::mat4& toWorld) const override;

private:
    float RadiusIn(const glm::mat4& toWorld) const;

    float _radius = .5f;
};

/// An upright capsule. Its height includes its two caps.
class CapsuleCollider : public Collider {
public:
    float Radius() const { return _radius; }
    void SetRadius(float radius) { Change(_radius, radius); }
    float Height() const { return _height; }
    void SetHeight(float height) { Change(_height, height); }

protected:
    Bounds BoundsIn(const glm::mat4& toWorld) const override;
    void Shape(Convex& piece, std::size_t index, const glm::mat4& toWorld) const override;

private:
    float RadiusIn(const glm::mat4& toWorld) const;
    glm::vec3 ShaftIn(const glm::mat4& toWorld) const;

    float _radius = .5f, _height = 2;
};

}  // namespace engine
