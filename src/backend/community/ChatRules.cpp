#include "backend/community/ChatRules.h"

#include <algorithm>

#include "backend/Days.h"
#include "engine/text/Strings.h"

namespace backend {

using namespace engine;

namespace {

constexpr std::size_t MAX_CHARACTERS = 123, MAX_BYTES = 148;
constexpr std::int64_t MAX_MESSAGES_IN_A_ROW = 5, ROW_SECONDS = 10;

bool IsControl(char32_t character) {
    return character < U' ' || (character >= 0x7F && character < 0xA0) || character == 0x2028 || character == 0x2029;
}

/// The marks, embeddings, overrides and isolates that change the direction of writing.
bool SetsDirection(char32_t character) {
    return character == 0x061C || character == 0x200E || character == 0x200F ||
           (character >= 0x202A && character <= 0x202E) || (character >= 0x2066 && character <= 0x2069);
}

bool IsGoodMessage(std::string_view text) {
    if (text.empty() || text.size() > MAX_BYTES) return false;
    const std::u32string characters = ToCharacters(text);
    return characters.size() <= MAX_CHARACTERS && FromCharacters(characters) == text &&
           std::ranges::none_of(characters, IsControl) && std::ranges::none_of(characters, SetsDirection);
}

}  // namespace

void RequireChatLevel(Call& call, std::string_view setting) {
    if (call.purse.Level() < call.world.options["Chat"][setting].IntegerOr(0)) RefuseAsInvalid("The level is too low");
}

void PostMessage(Call& call, std::string_view room) {
    RequireChatLevel(call, "minAccessLevel");
    World& world = call.world;
    const std::int64_t sender = call.Player().playerId, now = world.calendar.UnixTime();
    const std::string text(Trim(call.Text("message")));
    if (!IsGoodMessage(text)) throw Refusal(Error::INTERNAL_INVALID_CHAT_MESSAGE, "The text is not allowed");
    if (world.chats.CountPosted(sender, now - ROW_SECONDS, now) >= MAX_MESSAGES_IN_A_ROW)
        throw Refusal(Error::INTERNAL_INVALID_CHAT_MESSAGE, "Too many messages");
    world.chats.Post(room,
                     {.sender = sender, .text = text, .createTime = now, .isModerator = world.IsModerator(sender)});
}

std::int64_t RunningBan(Call& call) {
    const std::int64_t endTime = call.world.chats.BanEndTime(call.Player().playerId);
    const std::int64_t length = call.world.options["Chat"]["moderatorAvailableBanTime"].IntegerOr(0);
    return HasCome(endTime, length, call.world.calendar.UnixTime()) ? 0 : endTime;
}

}  // namespace backend
