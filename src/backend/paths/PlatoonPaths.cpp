// Squads have no error codes of their own, so a refusal takes the clans' code of the same meaning.
#include <algorithm>

#include "backend/community/PlatoonRules.h"
#include "backend/paths/Paths.h"

namespace backend {

using namespace engine;

namespace {

constexpr std::size_t MAX_ID_LIST_SIZE = 4096;

/// Refuses the call while squads are off.
const Json& RulesOf(Call& call) {
    const Json& rules = call.world.options["Platoons"];
    if (!rules["isEnabled"].BoolOr(false)) RefuseAsInvalid("Squads are off");
    return rules;
}

Platoon OwnedPlatoon(Call& call) {
    const auto platoon = call.world.platoons.Of(call.Player().playerId);
    if (!platoon || platoon->owner != call.Player().playerId)
        throw Refusal(Error::CLAN_MEMBER_IS_NOT_COMMANDER, "The player owns no platoon");
    return *platoon;
}

bool HasPlayer(const Platoon& platoon, std::int64_t playerId) {
    return std::ranges::count(platoon.players, playerId) > 0;
}

// ---- the owner

void Create(Call& call) {
    const Json& rules = RulesOf(call);
    if (call.purse.Level() < rules["playerLvl"].IntegerOr(0))
        throw Refusal(Error::CLAN_LOW_LEVEL_FOR_CREATE_CLAN, "The level is too low");
    call.purse.Charge(rules["price"]);
    call.world.platoons.Create(call.Player().playerId);
}

void Invite(Call& call) {
    World& world = call.world;
    const Json& rules = RulesOf(call);
    const Platoon platoon = OwnedPlatoon(call);
    const auto invited = world.accounts.FindById(call.Number("playerId"));
    if (!invited) RefuseAsInvalid("No such player");
    if (invited->playerId == platoon.owner || HasPlayer(platoon, invited->playerId))
        RefuseAsInvalid("The player is in the platoon already");
    if (LevelOf(world, *invited) < rules["playerLvl"].IntegerOr(0))
        throw Refusal(Error::CLAN_LOW_LEVEL_FOR_JOIN_CLAN, "The player's level is too low");

    const bool isFriend = world.friendships.Find(platoon.owner, invited->playerId) == Friendship::Accepted;
    if ((rules["isOnlyFriends"].BoolOr(false) && !isFriend) ||
        world.chats.HasBlacklisted(invited->playerId, platoon.owner))
        throw Refusal(Error::CLAN_MEMBER_PERMISSION_DENIED, "The player takes no invitation from the caller");
    world.platoons.Invite(platoon.id, invited->playerId, world.calendar.UnixTime());
}

/// Kicking a player who is gone succeeds: a captain's client kicks whomever the server has stopped listing.
void Kick(Call& call) {
    const std::int64_t playerId = call.Number("playerId");
    if (HasPlayer(OwnedPlatoon(call), playerId)) call.world.platoons.Leave(playerId);
}

void Remove(Call& call) {
    if (call.world.platoons.Of(call.Player().playerId)) call.world.platoons.Leave(OwnedPlatoon(call).owner);
}

// ---- the others

void Accept(Call& call) {
    Platoons& platoons = call.world.platoons;
    const std::int64_t playerId = call.Player().playerId, platoonId = call.Number("platoonId");
    const std::int64_t maxPlayers = RulesOf(call)["maxPlayers"].IntegerOr(0);
    if (!platoons.TakeInvitation(platoonId, playerId, OldestLiveInvitation(call.world)))
        RefuseAsInvalid("No such invitation");
    if (1 + std::ssize(platoons.Find(platoonId).value().players) >= maxPlayers)
        throw Refusal(Error::CLAN_IS_FULL, "The platoon is full");
    platoons.Join(platoonId, playerId);
}

void Reject(Call& call) {
    const std::int64_t playerId = call.Player().playerId;
    const std::string text = call.Text("platoonIds");
    const auto ids = text.size() <= MAX_ID_LIST_SIZE ? Json::TryParse(text) : std::nullopt;
    if (!ids || !ids->IsArray()) RefuseAsInvalid("\"platoonIds\" is no list");
    for (const Json& id : ids->Items()) call.world.platoons.TakeInvitation(id.IntegerOr(0), playerId, 0);
}

void Leave(Call& call) {
    const std::int64_t playerId = call.Player().playerId, platoonId = call.Number("platoonId");
    const auto platoon = call.world.platoons.Of(playerId);
    if (platoon && platoon->id == platoonId) call.world.platoons.Leave(playerId);
}

}  // namespace

void AddPlatoonPaths(Paths& paths) {
    paths["/platoons/add/platoon"] = Create;
    paths["/platoons/remove"] = Remove;
    paths["/platoons/player/add"] = Invite;
    paths["/platoons/player/kick"] = Kick;
    paths["/platoons/player/accept/invite"] = Accept;
    paths["/platoons/player/reject/invite"] = Reject;
    paths["/platoons/player/leave"] = Leave;
}

}  // namespace backend
