#include <algorithm>

#include "backend/paths/Paths.h"
#include "engine/text/Strings.h"

namespace backend {

using namespace engine;

namespace {

constexpr std::size_t SHORTEST_NAME = 2, LONGEST_NAME = 14;

/// A comma would end the name in a battle, "^" colour it; U+FFFD stands for bytes that are no text.
bool IsForbidden(char32_t character) {
    const bool isControl = character < U' ' || (character >= 0x7F && character < 0xA0);
    return isControl || character == U',' || character == U'^' || character == U'\uFFFD';
}

bool IsGoodName(std::string_view name) {
    const std::u32string characters = ToCharacters(name);
    return characters.size() >= SHORTEST_NAME && characters.size() <= LONGEST_NAME && Trim(name) == name &&
           std::ranges::none_of(characters, IsForbidden);
}

/// The first name is free, and so is the present one: a request that is tried again is paid for once.
void ChangeNickName(Call& call) {
    const Json profile = call.Player().profile;
    const std::string name = call.Text("nick");
    if (!IsGoodName(name)) throw Refusal(Error::INTERNAL_INVALID_NICKNAME, "This is no name");

    if (profile["NickEntered"] == true && profile["NickName"] != name)
        call.purse.Charge(call.world.options["GameData"]["changeNickPrice"]);
    for (const char* currency : {"Gold", "Silver"}) call.TellProfile(currency);
    call.ChangeProfile("NickName", name);
    call.ChangeProfile("NickEntered", true);
}

}  // namespace

void AddNicknamePaths(Paths& paths) { paths["/player/changeNickName"] = ChangeNickName; }

}  // namespace backend
