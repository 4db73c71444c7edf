#pragma once
#include <cstdint>
#include <vector>

#include "engine/core/Line.h"
#include "engine/core/Type.h"

namespace engine {

/// Tells whether an object still exists, even after its memory is freed: slots are used again, generations are not.
class Life {
public:
    static Life Begin();
    static Life Endless() {
        Life life;
        life._generation = ENDLESS;
        return life;
    }
    void End() const;
    bool Holds() const { return _generations[_slot] == _generation; }
    bool operator==(const Life&) const = default;

private:
    static constexpr std::uint32_t ENDLESS = 1;
    static inline const std::uint32_t* _generations = &ENDLESS;
    std::uint32_t _slot = 0, _generation = 0;
};

/// The base of what ends with an object: `OnEnd` is called once.
class Ending : public Link {
public:
    virtual void OnEnd() = 0;
};

/// The base of components, services and scene objects. Other code can ask whether it still exists, keep its memory with
/// a Pin, and be notified of its destruction.
class Object {
public:
    Object(const Object&) = delete;

    const Life& LifeTime() const { return _life; }
    bool IsDestroyed() const { return !_life.Holds(); }
    /// Also true once Destroy() was called.
    bool IsBeingDestroyed() const { return _isBeingDestroyed; }
    void EndsWithThis(Ending& other);
    /// The number of objects and coroutines that exist. It must not grow without end while the game is played.
    static std::size_t LivingCount();

    /// Destroys it at the end of this frame. Until then it works as before.
    void Destroy();
    /// Destroys it at once: its last callbacks run inside the call, then every Ref to it reads none.
    /// The memory is freed at the end of the frame in which the last pin is destroyed.
    void DestroyNow();

protected:
    Object() : _life(Life::Begin()) {}
    virtual ~Object();

    /// Called first of all, when its Inject fields are filled, as are those of all objects made with it.
    virtual void OnInjected() {}
    bool IsLeaving() const { return _isLeaving; }

private:
    friend class Pin;
    friend class Context;
    friend class FrameLoop;
    friend class SceneObject;
    virtual void TakeApart() {}                   // runs its last callbacks and detaches it from its owner
    static std::vector<Object*> TakeDestroyed();  // with those for which Destroy() was called
    void EndLife();
    void Unpin();

    Life _life;
    int _pins = 1;  // its owner's
    bool _isBeingDestroyed = false, _isLeaving = false;
    Line<Ending> _endings;
};

/// Keeps an object's memory, also past its destruction.
class Pin {
public:
    Pin() = default;
    explicit Pin(const Object& object) : _object(const_cast<Object*>(&object)) { ++_object->_pins; }
    Pin(const Pin& other) : _object(other._object) {
        if (_object) ++_object->_pins;
    }
    Pin& operator=(Pin other) {
        std::swap(_object, other._object);
        return *this;
    }
    ~Pin() {
        if (_object) _object->Unpin();
    }
    Object* Get() const { return _object; }

private:
    Object* _object = nullptr;
};

}  // namespace engine
