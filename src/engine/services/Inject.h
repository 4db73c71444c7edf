#pragma once
#include "engine/core/Ref.h"

namespace engine {

class Context;

/// What an Inject field gets from its context.
struct Need {
    TypeId id;
    std::string_view type, name;
    bool isRequired;
};

/// The part of an Inject field that does not depend on its type.
class InjectedField {
public:
    InjectedField(const InjectedField&) = delete;
    explicit operator bool() const { return _life.Holds(); }

protected:
    explicit InjectedField(const Need& need);
    void* Get() const {
        if (!_life.Holds()) ThrowMissing(_need.type);
        return _service;
    }

private:
    friend class Context;
    const Need& _need;
    void* _service = nullptr;
    Life _life;
};

/// An injected service, available before any callback of its user runs: `engine::Inject<ProfileInfo> _profile;`.
/// Reads as none once the service's context is gone. T may be only declared.
template <class T, Text name = "", bool isRequired = true> class Inject : public InjectedField {
public:
    Inject() : InjectedField(NEED) {}
    T& operator*() const { return *static_cast<T*>(Get()); }
    /// None if it is not there.
    T* Find() const { return *this ? operator->() : nullptr; }
    T* operator->() const { return static_cast<T*>(Get()); }

private:
    static constexpr Need NEED{IdOf<T, name>(), NameOfType<T>(), name.View(), isRequired};
};

/// A service that may be missing: `if (_chat)` tells whether it is there.
template <class T, Text name = ""> using InjectIfBound = Inject<T, name, false>;

}  // namespace engine
