#pragma once
#include <deque>
#include <unordered_set>

#include "engine/Engine.h"

namespace ui {

/// While it lives, whoever arranges things waits, and does so once at its end: for many changes in a row.
class Batch {
public:
    /// Holds back everybody.
    Batch();
    /// Holds back only the components of this object.
    explicit Batch(const engine::SceneObject& only);
    Batch(const Batch&) = delete;
    ~Batch();

    /// Does a component's arranging now, or at the end of the batch that holds it back.
    static void Arrange(const engine::Component& who, const engine::Callback<>& work);

private:
    struct Work {
        const engine::Component* who;
        engine::Callback<> call;
    };

    static inline Batch* _innermost = nullptr;
    Batch* _outer = nullptr;
    const engine::SceneObject* _only = nullptr;
    std::deque<Work> _waiting;
    std::unordered_set<const engine::Component*> _whoWaits;
};

}  // namespace ui
