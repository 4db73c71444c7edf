#pragma once
#include <concepts>
#include <stdexcept>

#include "engine/core/Object.h"

namespace engine {

/// Thrown when an object is used that is missing or was destroyed.
struct MissingObject : std::runtime_error {
    using runtime_error::runtime_error;
};
[[noreturn]] void ThrowMissing(std::string_view type);

/// Points at an object, or at an interface that objects implement. Reads as none once that is destroyed.
template <class T> class Ref {
public:
    using Target = T;
    Ref() = default;
    Ref(std::nullptr_t) {}
    template <std::convertible_to<T*> Pointer> Ref(Pointer target) : _target(target) {
        if (!target) return;
        if constexpr (std::convertible_to<Pointer, const Object*>) _life = target->LifeTime();
        else _life = dynamic_cast<const Object&>(*target).LifeTime();
    }
    template <class U> requires std::convertible_to<U*, T*>
    Ref(const Ref<U>& other) : Ref(other.Get()) {}

    T* Get() const { return _life.Holds() ? _target : nullptr; }
    explicit operator bool() const { return _life.Holds(); }
    /// Whether it was never set; false if its object was destroyed.
    bool IsUnset() const { return _target == nullptr; }
    T& operator*() const { return *operator->(); }
    T* operator->() const {
        if (!_life.Holds()) ThrowMissing(NameOfType<T>());
        return _target;
    }
    bool operator==(const Ref& other) const { return Get() == other.Get(); }

private:
    T* _target = nullptr;
    Life _life;
};

/// As a field of a component: a reference that a scene text may leave out.
template <class T> struct OptionalRef : Ref<T> {
    using Ref<T>::Ref;
    OptionalRef(const Ref<T>& other) : Ref<T>(other) {}
};

}  // namespace engine
