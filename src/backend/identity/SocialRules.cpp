#include "backend/identity/SocialRules.h"

#include <algorithm>
#include <string>
#include <utility>

#include "backend/Days.h"
#include "backend/paths/Paths.h"
#include "engine/data/JsonText.h"
#include "game/state/profile/SocialAction.h"

namespace backend {

using namespace engine;
using Novaru::Social::SocialAction;

namespace {

constexpr std::size_t LONGEST_ID = 32, LONGEST_FRIENDS_FIELD = 128 << 10, MAX_SOCIAL_FRIENDS = 100;

/// The field of a request that holds a network's id, and the network's name in a player's record.
constexpr std::pair<const char*, const char*> ID_FIELDS[] = {
    {"vkontakte", "vkontakte"}, {"odnoklassniki", "odnoklassniki"}, {"mailru", "mail"}};

bool IsUserId(std::string_view text) {
    return !text.empty() && text.size() <= LONGEST_ID && text.find_first_not_of("0123456789") == text.npos;
}

/// No merge carries "IsSocialActivated", so the client is sent its whole profile.
void Activate(Call& call) {
    Account& player = call.Player();
    if (player.profile["IsSocialActivated"].BoolOr(false)) return;
    player.profile.Set("IsSocialActivated", true);
    call.purse.Award(call.world.options["GameData"]["socialActivationReward"]);
    call.world.players.RequireProfileReload(player.playerId);
}

void RequireLink(Call& call) {
    LinkSocialIds(call);
    if (call.world.socialLinks.Of(call.Player().playerId).empty()) RefuseAsInvalid("No social network is linked");
}

void TakeSocialActivity(Call& call) {
    const auto action = FromName<SocialAction>(call.Text("action"));
    if (!action) RefuseAsInvalid("No such action");
    RequireLink(call);

    Json::List done = call.Player().profile["SocialActivity"].Items();
    const Json name = std::string(NameOf(*action));
    if (std::ranges::count(done, name) > 0) return;
    done.push_back(name);
    call.ChangeProfile("SocialActivity", Json::Array(done));

    const Json& bonus = call.world.options["GameData"]["bonusForSocialActivity"];
    if (action == SocialAction::joined && bonus["enabled"].BoolOr(false)) call.purse.Award(bonus["price"]);
}

void PayFuelForInvite(Call& call) {
    RequireLink(call);
    if (!call.Player().profile["IsFuelForInviteAvailable"].BoolOr(true))
        RefuseAsInvalid("Today's fuel for an invitation is paid");
    call.Player().profile.Set("FuelForInviteDay", Today(call.world.calendar));
    call.ChangeProfile("IsFuelForInviteAvailable", false);
    call.purse.AddFuel(call.world.options["GameData"]["fuelForInvite"].DoubleOr(0));
}

}  // namespace

void LinkSocialIds(Call& call) {
    for (const auto& [field, network] : ID_FIELDS) {
        const SocialId id{network, call.Text(field)};
        if (!IsUserId(id.userId) || call.world.socialLinks.FindHolder(id)) continue;
        call.world.socialLinks.Link(call.Player().playerId, id);
        Activate(call);
    }
}

std::vector<std::int64_t> FindSocialFriends(Call& call) {
    const std::string listed = call.Text("friends"), network = call.Text("social");
    if (listed.size() > LONGEST_FRIENDS_FIELD) return {};
    const Json userIds = Json::TryParse(listed).value_or(Json());

    std::vector<std::int64_t> friends;
    for (const Json& userId : userIds.Items()) {
        if (friends.size() == MAX_SOCIAL_FRIENDS) break;
        const auto holder = call.world.socialLinks.FindHolder({network, TextOf(userId)});
        if (holder && holder != call.Player().playerId && std::ranges::count(friends, *holder) == 0)
            friends.push_back(*holder);
    }
    return friends;
}

void RenewFuelForInvite(Call& call) {
    const Json& profile = call.Player().profile;
    const bool isPaidOut = !profile["IsFuelForInviteAvailable"].BoolOr(true);
    if (isPaidOut && IsNewDay(call.world.calendar, profile["FuelForInviteDay"].IntegerOr(0)))
        call.ChangeProfile("IsFuelForInviteAvailable", true);
}

void AddSocialLinkPaths(Paths& paths) {
    paths["/player/socialActivity"] = TakeSocialActivity;
    paths["/shop/fuelForInvite"] = PayFuelForInvite;
}

}  // namespace backend
