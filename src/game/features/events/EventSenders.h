#pragma once

#include "game/features/events/EventInfo.h"

/// The player from whom an event came, as the room server knows him.
struct EventSender {
    int actorNumber;
    bool isMaster;
};

/// Whether a received event may be dispatched. Only some events may be sent to other players, and some of those only by
/// certain senders.
bool MayPeerSend(EventId id, const EventInfo& payload, EventSender sender);
