#include "engine/core/Event.h"

#include <algorithm>

namespace engine {

namespace {
bool HasEnded(const auto& entry) { return !entry.subscription.IsActive(); }
}  // namespace

Subscription Listeners::Add(const Listener& listener) {
    List& list = Change();
    if (list.size() == list.capacity()) {
        std::erase_if(list, HasEnded<Entry>);
        list.reserve(list.size() * 2 + 1);
    }
    return list.emplace_back(listener, Subscription(listener.LifeTime())).subscription;
}

void Listeners::Remove(const Listener& listener) {
    if (!_list) return;
    const auto isMeant = [&](const Entry& entry) { return !HasEnded(entry) && entry.listener == listener; };
    const auto found = std::ranges::find_if(*_list, isMeant);
    if (found == _list->end()) return;
    found->subscription.End();
    // Each search passes the ended entries, so only a few of them may gather.
    ++_removed;
    if (_removed * _removed <= _list->size()) return;
    std::erase_if(Change(), HasEnded<Entry>);
    _removed = 0;
}

bool Listeners::IsEmpty() const { return !_list || std::ranges::all_of(*_list, HasEnded<Entry>); }

std::shared_ptr<const Listeners::List> Listeners::Active() {
    if (_list && std::ranges::any_of(*_list, HasEnded<Entry>)) std::erase_if(Change(), HasEnded<Entry>);
    return _list;
}

/// The list itself, or a new one while a call goes through it.
Listeners::List& Listeners::Change() {
    if (!_list) _list = std::make_shared<List>();
    if (_list.use_count() > 1) _list = std::make_shared<List>(*_list);
    return *_list;
}

}  // namespace engine
