#pragma once
#include <cstdint>
#include <string_view>

#include "backend/Call.h"

/// What the calling player may do about clans, by the options' "ClanSettings". A Refusal's text is meant for them.
namespace backend {

std::int64_t MaxClanMembers(const World& world);

/// The caller's clan. Refuses a caller without one.
Clan OwnClan(Call& call);
void FoundClan(Call& call, std::string_view name, std::string_view emblem);
/// Stores an application for the commander to answer.
void ApplyToClan(Call& call, std::int64_t clanId);
/// The commander's two answers. Rejecting an application that is gone succeeds.
void ApproveApplication(Call& call, std::int64_t applicationId);
void RejectApplication(Call& call, std::int64_t applicationId);
void LeaveClan(Call& call);

}  // namespace backend
