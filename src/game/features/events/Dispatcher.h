#pragma once
#include "engine/Engine.h"
#include "game/features/events/EventId.h"
#include "game/features/events/EventInfo.h"

/// The battle's event bus.
class Dispatcher {
public:
    using Handler = engine::Callback<EventId, const EventInfo*>;

    /// Subscribes a handler to an event, with a priority from 0 to 4.
    virtual void Subscribe(EventId id, const Handler& handler, int priority) = 0;
    virtual void Unsubscribe(EventId id, const Handler& handler) = 0;

protected:
    ~Dispatcher() = default;
};
