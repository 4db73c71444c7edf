/*
 * Fills a page with player rows and keeps them current. AddItem first may start a friend request
 * for a friend from the social network, and then stores the row under the player's id. RowOf finds
 * that row again for fresher records and for a change of the own nickname. The friend requests run
 * as coroutines, and the filling of the page does not wait for them.
 */
#include "game/features/hangar/leaderboards/pages/ScoresPagePlayers.h"

#include "engine/text/Strings.h"
#include "game/common/data/JsonPrefs.h"
#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/ProfileMessages.h"
#include "game/common/identity/SocialSettings.h"
#include "game/common/logging/Log.h"
#include "game/features/hangar/leaderboards/ScoresMenuBehaviourPlayer.h"
#include "game/features/hangar/leaderboards/pages/ScoresItemPlayer.h"
#include "game/features/social/friends/FriendsManager.h"
#include "game/state/config/OptionRecords.h"
#include "game/state/network/requests/NetworkProcessorEx.h"
#include "game/state/profile/ProfileInfo.h"

using namespace Novaru::Core::Network::ServerSystem;
using engine::On;
using Novaru::Core::Engine::KeyOf;
using Novaru::Social::SocialPlatform;
using NV::Models::Player;

COMPONENT(ScoresPagePlayers);

SocialPlatform ScoresPagePlayers::GetSocialPlatform() { return SocialSettings::Platform(); }

void ScoresPagePlayers::Init(ui::ScrollArea& area, ScoresItem& scoresItemPrefab, MenuBehaviour& menu) {
    ScoresPage::Init(area, scoresItemPrefab, menu);
    _messageBrokerGlobal->Receive<Novaru::Global::Messages::NickNameChangedMessage>().Subscribe(
        On<&ScoresPagePlayers::ChangePlayersNickName>(this));
}

void ScoresPagePlayers::AddItem(const engine::Json& data) {
    if (!data.IsObject()) return;
    const JsonPrefs prefs(data);
    const Player player = Player::Create(prefs);
    AddSocialFriendToFriends(player);

    // Only the world list has flags: there "DE" becomes "de", while other areas pass an empty
    // code, which hides the flag.
    const std::string country = PlaceKey == "world" ? engine::ToLowerAscii(prefs.ValueString("countryCode")) : "";
    auto& row = ScoresItem::Create<ScoresItemPlayer>(Owner(), ScoresItemPrefab());
    Store(player.Id, row.Init(player, PlaceOf(data), country, dynamic_cast<ScoresMenuBehaviourPlayer*>(Menu())));
}

ScoresItemPlayer* ScoresPagePlayers::RowOf(int playerId) const {
    const auto* row = PageItems().Find(playerId);
    // A missing id and a row of another type both give null, so callers skip players who are not
    // on this page.
    return row ? dynamic_cast<ScoresItemPlayer*>(row->Get()) : nullptr;
}

void ScoresPagePlayers::UpdatePlayer(const Player& player) {
    if (ScoresItemPlayer* row = RowOf(player.Id)) row->UpdateData(player);
}

void ScoresPagePlayers::ChangePlayersNickName() {
    if (ScoresItemPlayer* row = RowOf(_profileInfo->profileId)) row->UpdateNameLabel(_profileInfo->PlayerName());
}

// ---- friends from the social network

void ScoresPagePlayers::AddSocialFriendToFriends(const Player& player) {
    FriendsManager& friends = *FriendsManager::Instance;
    if (!friends.socialFriendsUids) {
        Novaru::Core::Analysis::Log::Error("FriendsManager.Instance.socialFriendsUids = null");
        // An empty list takes the place of the missing one, so the rows that follow do not log the
        // error again.
        friends.socialFriendsUids.emplace();
    }
    // The own record is left out, as a player cannot be their own friend.
    if (player.Id == _profileInfo->profileId || !friends.IsSocialFriend(player)) return;
    if (!friends.CheckIfAlreadyFriends(player.Id)) Befriend(player.Id);
}

engine::Flow ScoresPagePlayers::Befriend(int playerId) {
    // The second request is sent only once the first has been answered.
    if (co_await SendWithSocialFriends("/player/addFriend", playerId))
        co_await SendWithSocialFriends("/player/acceptFriend", playerId);
}

engine::Task<bool> ScoresPagePlayers::SendWithSocialFriends(std::string path, int playerId) {
    // Read only before the wait below, since the list may change while the coroutine is suspended.
    const auto& uids = FriendsManager::Instance->socialFriendsUids;
    if (GetSocialPlatform() == SocialPlatform::Undefined || !uids || uids->empty()) co_return false;
    auto request = NetworkProcessorEx::CreateRequestWithContent(*_networkProcessor, std::move(path));
    request.AddField("playerId", playerId);
    request.AddField("friends", engine::Json::ArrayOf(*uids).ToText());
    request.AddField("social", KeyOf(GetSocialPlatform()));
    // Whatever Ask returns counts as success, as its content is not examined. UntilDestroyed ties
    // the wait to the life of the page.
    co_return (co_await _networkProcessor->Ask(request, UntilDestroyed())).has_value();
}
