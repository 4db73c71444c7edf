/*
 * Keeps the scene tree in order: objects join and leave their parents, switch on and off, are
 * searched, copied and taken apart. Children() is the gateway to the child list, since a leaving
 * child only blanks its slot and the numbering is mended there. Whether an object is active in the
 * scene is worked out by Refresh(), which hands changes down from parent to child. New objects and
 * copies are made first, then joined, and refreshed last, so that components wake in a tree that
 * is already in place.
 */
#include "engine/scene/SceneObject.h"

#include <stdexcept>

#include "engine/scene/Layers.h"
#include "engine/services/Context.h"

namespace engine {

// Changes this object alone. Those below keep their layer, though objects made below it later
// start with the new one.
void SceneObject::SetLayer(int layer) {
    if (layer < 0 || layer >= Layers::COUNT) ThrowMissing(fmt::format("layer {}", layer));
    if (std::exchange(_layer, layer) == layer) return;
    NoteChange();
    for (Component* component : _components) component->OnLayerChanged();
}

// Closes the gaps and renumbers, so that each child's _index is its slot again: [a, null, c]
// becomes [a, c], and c goes from 2 to 1.
const std::vector<SceneObject*>& SceneObject::Children() const {
    if (std::exchange(_hasGaps, false)) {
        std::erase(_children, nullptr);
        for (std::size_t i = 0; i < _children.size(); ++i) _children[i]->_index = i;
    }
    return _children;
}

// Leaves out the root's name, unless it is asked of the root itself.
std::string SceneObject::FullPath() const {
    return _parent && _parent->_parent ? _parent->FullPath() + "/" + _name : _name;
}

// Calls Children() only for its side effect, as _index may be stale while there are gaps.
std::size_t SceneObject::Index() const {
    if (_parent) _parent->Children();
    return _index;
}

void SceneObject::SetIndex(std::size_t index) {
    // Index() also closes the gaps, which the erase below needs to hit the right slot.
    if (IsLeaving() || !_parent || _parent->IsLeaving() || Index() == index) return;
    auto& all = _parent->_children;
    all.erase(all.begin() + std::ptrdiff_t(_index));
    // The limit is taken after the erase: in [a, b, c], moving a to 2 or to 9 gives [b, c, a]
    // either way.
    all.insert(all.begin() + std::ptrdiff_t(std::min(index, all.size())), this);
    _parent->_hasGaps = true;  // so that they are numbered anew
    NoteChange();
    _parent->TellReshaped();
}

void SceneObject::Join(SceneObject& parent) {
    if (parent.IsDestroyed()) ThrowMissing(parent._name);
    // Children() rather than _children, as a gap still counted here would make the index too high.
    _index = parent.Children().size();
    parent._children.push_back(this);
    _parent = &parent;
    if (_contextLife != parent._contextLife)
        ForEachBelow(
            [&](SceneObject& each) { each._context = parent._context, each._contextLife = parent._contextLife; });
    Settle();
    parent.TellReshaped();
}

void SceneObject::Leave() {
    if (!_parent) return;
    auto& all = _parent->_children;
    if (_index < all.size() && all[_index] == this) {  // unless the parent has let all of them go
        // Blanked, not erased, so the siblings keep their slots, and loops over the list are not
        // shifted.
        all[_index] = nullptr;
        _parent->_hasGaps = true;
    }
    NoteChange();
    _parent->TellReshaped();
}

/// An object that is to lie below this one, and has not joined it yet.
SceneObject& SceneObject::MakeObject(std::string name) const {
    if (IsDestroyed()) ThrowMissing(_name);
    // _context is a plain pointer, so its life is checked before each use here.
    if (!_contextLife.Holds()) ThrowMissing("context");
    auto& object = *new SceneObject(*_context, std::move(name));
    object._layer = _layer;
    return object;
}

SceneObject& SceneObject::AddChild(std::string name) {
    SceneObject& child = MakeObject(std::move(name));
    child._isBeingMade = !_parent && _context->IsInstalling();  // then its container wakes it when it starts
    child.Join(*this);
    child.Refresh();
    return child;
}

// Neither tells nor wakes the component; callers do that once its fields are set. It goes to the
// end of the list, an order that CopyFields() relies on.
Component& SceneObject::Make(const ComponentClass& type) {
    if (IsDestroyed()) ThrowMissing(_name);
    if (!_contextLife.Holds()) ThrowMissing("context");
    if (!type.make) throw std::runtime_error(fmt::format("{} is abstract", type.name));
    auto& component = static_cast<Component&>(_context->Make(type.make, type.name));
    component._owner = this;
    component._class = &type;
    _components.push_back(&component);
    NoteChange();
    return component;
}

Component& SceneObject::Add(const ComponentClass& type, const std::function<void(Component&)>& prepare) {
    Component& component = Make(type);
    try {
        if (prepare) prepare(component);
    } catch (...) {
        // The component is already in the list while `prepare` runs, so a failure has to take it
        // out again.
        component.DestroyNow();
        throw;
    }
    component.TellInjected();
    component.Refresh();
    return component;
}

void SceneObject::SetActive(bool active) {
    bool isNew = std::exchange(_isActive, active) != active;
    Refresh();
    if (!isNew) return;
    NoteChange();
    if (_parent) _parent->TellReshaped();
}

void SceneObject::Refresh() {
    // Reads the parent's result, not its whole chain, so a parent must be refreshed before its
    // children.
    bool isActive = _isActive && !_isBeingMade && !IsLeaving() && (!_parent || _parent->_isActiveInScene);
    // If nothing changes here, nothing changes below on its account, and the subtree is skipped.
    if (std::exchange(_isActiveInScene, isActive) == isActive) return;
    if (!isActive) _untilSwitchedOff.Cancel();
    for (Component* component : std::vector(_components))  // copies, as the callbacks may change the lists
        if (!component->IsDestroyed()) component->Refresh();
    // Fetched only after the components have reacted, so children they have just added are
    // included.
    for (SceneObject* child : std::vector(Children()))
        if (!child->IsDestroyed()) child->Refresh();
}

// Only the top of a new tree needs the flag: what lies below stays asleep because its parent is
// inactive.
void SceneObject::Finish() {
    _isBeingMade = false;
    Refresh();
}

void SceneObject::SayGoodbye() {
    if (std::exchange(_hasSaidGoodbye, true)) return;
    Refresh();  // also objects below that are just being switched off
    for (Component* component : std::vector(_components)) component->SayGoodbye();
    for (SceneObject* child : std::vector(Children()))
        if (child->_parent == this) child->SayGoodbye();  // or it was saved meanwhile
}

void SceneObject::TakeApart() {
    // The whole tree says goodbye before any of it is destroyed, so callbacks still find their
    // neighbours.
    SayGoodbye();
    Leave();
    while (!_components.empty() || !_children.empty()) {  // what ends with them may bring more
        for (Component* component : std::exchange(_components, {})) component->DestroyNow();
        // Drops the null slots, which the loop below would otherwise dereference.
        Children();
        for (SceneObject* child : std::exchange(_children, {}))
            if (child->_parent == this) child->DestroyNow();  // or it was saved meanwhile
    }
}

// ---- searches

SceneObject* SceneObject::FirstBelow(const std::function<bool(SceneObject&)>& isWanted, Inactive inactive) const {
    auto& self = const_cast<SceneObject&>(*this);
    if (isWanted(self)) return &self;
    for (SceneObject* child : Children()) {
        // Looks at the child's own switch, so a search that starts below a switched-off object
        // still finds something. The start itself is not checked.
        if (inactive == Inactive::No && !child->_isActive) continue;
        if (auto* found = child->FirstBelow(isWanted, inactive)) return found;
    }
    return nullptr;
}

void SceneObject::ForEachBelow(const std::function<void(SceneObject&)>& visit, Inactive inactive) const {
    // A search whose test always fails, and which therefore visits everything.
    FirstBelow([&](SceneObject& each) { return visit(each), false; }, inactive);
}

// Follows only the first child with the name: if that "door" has no "lamp", a second "door" is not
// tried.
SceneObject* SceneObject::Child(std::string_view path) const {
    auto name = path.substr(0, path.find('/'));
    for (SceneObject* child : Children())
        if (child->_name == name) return name == path ? child : child->Child(path.substr(name.size() + 1));
    return nullptr;
}

SceneObject* SceneObject::Find(const std::vector<SceneObject*>& objects, std::string_view path) {
    auto name = path.substr(0, path.find('/'));
    // For "door/lamp" the rest is "lamp"; for "lamp" it is empty, and the limit keeps substr()
    // within the text.
    auto rest = path.substr(std::min(path.size(), name.size() + 1));
    for (SceneObject* object : objects) {
        if (object->_name == name) {
            if (rest.empty()) return object;
            if (auto* found = object->Below(rest)) return found;
        }
        // Unlike Child(), it goes on with the whole path further down, then with the next sibling.
        if (auto* found = object->Below(path)) return found;
    }
    return nullptr;
}

// ---- copies

Prepare SceneObject::AsClone(Prepare prepare) {
    return [prepare = std::move(prepare)](SceneObject& copy) {
        // Renamed first, so `prepare` sees the new name and may replace it.
        copy._name += "(Clone)";
        if (prepare) prepare(copy);
    };
}

SceneObject& SceneObject::CopyTo(SceneObject& parent, const Prepare& prepare) const {
    Copies copies;
    SceneObject& copy = parent.MakeObject(_name);
    copy._isBeingMade = true;
    try {
        // Two passes, as a field may point to an object that comes later in the tree: `copies`
        // must be complete before fields are copied.
        CopyTree(copy, copies);
        CopyFields(copy, copies);
        copy.Join(parent);  // only now, as it may be in this tree
        copy.TellInjected();
        if (prepare) prepare(copy);
    } catch (...) {
        copy.DestroyNow();
        throw;
    }
    copy.Finish();
    return copy;
}

void SceneObject::CopyTree(SceneObject& copy, Copies& copies) const {
    copies[this] = &copy;
    copy._isActive = _isActive;
    copy._layer = _layer;
    copy._tag = _tag;
    copy._place = _place;
    copy.Settle();
    for (Component* component : _components) {
        Component& made = copy.Make(*component->_class);
        made._isEnabled = component->_isEnabled;
        copies[component] = &made;
    }
    for (SceneObject* child : Children()) {
        SceneObject& below = copy.MakeObject(child->_name);
        below.Join(copy);
        child->CopyTree(below, copies);
    }
}

// Pairs components and children by position, so both trees must have the same shape. CopyTree()
// has just built one like the other and closed the gaps in _children, which is read directly here.
void SceneObject::CopyFields(SceneObject& copy, const Copies& copies) const {
    for (std::size_t i = 0; i < _components.size(); ++i)
        for (const Member& member : _components[i]->_class->members)
            if (member.type)
                member.type->copy(member.field(*copy._components[i]), member.field(*_components[i]), copies);
    for (std::size_t i = 0; i < _children.size(); ++i) _children[i]->CopyFields(*copy._children[i], copies);
}

void SceneObject::TellInjected() {
    for (Component* component : std::vector(_components)) component->TellInjected();
    for (SceneObject* child : std::vector(Children())) child->TellInjected();
}

}  // namespace engine
