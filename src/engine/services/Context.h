#pragma once
#include <unordered_map>
#include <vector>

#include "engine/services/Inject.h"

namespace engine {

/// An object that a context makes. It exists as long as the context, unless it is destroyed earlier.
/// A component is one, too, but is initialized and disposed only if it is bound.
class Service : public Object {
protected:
    /// Called when all services are injected, and after the `Initialize` of those that it uses, unless they use it too.
    virtual void Initialize() {}
    /// Called while the other services still exist.
    virtual void Dispose() {}

private:
    friend class Context;
    friend class Component;
    friend class SceneObject;
    void TakeApart() override;
    void TellInjected();
    void DisposeOnce();
    Context* _context = nullptr;  // which owns it, or has yet to inject it
    bool _isFilled = false, _isInjected = false, _isInitialized = false;
};

/// A container of services, which finds them by type. What is not bound here is looked for in the parent.
class Context {
public:
    explicit Context(const Context* parent = nullptr);
    Context(const Context&) = delete;
    /// Disposes all services in reverse order; then every Inject field of theirs reads none.
    virtual ~Context();
    const Life& LifeTime() const { return _life; }

    /// Makes a service that is found as itself and as its interfaces: Bind<MatchMaker, IMatchMaker>().
    template <class T, class... Interfaces, class... Args> T& Bind(Args&&... args) {
        return Bind<"", T, Interfaces...>(std::forward<Args>(args)...);
    }
    /// One of several, found by name: Bind<"chat", FileLogger, ILogger>().
    template <Text name, class T, class... Interfaces, class... Args> T& Bind(Args&&... args) {
        T& service = Make<T>(std::forward<Args>(args)...);
        Know<name, T, Interfaces...>(service, &service);
        return service;
    }
    /// An instance that is owned elsewhere and exists at least as long as the context.
    template <class T> void BindInstance(T& instance) { Know<"", T>(instance, nullptr); }
    /// Ends the binding: injects all services, then initializes them in binding order, each after those that it uses.
    void Start();
    /// Until `Start`, components are made without their services, and do not wake.
    void BeginInstalling() { _isInstalling = true; }
    bool IsInstalling() const { return _isInstalling; }
    /// Disposes all services; the first step of the context's destruction.
    void DisposeAll();

    /// None if nothing binds it.
    template <class T, Text name = ""> T* Find() const { return static_cast<T*>(Look(IdOf<T, name>()).as); }
    template <class T, Text name = ""> T& Get() const {
        if (T* found = Find<T, name>()) return *found;
        ThrowMissing(NameOfType<T>());
    }
    /// Makes a service at run time, which exists as long as the context unless it is destroyed earlier.
    /// A service that an installer makes starts with the bound ones.
    template <class T, class... Args> T& Create(Args&&... args) {
        T& service = Make<T>(std::forward<Args>(args)...);
        try {
            if (!_isInstalling) Start();
        } catch (...) {
            service.DestroyNow();
            throw;
        }
        return service;
    }
    /// Makes a component. The caller owns it, and calls its `OnInjected` later.
    Service& Make(Service* (*make)(), std::string_view name);

protected:
    /// Makes a service of a component that is not injected yet.
    void Adopt(Service& component);
    template <Text name, class T, class... Interfaces> void Know(T& as, const Service* service) {
        const Life& life = service ? service->LifeTime() : _life;
        _bindings[IdOf<T, name>()] = {&as, service, life};
        ((_bindings[IdOf<Interfaces, name>()] = {static_cast<Interfaces*>(&as), service, life}), ...);
    }
    /// Called at the end of installing: these services are injected, and are initialized next.
    virtual void OnInstalled(const std::vector<Service*>&) {}

private:
    friend class Service;
    friend class InjectedField;
    struct Binding {
        void* as = nullptr;
        const Service* service = nullptr;  // none: a ready instance
        Life life;
    };
    /// Collects the fields of an object while it is made.
    struct Making {
        Making() : outer(std::exchange(current, this)) {}
        ~Making() { current = outer; }
        std::vector<InjectedField*> fields;
        Making* outer;
        static inline Making* current = nullptr;
    };
    struct Made {
        Service* service;
        std::string_view name;
        std::vector<InjectedField*> fields;
        bool isOrdered = false;
    };
    template <class T, class... Args> T& Make(Args&&... args) {
        Making making;
        auto* service = new T(std::forward<Args>(args)...);
        Keep({service, NameOfType<T>(), std::move(making.fields)});
        return *service;
    }
    void Keep(Made made);
    std::vector<Service*> InOrderOfUse(std::vector<Made> made) const;
    Binding Look(TypeId id) const;
    void Fill(const Made& made) const;

    Life _life = Life::Begin();
    const Context* _parent;
    std::unordered_map<TypeId, Binding> _bindings;
    std::vector<Made> _new;           // not yet started
    std::vector<Made> _unfilled;      // components that were made while installing
    std::vector<Service*> _services;  // in the order of their start
    bool _isInstalling = false;
};

}  // namespace engine
