#include "engine/interface/Batch.h"

namespace ui {

Batch::Batch() : _outer(std::exchange(_innermost, this)) {}

Batch::Batch(const engine::SceneObject& only) : Batch() { _only = &only; }

/// Defers layouts until all are computed: a list whose rows all change their size is then laid out once, after them.
Batch::~Batch() {
    while (!_waiting.empty()) {
        Work work = std::move(_waiting.front());
        _waiting.pop_front();
        _deferred.erase(work.component);
        work.call();
    }
    _innermost = _outer;
}

void Batch::Arrange(const engine::Component& component, const engine::Callback<>& work) {
    Batch* holder = nullptr;
    for (Batch* batch = _innermost; batch; batch = batch->_outer)
        if (!batch->_only || batch->_only == &component.Owner()) holder = batch;
    if (!holder) return work();
    if (holder->_deferred.insert(&component).second) holder->_waiting.push_back({&component, work});
}

}  // namespace ui
