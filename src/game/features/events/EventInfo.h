#pragma once
#include "game/features/events/EventId.h"
#include "realtime/types/ByteReader.h"

/// The base of the battle events' payloads.
class EventInfo {
public:
    virtual ~EventInfo() = default;

    /// Deserializes the payload type that the id's hundreds digit selects; returns null if it selects no type. Throws
    /// realtime::UnreadableBytes.
    static std::shared_ptr<EventInfo> CommonDeserialize(EventId id, realtime::ByteView bytes);

    virtual realtime::Bytes Serialize() const = 0;
    virtual void Deserialize(realtime::ByteView bytes) = 0;
    virtual std::string ToString() const { return engine::NameOf(typeid(*this)); }

    /// Stops the event from reaching further handlers.
    void CancelForNextPriority() const { _cancelled = true; }
    bool Cancelled() const { return _cancelled; }

private:
    mutable bool _cancelled = false;
};

/// A payload whose Layout function describes its bytes once, for writing and for reading.
template <class Payload> class EventInfoOf : public EventInfo {
public:
    realtime::Bytes Serialize() const override;
    void Deserialize(realtime::ByteView bytes) override;
};
