#pragma once
#include <deque>
#include <unordered_set>

#include "engine/Engine.h"

namespace ui {

/// Defers layout, for many changes in a row: layouts that change while a `Batch` exists are computed once, by its
/// destructor.
class Batch {
public:
    /// Defers every layout.
    Batch();
    /// Defers only the layouts of this object's components.
    explicit Batch(const engine::SceneObject& only);
    Batch(const Batch&) = delete;
    ~Batch();

    /// Computes a component's layout now, or at the end of the batch that defers it.
    static void Arrange(const engine::Component& component, const engine::Callback<>& work);

private:
    struct Work {
        const engine::Component* component;
        engine::Callback<> call;
    };

    static inline Batch* _innermost = nullptr;
    Batch* _outer = nullptr;
    const engine::SceneObject* _only = nullptr;
    std::deque<Work> _waiting;
    std::unordered_set<const engine::Component*> _deferred;
};

}  // namespace ui
