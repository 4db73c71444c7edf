#pragma once
#include <functional>
#include <string>
#include <vector>

#include "engine/core/Math.h"
#include "engine/scene/Component.h"
#include "engine/scene/Placement.h"

namespace engine {

/// Whether a search looks at objects that are switched off.
enum class Inactive { No, Too };
/// Changes a copy before it wakes.
using Prepare = std::function<void(SceneObject& copy)>;

/// An object in the scene tree, with a name, components and child objects.
class SceneObject : public Object {
public:
    const std::string& Name() const { return _name; }
    void SetName(std::string name) { _name = std::move(name); }
    int Layer() const { return _layer; }
    /// Throws for a number that is no layer.
    void SetLayer(int layer);
    const std::string& Tag() const { return _tag; }
    void SetTag(std::string tag) { _tag = std::move(tag); }

    /// Above the uppermost objects of a scene stands its root, which alone has no parent.
    SceneObject* Parent() const { return _parent; }
    /// The uppermost object above it, or itself.
    SceneObject& Top() { return _parent && _parent->_parent ? _parent->Top() : *this; }
    /// Iterate a copy where the loop may add, move or destroy children.
    const std::vector<SceneObject*>& Children() const;
    /// "hangar/door/lamp"
    std::string FullPath() const;

    /// Its own switch; it is active in the scene while those above it are switched on, too.
    bool IsActive() const { return _isActive; }
    bool IsActiveInScene() const { return _isActiveInScene; }
    /// Wakes, enables and disables inside the call, parents before children.
    void SetActive(bool active);

    /// A counter of all that may change the picture. The painters draw anew only when it has changed.
    static std::uint64_t Changes() { return _changes; }
    static void NoteChange() { ++_changes; }

    // ---- where it is, exact inside the same call
    const Placement& Place() const { return _place; }
    void SetPlace(const Placement& place);
    const glm::vec3& Position() const { return _place.position; }
    void SetPosition(const glm::vec3& position);
    const glm::quat& Rotation() const { return _place.rotation; }
    void SetRotation(const glm::quat& rotation);
    glm::vec3 Angles() const { return ToEuler(_place.rotation); }
    void SetAngles(const glm::vec3& degrees) { SetRotation(FromEuler(degrees)); }
    const glm::vec3& Scale() const { return _place.scale; }
    void SetScale(const glm::vec3& scale);
    void SetAlpha(float alpha);
    glm::mat4 ToParent() const;
    const glm::mat4& ToWorld() const;
    glm::vec3 WorldPosition() const { return ToWorld()[3]; }
    void SetWorldPosition(const glm::vec3& position);
    glm::quat WorldRotation() const;
    void SetWorldRotation(const glm::quat& rotation);
    glm::vec3 WorldScale() const;
    glm::vec3 Forward() const { return WorldRotation() * glm::vec3(0, 0, 1); }
    glm::vec3 Right() const { return WorldRotation() * glm::vec3(1, 0, 0); }
    glm::vec3 Up() const { return WorldRotation() * glm::vec3(0, 1, 0); }
    void LookAt(const glm::vec3& point) { SetWorldRotation(LookRotation(point - WorldPosition())); }
    glm::vec3 ToWorld(const glm::vec3& local) const { return ToWorld() * glm::vec4(local, 1); }
    /// A point of the world in its space. Along an axis that a scale of 0 has flattened, it is that of `otherwise`.
    glm::vec3 ToLocal(const glm::vec3& point, const glm::vec3& otherwise = {}) const;
    void SetParent(SceneObject& parent, Keep keep = Keep::World);
    /// Its place among its siblings: later ones lie over earlier ones.
    std::size_t Index() const;
    void SetIndex(std::size_t index);
    /// The size of its rectangle, with the part that comes from the parent's.
    const glm::vec2& Size() const { return _size; }
    void SetSize(const glm::vec2& size);
    /// Moves two corners of its rectangle; what keeps to them follows.
    void MoveCorners(const glm::vec2& lowerLeft, const glm::vec2& upperRight);

    // ---- components and objects below
    const std::vector<Component*>& Components() const { return _components; }
    /// A component of this object, or what implements the interface; none if there is none.
    template <class T> T* Get() const {
        for (Component* component : _components)
            if (auto* found = dynamic_cast<T*>(component)) return found;
        return nullptr;
    }
    template <class T> std::vector<T*> GetAll() const {
        std::vector<T*> all;
        Collect(all);
        return all;
    }
    /// Of this object or those below it, depth first.
    template <class T> T* GetBelow(Inactive inactive = Inactive::No) const {
        auto* object = FirstBelow([](SceneObject& each) { return each.Get<T>() != nullptr; }, inactive);
        return object ? object->template Get<T>() : nullptr;
    }
    template <class T> std::vector<T*> GetAllBelow(Inactive inactive = Inactive::No) const {
        std::vector<T*> all;
        ForEachBelow([&](SceneObject& each) { each.Collect(all); }, inactive);
        return all;
    }
    /// Of this object or the nearest above it, switched off or not.
    template <class T> T* GetAbove() const {
        T* found = Get<T>();
        return found || !_parent ? found : _parent->GetAbove<T>();
    }
    /// This object and those below it, depth first. The callbacks leave the tree as it is.
    SceneObject* FirstBelow(const std::function<bool(SceneObject&)>& isWanted, Inactive inactive = Inactive::Too) const;
    void ForEachBelow(const std::function<void(SceneObject&)>& visit, Inactive inactive = Inactive::Too) const;
    /// A child by its name; "door/lamp" is the child of a child.
    SceneObject* Child(std::string_view path) const;
    /// The first object below this one with the name, depth first; "door/lamp" is a lamp somewhere below a door.
    SceneObject* Below(std::string_view path) const { return Find(Children(), path); }
    /// A component of such an object: row.Below<TextMesh>("name").SetText(name). Throws if there is none.
    template <class T> T& Below(std::string_view path) const {
        auto* object = Below(path);
        T* found = object ? object->Get<T>() : nullptr;
        if (!found) ThrowMissing(path);
        return *found;
    }

    template <class T> T& Add() { return static_cast<T&>(Add(ComponentClass::Of(typeid(T)))); }
    /// Changes the component before it wakes.
    template <class T> T& Add(const std::function<void(T&)>& prepare) {
        auto prepareAsT = [&](Component& component) { prepare(static_cast<T&>(component)); };
        return static_cast<T&>(Add(ComponentClass::Of(typeid(T)), prepareAsT));
    }
    Component& Add(const ComponentClass& type, const std::function<void(Component&)>& prepare = {});
    SceneObject& AddChild(std::string name);
    /// Makes the objects of a scene text below this one, and returns the first. `file` is named in errors.
    SceneObject& Load(std::string_view text, std::string_view file = {}, const Prepare& prepare = {});
    /// The objects of this text can then be used by name in all others, where a component would stand.
    static void DefineParts(std::string_view text);
    /// A copy of this tree below the parent. What pointed into the tree points into the copy.
    SceneObject& CopyTo(SceneObject& parent, const Prepare& prepare = {}) const;
    /// A copy with "(Clone)" behind its name.
    SceneObject& CloneTo(SceneObject& parent, const Prepare& prepare = {}) const {
        return CopyTo(parent, AsClone(prepare));
    }

private:
    friend class Container;
    friend class Template;
    friend class Component;
    struct Loading;
    SceneObject(Context& context, std::string name) : _context(&context), _name(std::move(name)) {}
    static Prepare AsClone(Prepare prepare);
    template <class T> void Collect(std::vector<T*>& all) const {
        for (Component* component : _components)
            if (auto* found = dynamic_cast<T*>(component)) all.push_back(found);
    }
    SceneObject& MakeObject(std::string name) const;
    void Join(SceneObject& parent);
    void Leave();
    void Settle();
    void Moved();
    void TellReshaped();
    static SceneObject* Find(const std::vector<SceneObject*>& objects, std::string_view path);
    Component& Make(const ComponentClass& type);
    void CopyTree(SceneObject& copy, Copies& copies) const;
    void CopyFields(SceneObject& copy, const Copies& copies) const;
    void TellInjected();
    void Finish();
    void Refresh();
    void SayGoodbye();
    void TakeApart() override;

    Context* _context;
    Life _contextLife = _context->LifeTime();
    SceneObject* _parent = nullptr;
    std::string _name, _tag;
    int _layer = 0;
    bool _isActive = true, _isActiveInScene = false, _isBeingMade = false, _hasSaidGoodbye = false;
    mutable std::vector<SceneObject*> _children;  // one that leaves becomes null, until Children() removes it
    mutable bool _hasGaps = false;
    std::size_t _index = 0;
    std::vector<Component*> _components;
    CancelSource _untilSwitchedOff;

    static inline std::uint64_t _changes = 0;
    Placement _place;
    glm::vec2 _size{0}, _origin{0};  // the origin is where its position counts from
    mutable glm::mat4 _toWorld{1};
    mutable bool _isPlaced = false;  // then those above it are, too
};

}  // namespace engine
