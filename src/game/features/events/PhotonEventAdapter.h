#pragma once
#include "game/features/events/EventInfo.h"

/// A battle event on its way to other players: its id, then its payload's bytes.
struct PhotonEventAdapter {
    static realtime::Bytes SerializeAdapter(const PhotonEventAdapter& adapter);
    /// Throws realtime::UnreadableBytes, also for an id that has no payload.
    static PhotonEventAdapter DeserializeAdapter(realtime::ByteView bytes);

    EventId eventId{};
    std::shared_ptr<EventInfo> eventInfo;
};
