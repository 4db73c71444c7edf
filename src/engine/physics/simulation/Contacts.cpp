#include "engine/physics/simulation/Contacts.h"

#include "engine/physics/ContactListeners.h"
#include "engine/physics/RigidBody.h"

namespace engine {

namespace {
/// Orders contacts by their colliders' creation, so that a run repeats exactly, and drops the doubles.
template <class Contact> void SortUnique(std::vector<Contact>& contacts) {
    std::ranges::sort(contacts, {}, &Contact::key);
    contacts.erase(std::ranges::unique(contacts, {}, &Contact::key).begin(), contacts.end());
}

/// As dynamic_cast, which would search the bases of each component for each contact and step: a class gives the same
/// answer each time.
template <class Listener> Listener* ListenerIn(Component& component) {
    static std::unordered_map<const std::type_info*, std::optional<std::ptrdiff_t>> offsets;
    const auto [known, isNew] = offsets.try_emplace(&typeid(component));
    auto* const start = reinterpret_cast<std::byte*>(&component);
    if (isNew)
        if (auto* listener = dynamic_cast<Listener*>(&component))
            known->second = reinterpret_cast<std::byte*>(listener) - start;
    return known->second ? reinterpret_cast<Listener*>(start + *known->second) : nullptr;
}
}  // namespace

Contacts::Side::Side(Collider& own, Collider& partner)
    : key(own.Serial(), partner.Serial()), self(&own), other(&partner), object(&own.Owner()) {
    if (const RigidBody* body = own.Body(); body && &body->Owner() != &own.Owner()) bodyObject = &body->Owner();
}

void Contacts::NoteOverlap(Collider& one, Collider& other) {
    _newOverlaps.push_back({Side(one, other)});
    _newOverlaps.push_back({Side(other, one)});
}

void Contacts::NoteTouch(Collider& one, Collider& other, const glm::vec3& point, const glm::vec3& normal,
                         const glm::vec3& relativeVelocity) {
    _touches.push_back({Side(one, other), point, normal, relativeVelocity});
    _touches.push_back({Side(other, one), point, -normal, -relativeVelocity});
}

void Contacts::Report() {
    MergeOverlaps();
    ReportTouches();
    for (Inside& inside : _overlaps) ReportOverlap(inside);
}

/// Afterwards the list holds this step's overlaps, and those that have entered before and must now exit.
void Contacts::MergeOverlaps() {
    SortUnique(_newOverlaps);
    const std::size_t count = _newOverlaps.size();
    for (Inside& old : _overlaps) {
        if (!old.hasEntered) continue;
        const std::span<Inside> found(_newOverlaps.data(), count);
        const auto same = std::ranges::lower_bound(found, old.key, {}, &Inside::key);
        old.overlaps = same != found.end() && same->key == old.key;
        if (old.overlaps) same->hasEntered = true;
        else _newOverlaps.push_back(old);
    }
    std::rotate(_newOverlaps.begin(), _newOverlaps.begin() + std::ptrdiff_t(count), _newOverlaps.end());  // exits first
    _overlaps.swap(_newOverlaps);
    _newOverlaps.clear();
}

void Contacts::ReportOverlap(Inside& inside) {
    const bool hadEntered = std::exchange(inside.hasEntered, inside.overlaps);
    if (inside.overlaps) {
        Tell<ITriggerListener>(inside, hadEntered ? "OnTriggerStay" : "OnTriggerEnter",
                               [&](ITriggerListener& listener) {
                                   if (!inside.overlaps) return;  // an earlier listener has switched one of them off
                                   if (hadEntered) listener.OnTriggerStay(*inside.other);
                                   else listener.OnTriggerEnter(*inside.other);
                               });
    } else if (hadEntered) {
        Tell<ITriggerListener>(inside, "OnTriggerExit", [&](auto& listener) { listener.OnTriggerExit(*inside.other); });
    }
}

void Contacts::ReportTouches() {
    SortUnique(_touches);
    for (const Touch& touch : _touches) {
        if (std::ranges::binary_search(_lastTouches, touch.key)) continue;
        Tell<ICollisionListener>(touch, "OnCollisionEnter", [&](ICollisionListener& listener) {
            if (!touch.self->IsWorking() || !touch.other->IsWorking()) return;
            listener.OnCollisionEnter({*touch.other, touch.point, touch.normal, touch.relativeVelocity});
        });
    }
    _lastTouches.clear();
    for (const Touch& touch : _touches) _lastTouches.push_back(touch.key);
    _touches.clear();
}

void Contacts::Forget(const Collider& collider) {
    auto involves = [serial = collider.Serial()](const Key& key) {
        return key.first == serial || key.second == serial;
    };
    std::erase_if(_lastTouches, involves);
    for (Inside& inside : _overlaps) {
        if (!involves(inside.key)) continue;
        inside.overlaps = false;
        ReportOverlap(inside);
    }
}

template <class Listener> void Contacts::Tell(const Side& side, std::string_view name, const auto& call) {
    for (const Ref<SceneObject>& object : {side.object, side.bodyObject}) {
        for (std::size_t i = 0; object && i < object->Components().size();) {
            Component* component = object->Components()[i];
            if (auto* listener = ListenerIn<Listener>(*component); listener && component->IsEnabled())
                Guard(*component, name, [&] { call(*listener); });
            // A handler that has destroyed a component has moved the next one here.
            if (object && i < object->Components().size() && object->Components()[i] == component) ++i;
        }
    }
}

}  // namespace engine
