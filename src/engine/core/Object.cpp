#include "engine/core/Object.h"

#include <string>
#include <utility>
#include <vector>

#include "engine/core/Ref.h"

namespace engine {

namespace {
// Never destroyed, because objects in statics end after everything else.
auto& generations = *new std::vector<std::uint32_t>{1};
auto& freeSlots = *new std::vector<std::uint32_t>;
auto& toDestroy = *new std::vector<Object*>;
auto& destroyed = *new std::vector<Object*>;
}  // namespace

Life Life::Begin() {
    Life life;
    if (freeSlots.empty()) {
        life._slot = std::uint32_t(generations.size());
        generations.push_back(1);
        _generations = generations.data();
    } else {
        life._slot = freeSlots.back();
        freeSlots.pop_back();
    }
    life._generation = generations[life._slot];
    return life;
}

void Life::End() const {
    if (!Holds()) return;
    ++generations[_slot];
    freeSlots.push_back(_slot);
}

std::size_t Object::LivingCount() { return generations.size() - freeSlots.size() - 1; }

Object::~Object() { EndLife(); }  // long over, unless its constructor failed

void Object::EndsWithThis(Ending& other) {
    if (IsDestroyed()) other.OnEnd();
    else _endings.Join(other);
}

void Object::Destroy() {
    if (!std::exchange(_isBeingDestroyed, true)) toDestroy.push_back(this);
}

void Object::DestroyNow() {
    if (std::exchange(_isLeaving, true)) return;
    _isBeingDestroyed = true;
    TakeApart();
    EndLife();
    destroyed.push_back(this);
}

void Object::EndLife() {
    _life.End();
    while (!_endings.IsEmpty()) {
        Ending& ending = _endings.First();
        ending.Leave();
        ending.OnEnd();
    }
}

std::vector<Object*> Object::TakeDestroyed() {
    for (std::size_t i = 0; i < toDestroy.size(); ++i) toDestroy[i]->DestroyNow();  // which may ask for more
    toDestroy.clear();
    return std::exchange(destroyed, {});
}

void Object::Unpin() {
    if (_pins > 1) --_pins;
    else destroyed.push_back(this);
}

void ThrowMissing(std::string_view type) { throw MissingObject("there is no " + std::string(type)); }

}  // namespace engine
