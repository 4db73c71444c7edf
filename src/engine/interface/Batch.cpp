#include "engine/interface/Batch.h"

namespace ui {

Batch::Batch() : _outer(std::exchange(_innermost, this)) {}

Batch::Batch(const engine::SceneObject& only) : Batch() { _only = &only; }

/// Still holds back while it works: a list whose rows all change their size is arranged once, behind them.
Batch::~Batch() {
    while (!_waiting.empty()) {
        Work work = std::move(_waiting.front());
        _waiting.pop_front();
        _whoWaits.erase(work.who);
        work.call();
    }
    _innermost = _outer;
}

void Batch::Arrange(const engine::Component& who, const engine::Callback<>& work) {
    Batch* holder = nullptr;
    for (Batch* batch = _innermost; batch; batch = batch->_outer)
        if (!batch->_only || batch->_only == &who.Owner()) holder = batch;
    if (!holder) return work();
    if (holder->_whoWaits.insert(&who).second) holder->_waiting.push_back({&who, work});
}

}  // namespace ui
