#pragma once
#include "game/features/events/EventId.h"
#include "realtime/types/ByteReader.h"

/// What a battle event carries.
class EventInfo {
public:
    virtual ~EventInfo() = default;

    /// The payload that belongs to the id's hundreds, read from the bytes; none
    /// for an id beyond them. Throws realtime::UnreadableBytes.
    static std::shared_ptr<EventInfo> CommonDeserialize(EventId id, realtime::ByteView bytes);

    virtual realtime::Bytes Serialize() const = 0;
    virtual void Deserialize(realtime::ByteView bytes) = 0;
    virtual std::string ToString() const { return engine::NameOf(typeid(*this)); }

    /// No further handler hears of this event.
    void CancelForNextPriority() { _cancelled = true; }
    bool Cancelled() const { return _cancelled; }

private:
    bool _cancelled = false;
};

/// A payload whose Layout function describes its bytes once, for writing and for reading.
template <class Payload> class EventInfoOf : public EventInfo {
public:
    realtime::Bytes Serialize() const override {
        realtime::ByteWriter writer;
        static_cast<const Payload&>(*this).Layout(writer);
        return writer.Take();
    }
    void Deserialize(realtime::ByteView bytes) override {
        realtime::ByteReader reader(bytes);
        static_cast<Payload&>(*this).Layout(reader);
    }
};
