/*
 * Runs the chat's player menu: decides which items a player gets, places the menu beside the
 * clicked row, and carries out the chosen action. The complaint, ban and blacklist actions are
 * coroutines that share one path: Confirm closes the menu and asks, Send posts the player's id,
 * and a message follows only if the server accepts. The object also serves as the current
 * IChatBlacklist, answering from the ids it has collected itself.
 */
#include "game/features/hangar/playermenus/ChatMenuBehaviour.h"

#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/SettingsMessages.h"
#include "game/common/localization/Clock.h"
#include "game/common/localization/LabelLocalizationAgent.h"
#include "game/common/localization/Localizer.h"
#include "game/features/hangar/chat/ChatController.h"
#include "game/features/hangar/playermenus/PlayerContextMenu.h"
#include "game/features/hangar/playermenus/SquadInvites.h"
#include "game/features/loading/Waiting.h"
#include "game/features/social/Refusals.h"
#include "game/features/social/friends/FriendsManager.h"
#include "game/features/squads/SquadFacade.h"
#include "game/features/squads/room/PhotonPlayerModel.h"
#include "game/state/config/GameData.h"
#include "game/state/config/rules/ServiceOptions.h"
#include "game/state/network/requests/NetworkProcessorEx.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/ui/messagebox/Inform.h"
#include "game/ui/messagebox/MessageBox.h"
#include "game/ui/pages/GUIPager.h"
#include "game/ui/sizing/ForeignNames.h"

using namespace Novaru::Core::Network;
using namespace Novaru::MessageBox;
using engine::On;

COMPONENT(ChatMenuBehaviour, SendChatMessage, OnRequestInSquadButton, ChatComplainQuestion, ChatBanQuestion,
          OnChatBlacklist);

namespace {
constexpr float DISTANCE_TO_ROW = 55;

// The nickname is always the first argument of the text and the others follow it, so
// "lblChatBanned" gets the name and then the duration.
template <class... Args> void Tell(std::string_view key, const NV::Models::Player& player, const Args&... more) {
    Inform(key, ForeignNames::ForMessage(player.NickName), more...);
}
}  // namespace

void ChatMenuBehaviour::OnInjected() {
    Instance = this;
    IChatBlacklist::Current = this;
    // The duration is put into the label as finished text, so it has to be formatted again when
    // the language changes.
    _messageBrokerGlobal->Receive<Novaru::Global::Messages::OnLanguageChangeMessage>().Subscribe(
        On<&ChatMenuBehaviour::ShowBanDuration>(this));
}

std::string ChatMenuBehaviour::BanDuration() const {
    return Clock::GetTimerString(_gameData->chat.chatModeratorAvailableBanTime, true);
}

void ChatMenuBehaviour::ShowBanDuration() {
    View().Wrapper().Below<LabelLocalizationAgent>("ChatBan/label").SetParameter(BanDuration());
}

/// The menu stands to the right of the row. It opens upwards where it would end below the chat's list.
void ChatMenuBehaviour::SetContextMenuPosition(const ui::TouchItem& clicked) {
    const ui::Rect row = ui::RectOf(clicked.Owner());
    float top = row.max.y;
    if (_scrollArea) {
        const ui::Rect list = ui::RectOf(_scrollArea->Owner());
        const float height = ContextMenuBounds().Size().y;
        // The y axis points up. With a row from 80 to 100, a list that starts at 50 and a menu 200
        // high, the end would be at -100, so top becomes 100 + 200 - 20 = 280 and the menu's lower
        // edge meets the row's at 80.
        if (top - height < list.min.y) top += height - row.Size().y;
        // The cap can push an upward menu down over its row: with a list that ends at 260, the 280
        // above becomes 260.
        top = std::min(top, list.max.y);
    }
    PlaceAt({row.max.x + DISTANCE_TO_ROW, top});
}

// ---- which items

void ChatMenuBehaviour::SetUpSpecialButtons() {
    ShowBanDuration();
    if (ChatController::Instance && ChatController::Instance->OpenRoom() == NV::Models::ChatRoom::Clan) {
        View().HideMenuItem("ChatBan");
        View().HideMenuItem("ChatComplaint");
    }
    RefreshRequestInSquadButton();
    SetUpModeration();

    const bool canBlacklist = !IsOwnPlayer() && !IsBlacklisted(_player.Id);
    View().SetMenuItemShown("Blacklist", canBlacklist);
    // This must come after the base class has labelled the item for the friendship, which
    // ShowContextMenu does before it calls SetUpSpecialButtons.
    if (!canBlacklist) View().HideMenuItem("AddRemoveFriends");
}

void ChatMenuBehaviour::SetUpModeration() {
    using enum ProfileInfo::PlayerPrivileges;
    const auto privilege = _profileInfo->PlayerPrivilege();
    // For an administrator both items stay as they are.
    if (privilege == Administrator) return;

    const auto& rules = _gameData->chat;
    const bool mayComplain = rules.chatIsComplaintsEnabled && _profileInfo->Level() >= rules.chatMinComplainLevel;
    View().SetMenuItemShown("ChatBan", privilege == Moderator && !IsOwnPlayer());
    // Three outcomes for another player: whoever may complain gets the item, a player without
    // privileges who may not loses it, and a privileged one who may not keeps it as it was. If the
    // minimum level is 5, a moderator of level 4 is in the last group.
    if (IsOwnPlayer()) View().HideMenuItem("ChatComplaint");
    else if (mayComplain || privilege == None) View().SetMenuItemShown("ChatComplaint", mayComplain);
}

void ChatMenuBehaviour::RefreshRequestInSquadButton() {
    View().SetMenuItemShown("InviteToPlatoon", CanInviteToSquad(_player, *_gameData));
}

// ---- what the items do

void ChatMenuBehaviour::SendChatMessage() {
    HideContextMenu();
    if (ChatController::Instance) ChatController::Instance->InsertNickName(_player.NickName);
}

void ChatMenuBehaviour::OnRequestInSquadButton() {
    // Checked again because the squad may have changed while the menu was open. The menu is not
    // closed here, so the item is refreshed afterwards.
    if (CanInviteToSquad(_player, *_gameData)) SquadFacade::SendInviteTo({_player.Id, _player.NickName});
    RefreshRequestInSquadButton();
}

engine::Flow ChatMenuBehaviour::ChatComplainQuestion() {
    // The copy is needed because _player is replaced when another row is clicked, which can happen
    // while this coroutine waits for the answer or the server.
    const NV::Models::Player player = _player;
    if (!co_await Confirm("lblChatComplaintConfirmation")) co_return;
    if (co_await Send("/player/chatComplaint", player.Id)) Tell("lblChatComplaintSubmitted", player);
}

engine::Flow ChatMenuBehaviour::ChatBanQuestion() {
    const NV::Models::Player player = _player;
    if (!co_await Confirm("lblChatBanConfirmation")) co_return;
    if (co_await Send("/player/chatBan", player.Id)) Tell("lblChatBanned", player, BanDuration());
}

engine::Flow ChatMenuBehaviour::OnChatBlacklist() {
    const NV::Models::Player player = _player;
    if (!co_await Confirm("lblChatBlacklistConfirmation")) co_return;
    // EndFriendship looks the player up in the friends list, hence the check. Its flow is not
    // awaited, so the blacklist request does not depend on its result.
    if (FriendsManager::Instance->CheckIfAlreadyFriends(player.Id)) EndFriendship(player.Id);
    if (!co_await Send("/chat/blacklist/add", player.Id)) co_return;
    // Recorded only once the server has accepted, since IsBlacklisted answers from this list.
    blacklistedPlayerIds.push_back(player.Id);
    Tell("lblChatBlacklisted", player);
    if (GUIPager::ActivePageName() == "Chat") GUIPager::ToMainMenu();  // a late answer closes no other page
}

engine::Flow ChatMenuBehaviour::EndFriendship(int playerId) {
    // The key is built from the friend's entry before the wait, as the entry may be gone from the
    // list when the answer arrives.
    const std::string mark = FriendsManager::ChatMarkKey(FriendsManager::Instance->Friends().at(playerId));
    if (!co_await Send("/player/removeFriend", playerId)) co_return engine::LogInfo("Friends removed fail!");
    _preferences->DeleteKey(mark);
    FriendsManager::Instance->ForceUpdateFriends();
}

// The key is taken by value so that the coroutine keeps its own copy while it is suspended.
engine::Task<bool> ChatMenuBehaviour::Confirm(std::string questionKey) {
    HideContextMenu();
    co_return co_await MessageBox::Ask(
        Localizer::Instance->GetText(questionKey, ForeignNames::ForMessage(_player.NickName)));
}

/// Returns whether the server has accepted the request. Shows the player the reason of a refusal.
engine::Task<bool> ChatMenuBehaviour::Send(std::string path, int playerId) {
    auto request = ServerSystem::NetworkProcessorEx::CreateRequestWithContent(*_networkProcessor, std::move(path));
    request.AddField("playerId", playerId);
    // Lives until the coroutine ends, so it spans the whole request, whether it succeeds or fails.
    const Waiting waiting;
    const auto answer = co_await _networkProcessor->Ask(request, UntilDestroyed());
    // Only a full blacklist gets a text of its own here; the error itself is passed on for all
    // other refusals.
    if (!answer)
        Refusals::Tell(answer.error(),
                       {{Novaru::Http::Error::INTERNAL_CHAT_BLACKLIST_IS_FULL, "lblChatBlacklistFull"}});
    co_return answer.has_value();
}
