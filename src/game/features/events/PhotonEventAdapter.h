#pragma once
#include "game/features/events/EventInfo.h"

/// The wire form of a battle event sent to other players: its id, then its payload's bytes.
struct PhotonEventAdapter {
    static realtime::Bytes SerializeAdapter(const PhotonEventAdapter& adapter);
    /// Parses a received event. Throws realtime::UnreadableBytes for bad bytes or an id without a payload type.
    static PhotonEventAdapter DeserializeAdapter(realtime::ByteView bytes);

    EventId eventId{};
    std::shared_ptr<EventInfo> eventInfo;
};
