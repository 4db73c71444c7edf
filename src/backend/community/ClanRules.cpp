#include "backend/community/ClanRules.h"

#include <fmt/format.h>

#include <algorithm>

#include "backend/community/Names.h"

namespace backend {

namespace {

void RequireNoClan(Call& call) {
    if (call.world.clans.Of(call.Player().playerId))
        throw Refusal(Error::CLAN_MEMBER_ALREADY_IN_CLAN, "You are in a clan already.");
}

void RequireLevel(Call& call, std::string_view setting, Error code) {
    const std::int64_t level = call.world.options["ClanSettings"][setting].IntegerOr(0);
    if (call.purse.Level() < level) throw Refusal(code, fmt::format("You need level {} for that.", level));
}

}  // namespace

std::int64_t MaxClanMembers(const World& world) { return world.options["ClanSettings"]["maxMembers"].AsInteger(); }

void FoundClan(Call& call, std::string_view name, std::string_view emblem) {
    RequireNoClan(call);
    RequireLevel(call, "minLevelCreator", Error::CLAN_LOW_LEVEL_FOR_CREATE_CLAN);
    if (!IsGoodName(name))
        throw Refusal(Error::CLAN_INVALID_NAME,
                      fmt::format("A name has {} to {} characters, and no comma or ^.", SHORTEST_NAME, LONGEST_NAME));
    if (call.world.clans.FindByName(name)) throw Refusal(Error::CLAN_NAME_ALREADY_EXIST, "That name is taken.");
    if (std::ranges::count(CLAN_EMBLEMS, emblem) == 0)
        throw Refusal(Error::INTERNAL_INVALID_PARAMETERS, "Choose one of the emblems.");
    call.world.clans.Create(name, emblem, call.Player().playerId);
}

void ApplyToClan(Call& call, std::int64_t clanId) {
    RequireNoClan(call);
    RequireLevel(call, "minLevelRequest", Error::CLAN_LOW_LEVEL_FOR_JOIN_CLAN);
    Clans& clans = call.world.clans;
    const auto clan = clans.Find(clanId);
    if (!clan) throw Refusal(Error::INTERNAL_INVALID_PARAMETERS, "There is no such clan.");
    if (std::ssize(clan->members) >= MaxClanMembers(call.world))
        throw Refusal(Error::CLAN_IS_FULL, "That clan is full.");
    if (clans.HasApplied(call.Player().playerId, clanId))
        throw Refusal(Error::CLAN_PLAYER_ALREADY_ADDED_REQUEST, "You have applied to that clan already.");
    clans.AddApplication(call.Player().playerId, clanId, call.world.calendar.UnixTime());
}

void LeaveClan(Call& call) {
    if (!call.world.clans.Of(call.Player().playerId)) throw Refusal(Error::PLAYER_NOT_IN_CLAN, "You are in no clan.");
    call.world.clans.RemoveMember(call.Player().playerId);
}

}  // namespace backend
