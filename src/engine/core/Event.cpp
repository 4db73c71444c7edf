#include "engine/core/Event.h"

#include <algorithm>

namespace engine {

void Listeners::Add(const Listener& listener) {
    if (List& list = Change(); list.size() == list.capacity()) Sweep();  // before it grows
    if (!_places.empty()) _places.emplace(listener.Target(), _list->size());
    _list->push_back(listener);
}

void Listeners::Remove(const Listener& listener) {
    constexpr std::size_t FEW = 32;  // so many are found faster without an index
    List& list = Change();
    if (list.size() <= FEW && _places.empty()) {
        if (auto found = std::ranges::find(list, listener); found != list.end()) list.erase(found);
        return;
    }
    if (_places.empty())
        for (std::size_t i = 0; i < list.size(); ++i) _places.emplace(list[i].Target(), i);
    for (auto [place, end] = _places.equal_range(listener.Target()); place != end; ++place) {
        if (list[place->second] != listener) continue;
        list[place->second] = Callback<>();
        _places.erase(place);
        return;
    }
}

bool Listeners::IsEmpty() const { return !_list || std::ranges::none_of(*_list, &Listener::IsAlive); }

std::shared_ptr<const Listeners::List> Listeners::Living() {
    if (_list && !std::ranges::all_of(*_list, &Listener::IsAlive)) Sweep();
    return _list;
}

void Listeners::Sweep() {
    if (std::erase_if(Change(), std::not_fn(&Listener::IsAlive))) _places.clear();
}

/// The list itself, or a new one while somebody goes through it.
Listeners::List& Listeners::Change() {
    if (!_list) _list = std::make_shared<List>();
    if (_list.use_count() > 1) _list = std::make_shared<List>(*_list);
    return *_list;
}

}  // namespace engine
