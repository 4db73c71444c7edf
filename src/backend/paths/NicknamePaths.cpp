#include "backend/community/Names.h"
#include "backend/paths/Paths.h"

namespace backend {

using namespace engine;

namespace {

/// The first name is free, and so is the present one: a request that is tried again is paid for once.
void ChangeNickName(Call& call) {
    const Json profile = call.Player().profile;
    const std::string name = call.Text("nick");
    if (profile["NickName"] != name && !IsGoodName(name))
        throw Refusal(Error::INTERNAL_INVALID_NICKNAME, "This is no name");

    if (profile["NickEntered"] == true && profile["NickName"] != name)
        call.purse.Charge(call.world.options["GameData"]["changeNickPrice"]);
    for (const char* currency : {"Gold", "Silver"}) call.TellProfile(currency);
    call.ChangeProfile("NickName", name);
    call.ChangeProfile("NickEntered", true);
}

/// The player has put off choosing a name; his first one stays free.
void RejectNickName(Call& call) { call.ChangeProfile("NickRejected", true); }

}  // namespace

void AddNicknamePaths(Paths& paths) {
    paths["/player/changeNickName"] = ChangeNickName;
    paths["/player/rejectNickName"] = RejectNickName;
}

}  // namespace backend
