#pragma once

#include <cstdint>
#include <string_view>

#include "backend/Call.h"

/// Who may write what into the chat, by the options' "Chat".
namespace backend {

/// Refuses a caller whose level is below the setting of that name.
void RequireChatLevel(Call& call, std::string_view setting);
/// Stores the call's "message" in a room, or refuses it.
void PostMessage(Call& call, std::string_view room);
/// When the caller's ban ends, in Unix seconds; 0 without one.
std::int64_t RunningBan(Call& call);

}  // namespace backend
