#include "backend/community/ClanRules.h"

#include <fmt/format.h>

#include <algorithm>

#include "backend/community/Names.h"
#include "game/common/identity/ClanEmblem.h"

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

void RequireFreePlace(const World& world, const Clan& clan) {
    if (std::ssize(clan.members) >= MaxClanMembers(world)) throw Refusal(Error::CLAN_IS_FULL, "That clan is full.");
}

/// Refuses everybody but the commander of the clan that was applied to.
std::optional<ClanApplication> ApplicationToAnswer(Call& call, std::int64_t applicationId) {
    const auto clan = call.world.clans.Of(call.Player().playerId);
    const auto application = call.world.clans.FindApplication(applicationId);
    if (!clan || clan->Commander() != call.Player().playerId || (application && application->clanId != clan->id))
        throw Refusal(Error::CLAN_MEMBER_IS_NOT_COMMANDER, "Only the commander answers applications.");
    return application;
}

}  // namespace

std::int64_t MaxClanMembers(const World& world) { return world.options["ClanSettings"]["maxMembers"].AsInteger(); }

Clan OwnClan(Call& call) {
    const auto clan = call.world.clans.Of(call.Player().playerId);
    if (!clan) throw Refusal(Error::PLAYER_NOT_IN_CLAN, "You are in no clan.");
    return *clan;
}

void FoundClan(Call& call, std::string_view name, std::string_view emblem) {
    RequireNoClan(call);
    RequireLevel(call, "minLevelCreator", Error::CLAN_LOW_LEVEL_FOR_CREATE_CLAN);
    if (!IsGoodName(name))
        throw Refusal(
            Error::CLAN_INVALID_NAME,
            fmt::format("A name has {} to {} visible characters, and no comma or ^.", SHORTEST_NAME, LONGEST_NAME));
    if (call.world.clans.HasOneLike(name)) throw Refusal(Error::CLAN_NAME_ALREADY_EXIST, "That name is taken.");
    if (std::ranges::count(CLAN_EMBLEMS, emblem) == 0) RefuseAsInvalid("Choose one of the emblems.");
    call.world.clans.Create(name, emblem, call.Player().playerId);
}

void ApplyToClan(Call& call, std::int64_t clanId) {
    RequireNoClan(call);
    RequireLevel(call, "minLevelRequest", Error::CLAN_LOW_LEVEL_FOR_JOIN_CLAN);
    Clans& clans = call.world.clans;
    const auto clan = clans.Find(clanId);
    if (!clan) RefuseAsInvalid("There is no such clan.");
    RequireFreePlace(call.world, *clan);
    if (clans.HasApplied(call.Player().playerId, clanId))
        throw Refusal(Error::CLAN_PLAYER_ALREADY_ADDED_REQUEST, "You have applied to that clan already.");
    clans.AddApplication(call.Player().playerId, clanId, call.world.calendar.UnixTime());
}

void ApproveApplication(Call& call, std::int64_t applicationId) {
    const auto application = ApplicationToAnswer(call, applicationId);
    if (!application) RefuseAsInvalid("There is no such application.");
    Clans& clans = call.world.clans;
    RequireFreePlace(call.world, OwnClan(call));
    if (clans.Of(application->playerId))
        throw Refusal(Error::CLAN_MEMBER_ALREADY_IN_CLAN, "That player is in a clan already.");
    clans.AddMember(application->clanId, application->playerId);
}

void RejectApplication(Call& call, std::int64_t applicationId) {
    if (ApplicationToAnswer(call, applicationId)) call.world.clans.RemoveApplication(applicationId);
}

void LeaveClan(Call& call) {
    const Clan clan = OwnClan(call);
    if (clan.members.size() == 1) call.world.chats.RemoveRoom(Chats::RoomOfClan(clan.id));
    call.world.clans.RemoveMember(call.Player().playerId);
}

}  // namespace backend
