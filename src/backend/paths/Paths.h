#pragma once
#include <map>
#include <string>

#include "backend/Call.h"

/// The server's paths, a file for each group. A new group adds its function here and a line to AllPaths.
namespace backend {

/// Answers a signed form post by adding to the call's answer, or throws a Refusal.
using PathHandler = void (*)(Call& call);
using Paths = std::map<std::string, PathHandler>;

void AddBankPaths(Paths& paths);
void AddBattlePaths(Paths& paths);
void AddBoardPaths(Paths& paths);
void AddChatPaths(Paths& paths);
void AddCommunityPaths(Paths& paths);
void AddConsumablePaths(Paths& paths);
void AddLoginPaths(Paths& paths);
void AddNicknamePaths(Paths& paths);
void AddOptionsPaths(Paths& paths);
void AddPlatoonPaths(Paths& paths);
void AddPlayerPaths(Paths& paths);
void AddReportPaths(Paths& paths);
void AddSocialLinkPaths(Paths& paths);
void AddUnitPaths(Paths& paths);
void AddUploadPaths(Paths& paths);
void AddVideoAdPaths(Paths& paths);

/// What every way into an account does: notes the login for the chat, the squad and the friends, and begins the week's
/// sale, whose section of the options it returns.
engine::Json BeginPlaying(World& world, const Account& player);
/// Answers with the whole profile of the call's player, in place of any changes.
void SendProfile(Call& call, bool isStartOfRun);

inline Paths AllPaths() {
    Paths paths;
    AddBankPaths(paths);
    AddBattlePaths(paths);
    AddBoardPaths(paths);
    AddChatPaths(paths);
    AddCommunityPaths(paths);
    AddConsumablePaths(paths);
    AddLoginPaths(paths);
    AddNicknamePaths(paths);
    AddOptionsPaths(paths);
    AddPlatoonPaths(paths);
    AddPlayerPaths(paths);
    AddReportPaths(paths);
    AddSocialLinkPaths(paths);
    AddUnitPaths(paths);
    AddUploadPaths(paths);
    AddVideoAdPaths(paths);
    return paths;
}

}  // namespace backend
