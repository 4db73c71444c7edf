#pragma once
#include "engine/core/Ref.h"

namespace engine {

/// Owns an object that was made at run time, and destroys it in its destructor. T may be only declared.
template <class T> class Owned {
public:
    Owned() = default;
    Owned(std::nullptr_t) {}
    explicit Owned(T& object) : _target(&object), _object(&dynamic_cast<Object&>(object)) {}
    Owned(Owned&& other) noexcept
        : _target(std::exchange(other._target, {})), _object(std::exchange(other._object, {})) {}
    template <class U> requires std::convertible_to<U*, T*>
    Owned(Owned<U>&& other) : _target(std::exchange(other._target, {})), _object(std::exchange(other._object, {})) {}
    Owned& operator=(Owned other) noexcept {
        std::swap(_target, other._target);
        std::swap(_object, other._object);
        return *this;
    }
    ~Owned() {
        if (_object) _object->DestroyNow();
    }

    T* Get() const { return _target.Get(); }
    explicit operator bool() const { return bool(_target); }
    T& operator*() const { return *_target; }
    T* operator->() const { return _target.operator->(); }
    /// A reference that does not own it.
    const Ref<T>& AsRef() const { return _target; }

private:
    template <class> friend class Owned;
    Ref<T> _target;
    Ref<Object> _object;
};

/// For an object that needs no services; a Factory makes the others.
template <class T, class... Args> Owned<T> MakeOwned(Args&&... args) {
    return Owned<T>(*new T(std::forward<Args>(args)...));
}

}  // namespace engine
