#pragma once
#include "engine/Engine.h"
#include "engine/physics/Collider.h"

namespace engine {

/// Gathers the overlaps and touches of a step, compares them with those of the step before, and calls the listeners.
class Contacts {
public:
    /// One of the two is a trigger. The same pair may be noted several times.
    void NoteOverlap(Collider& one, Collider& other);
    /// `normal` points from `other` to `one`; `relativeVelocity` is other's minus one's.
    void NoteTouch(Collider& one, Collider& other, const glm::vec3& point, const glm::vec3& normal,
                   const glm::vec3& relativeVelocity);
    /// Ends the step.
    void Report();
    /// Ends the overlaps of a collider that was switched off, and calls the listeners at once.
    void Forget(const Collider& collider);
    bool IsEmpty() const { return _overlaps.empty() && _lastTouches.empty(); }

private:
    using Key = std::pair<std::uint64_t, std::uint64_t>;
    /// A contact as one of its two colliders sees it.
    struct Side {
        Side(Collider& own, Collider& partner);
        Key key;
        Collider *self, *other;
        Ref<SceneObject> object, bodyObject;  // whose components are called
    };
    struct Inside : Side {
        bool overlaps = true, hasEntered = false;  // while either holds, both colliders work
    };
    struct Touch : Side {
        glm::vec3 point, normal, relativeVelocity;
    };

    void MergeOverlaps();
    void ReportOverlap(Inside& inside);
    void ReportTouches();
    template <class Listener> static void Tell(const Side& side, std::string_view name, const auto& call);

    std::vector<Inside> _overlaps, _newOverlaps;
    std::vector<Touch> _touches;
    std::vector<Key> _lastTouches;
};

}  // namespace engine
