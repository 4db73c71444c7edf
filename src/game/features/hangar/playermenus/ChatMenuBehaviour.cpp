#include "game/features/hangar/playermenus/ChatMenuBehaviour.h"

#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/SettingsMessages.h"
#include "game/common/localization/Clock.h"
#include "game/common/localization/LabelLocalizationAgent.h"
#include "game/common/localization/Localizer.h"
#include "game/features/hangar/chat/ChatController.h"
#include "game/features/hangar/playermenus/PlayerContextMenu.h"
#include "game/features/hangar/playermenus/SquadInvites.h"
#include "game/features/social/Refusals.h"
#include "game/features/social/friends/FriendsManager.h"
#include "game/features/squads/SquadFacade.h"
#include "game/features/squads/model/SquadPlayerModel.h"
#include "game/state/config/GameData.h"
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

template <class... Args> void Tell(std::string_view key, const NV::Models::Player& player, const Args&... more) {
    Inform(key, ForeignNames::ForMessage(player.NickName), more...);
}
}  // namespace

void ChatMenuBehaviour::OnInjected() {
    Instance = this;
    IChatBlacklist::Current = this;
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
        if (top - height < list.min.y) top += height - row.Size().y;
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
    if (!canBlacklist) View().HideMenuItem("AddRemoveFriends");
}

void ChatMenuBehaviour::SetUpModeration() {
    using enum ProfileInfo::PlayerPrivileges;
    const auto privilege = _profileInfo->PlayerPrivilege();
    if (privilege == Administrator) return;

    const auto& rules = _gameData->chat;
    const bool mayComplain = rules.chatIsComplaintsEnabled && _profileInfo->Level() >= rules.chatMinComplainLevel;
    View().SetMenuItemShown("ChatBan", privilege == Moderator && !IsOwnPlayer());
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
    if (CanInviteToSquad(_player, *_gameData)) SquadFacade::SendInviteTo({_player.Id, _player.NickName});
    RefreshRequestInSquadButton();
}

void ChatMenuBehaviour::Ask(std::string_view questionKey, void (ChatMenuBehaviour::*onYes)(const Player&)) {
    HideContextMenu();
    const auto onAnswer = [this, onYes, player = _player](MessageBoxAnswer answer) {
        if (answer == MessageBoxAnswer::Yes) (this->*onYes)(player);
    };
    MessageBox::Show(MessageBoxType::Question,
                     Localizer::Instance->GetText(questionKey, ForeignNames::ForMessage(_player.NickName)),
                     On(this, onAnswer));
}

void ChatMenuBehaviour::Complain(const Player& player) {
    Send("/player/chatComplaint", player, On(this, [player](bool isSent) {
             if (isSent) Tell("lblChatComplaintSubmitted", player);
         }));
}

void ChatMenuBehaviour::Ban(const Player& player) {
    Send("/player/chatBan", player, On(this, [this, player](bool isBanned) {
             if (isBanned) Tell("lblChatBanned", player, BanDuration());
         }));
}

void ChatMenuBehaviour::Blacklist(const Player& player) {
    if (FriendsManager::Instance->CheckIfAlreadyFriends(player.Id)) {
        const std::string mark = FriendsManager::ChatMarkKey(FriendsManager::Instance->Friends().at(player.Id));
        Send("/player/removeFriend", player, On(this, [this, mark](bool isRemoved) {
                 if (!isRemoved) return engine::LogInfo("Friends removed fail!");
                 _preferences->DeleteKey(mark);
                 FriendsManager::Instance->ForceUpdateFriends();
             }));
    }
    Send("/chat/blacklist/add", player, On(this, [this, player](bool isAdded) {
             if (!isAdded) return;
             blacklistedPlayerIds.push_back(player.Id);
             Tell("lblChatBlacklisted", player);
             if (GUIPager::ActivePageName() == "Chat") GUIPager::ToMainMenu();  // a late answer closes no other page
         }));
}

void ChatMenuBehaviour::Send(std::string path, const Player& player, const engine::Callback<bool>& onResult) {
    auto request = ServerSystem::NetworkProcessorEx::CreateRequestWithContent(*_networkProcessor, std::move(path));
    request.AddField("playerId", player.Id);
    const auto failed = [onResult](const NetworkError& error) {
        Refusals::Tell(error, {{Novaru::Http::Error::INTERNAL_CHAT_BLACKLIST_IS_FULL, "lblChatBlacklistFull"}});
        onResult(false);
    };
    _networkProcessor->EnqueueRequest(request, On(this, [onResult] { onResult(true); }), On(this, failed),
                                      UntilDestroyed());
}
