#pragma once

#include <cstdint>

#include "engine/data/Json.h"

/// What the server announces: the messages of `news.json`, and the newest version. A player's part of it is the
/// profile's "NewsState": the ids "sent" and "read", the "day" of the last new message, counted from 1970, and the
/// money of "paidTasks" that he has not read of.
namespace backend {
class Call;

/// Lets messages begin on the next day, if this is the player's first calendar reward.
void NoteCalendarReward(Call& call);
/// Lets the next start tell what the turn of the day has paid for tasks since the profile was as `before`.
void NotePaidTasks(Call& call, const engine::Json& before);
/// The profile's "Notifications" at the start of a run: all that are unread, with a new one if it is due.
engine::Json DeliverNews(Call& call);
/// Marks a message as read and pays its gift. Does nothing unless it was sent and is unread.
void AcknowledgeNews(Call& call, std::int64_t id);
}  // namespace backend
