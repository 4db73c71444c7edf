#pragma once
#include <map>
#include <string>

#include "backend/Call.h"

/// The server's paths, a file for each group. A new group adds its function here and a line to AllPaths.
namespace backend {

/// Answers a signed form post by adding to the call's answer, or throws a Refusal.
using PathHandler = void (*)(Call& call);
using Paths = std::map<std::string, PathHandler>;
/// The handler of a path that ends in "/" finds the rest of the requested path in this field, such as an offer's id.
inline constexpr const char* PATH_REST_FIELD = "pathRest";

void AddBankPaths(Paths& paths);
void AddBattlePaths(Paths& paths);
void AddBoardPaths(Paths& paths);
void AddBodykitPaths(Paths& paths);
void AddChatPaths(Paths& paths);
void AddCommunityPaths(Paths& paths);
void AddConsumablePaths(Paths& paths);
void AddCrewPaths(Paths& paths);
void AddLoginPaths(Paths& paths);
void AddModulePaths(Paths& paths);
void AddNicknamePaths(Paths& paths);
void AddNoticePaths(Paths& paths);
void AddOptionsPaths(Paths& paths);
void AddPlatoonPaths(Paths& paths);
void AddPlayerPaths(Paths& paths);
void AddReportPaths(Paths& paths);
void AddRewardPaths(Paths& paths);
void AddSocialLinkPaths(Paths& paths);
void AddUnitPaths(Paths& paths);
void AddUploadPaths(Paths& paths);
void AddVideoAdPaths(Paths& paths);
void AddWheelPaths(Paths& paths);

/// What every way into an account does: notes the login for the chat, the squad and the friends, and begins the week's
/// sale, whose section of the options it returns.
engine::Json BeginPlaying(World& world, const Account& player);
/// The options as this player gets them: the rating prompt is off until he has played enough.
engine::Json WithRatingRule(const engine::Json& options, const engine::Json& profile);
/// Answers with the whole profile of the call's player, in place of any changes.
void SendProfile(Call& call, bool isStartOfRun);

inline Paths AllPaths() {
    Paths paths;
    AddBankPaths(paths);
    AddBattlePaths(paths);
    AddBoardPaths(paths);
    AddBodykitPaths(paths);
    AddChatPaths(paths);
    AddCommunityPaths(paths);
    AddConsumablePaths(paths);
    AddCrewPaths(paths);
    AddLoginPaths(paths);
    AddModulePaths(paths);
    AddNicknamePaths(paths);
    AddNoticePaths(paths);
    AddOptionsPaths(paths);
    AddPlatoonPaths(paths);
    AddPlayerPaths(paths);
    AddReportPaths(paths);
    AddRewardPaths(paths);
    AddSocialLinkPaths(paths);
    AddUnitPaths(paths);
    AddUploadPaths(paths);
    AddVideoAdPaths(paths);
    AddWheelPaths(paths);
    return paths;
}

}  // namespace backend
