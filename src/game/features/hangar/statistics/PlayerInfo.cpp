#include "game/features/hangar/statistics/PlayerInfo.h"

#include "game/common/data/JsonPrefs.h"
#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/SoundMessages.h"
#include "game/common/identity/ClanEmblem.h"
#include "game/common/identity/CutName.h"
#include "game/common/localization/Localizer.h"
#include "game/features/hangar/leaderboards/ScoresController.h"
#include "game/features/hangar/shops/pools/VehiclePool.h"
#include "game/features/loading/Waiting.h"
#include "game/features/social/Avatar.h"
#include "game/features/social/friends/FriendsManager.h"
#include "game/state/network/requests/NetworkProcessorEx.h"
#include "game/state/profile/LevelCurve.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/state/project/web/IWebPageManager.h"
#include "game/ui/buttons/ActivatedUpDownButton.h"
#include "game/ui/messagebox/Inform.h"
#include "game/ui/pages/GUIPager.h"
#include "game/ui/sizing/ForeignNames.h"

using namespace Novaru::Core::Network;
using namespace Novaru::Core::Network::ServerSystem;
using namespace Novaru::MessageBox;
using Novaru::Global::Messages::PlaySoundMessage;

COMPONENT(PlayerInfo, _nicknameValueLabel, _levelValueLabel, _statusValueLabel, _countryValueLabel, _regionValueLabel,
          _tanksValueLabel, _clanName, _battlesCountValueLabel, _maxKillsInARowValueLabel, _shootsValueLabel,
          _hitsValueLabel, _accuracyValueLabel, _fragsValueLabel, _mileageValueLabel, _deathsValueLabel, _clanIco,
          _avatar, _btnFriend, _btnUnfriend, _clanInfoBtn, _nameWidth, _valueWidth, Friend, Unfriend, Close,
          ShowClanInfo);

namespace {
constexpr std::string_view PAGE = "PlayerInfo";
constexpr std::string_view PLAYER_KEY = "player", EXPERIENCE_KEY = "experience", VEHICLES_KEY = "tanks",
                           FRIENDSHIP_STATUS_KEY = "isFriend", BATTLE_STATS_KEY = "battleStats",
                           COUNTRY_KEY = "country", REGION_KEY = "region";
constexpr int NO_EXPERIENCE = -1, HIGHEST_LEVEL = 50;
constexpr std::size_t CLAN_NAME_LETTERS = 16, LETTERS_IN_A_LINE = 70;

std::string NoData() { return Localizer::Instance->GetText("NoData"); }

/// A text or a number as it is; empty for anything else.
std::string PlainText(const engine::Json& value) {
    if (value.IsInteger()) return engine::ToText(value.AsInteger());
    return value.IsDouble() ? engine::ToText(value.AsDouble()) : value.StringOr("");
}

std::string TextOrNoData(const engine::Json& value) {
    std::string text = PlainText(value);
    return text.empty() ? NoData() : text;
}

std::string LevelText(int experience) {
    if (experience == NO_EXPERIENCE) return "";
    const int level = std::clamp(LevelCurve::LevelForExperience(std::max(experience, 1)), 1, HIGHEST_LEVEL);
    return Localizer::Instance->GetText("lblShopLevel", level);
}

void ShowLoadingError() { Inform("PlayerInfoLoadingError"); }
}  // namespace

engine::Flow PlayerInfo::Show(int playerId, std::string playerName) {
    const std::string page = GUIPager::ActivePageName();
    auto request = NetworkProcessorEx::CreateRequestWithContent(*_networkProcessor, "/player/info");
    request.AddField("playerId", playerId);
    const Waiting waiting;
    const auto answer = co_await _networkProcessor->Ask(request, UntilDestroyed());
    if (!answer) co_return ShowLoadingError();
    if (GUIPager::ActivePageName() != page && GUIPager::ActivePageName() != PAGE) co_return;  // the player has gone on
    if (!answer->Data()[PLAYER_KEY].IsObject()) co_return ShowLoadingError();
    FillData(answer->Data(), playerName, playerId);
    if (ScoresController::Instance) ScoresController::Instance->UpdatePlayer(_player);
}

// ---- filling

void PlayerInfo::FillData(const engine::Json& data, std::string playerName, int playerId) {
    GUIPager::SetActivePage(PAGE, {.ShowBlackAlphaLayer = true});
    engine::Json record = data[PLAYER_KEY];
    record.Set(std::string(NV::Models::Player::PLAYERID_KEY), playerId);
    record.Set(std::string(NV::Models::Player::NICKNAME_KEY), std::move(playerName));
    const JsonPrefs prefs(record);
    _player = NV::Models::Player::Create(prefs);

    ForeignNames::Show(*_nicknameValueLabel, _player.NickName, _nameWidth);
    _levelValueLabel->SetText(LevelText(prefs.ValueInt(EXPERIENCE_KEY, NO_EXPERIENCE)));
    _statusValueLabel->SetText(Localizer::Instance->GetText(_player.IsOnline() ? "OnlineStatus" : "OfflineStatus"));
    ForeignNames::Show(*_countryValueLabel, TextOrNoData(record[COUNTRY_KEY]), _valueWidth);
    ForeignNames::Show(*_regionValueLabel, TextOrNoData(record[REGION_KEY]), _valueWidth);
    ShowVehicles(BuildVehiclesList(record));
    ShowClan();
    ShowFriendButtons(prefs.ValueBool(FRIENDSHIP_STATUS_KEY));
    _avatar->Init(_player);
    _avatar->DownloadAvatar();
    ShowBattleStats(record[BATTLE_STATS_KEY]);
}

std::string PlayerInfo::BuildVehiclesList(const engine::Json& player) {
    const engine::Json::List& ids = player[VEHICLES_KEY].Items();
    if (ids.empty()) return NoData();
    std::string names;
    for (const engine::Json& id : ids) {
        for (const auto& unit : VehiclePool::Known()) {
            if (std::to_string(unit->Id()) != PlainText(id)) continue;
            names += (names.empty() ? "" : ",") + Localizer::Instance->GetText(unit->vehicleName);
        }
    }
    return names;
}

/// The list has no blanks at which its label could break it, so a long one is broken here.
void PlayerInfo::ShowVehicles(std::string_view list) {
    std::string text = CutName(list, 2 * LETTERS_IN_A_LINE);
    const std::size_t middle = text.find(',', text.size() / 2);
    if (CutName(list, LETTERS_IN_A_LINE) != list && middle != std::string::npos) text.insert(middle + 1, "\n");
    _tanksValueLabel->SetText(std::move(text));
}

void PlayerInfo::ShowClan() {
    _clanInfoBtn->SetActive(_player.Clan.has_value());
    if (!_player.Clan) return;
    _clanName->SetText(fmt::format("[{0}]", CutName(_player.Clan->Name, CLAN_NAME_LETTERS)));
    _clanIco->SetImage(ClanEmblem(_player.Clan->Image));
}

/// A friend from the social network is neither added nor removed by hand.
void PlayerInfo::ShowFriendButtons(bool isFriend) {
    const bool isSocialFriend = FriendsManager::Instance->IsSocialFriend(_player);
    _btnFriend->SetActivated(!isFriend && !isSocialFriend && _player.Id != _profileInfo->profileId);
    _btnUnfriend->SetActivated(isFriend && !isSocialFriend);
}

void PlayerInfo::ShowBattleStats(const engine::Json& stats) {
    const auto show = [&](ui::TextMesh& label, std::string_view key) {
        ForeignNames::Show(label, TextOrNoData(stats[key]), _valueWidth);
    };
    show(*_battlesCountValueLabel, "battlesCount");
    show(*_maxKillsInARowValueLabel, "maxKillsInARow");
    show(*_shootsValueLabel, "totalShoots");
    show(*_hitsValueLabel, "totalHits");
    show(*_accuracyValueLabel, "overralAccuracy");
    show(*_fragsValueLabel, "totalFrags");
    show(*_mileageValueLabel, "totalMileage");
    show(*_deathsValueLabel, "totalDeaths");
}

// ---- buttons

/// The page may show another player by the time that the server answers.
void PlayerInfo::OnFriendship(int playerId, bool isFriend) {
    if (_player.Id == playerId) ShowFriendButtons(isFriend);
}

engine::Flow PlayerInfo::Friend() {
    _messageBrokerGlobal->Publish(PlaySoundMessage{PlaySoundMessage::ButtonSounds::Common});
    const int id = _player.Id;
    if (co_await FriendsManager::Instance->AddToFriends(_player)) OnFriendship(id, true);
}

engine::Flow PlayerInfo::Unfriend() {
    _messageBrokerGlobal->Publish(PlaySoundMessage{PlaySoundMessage::ButtonSounds::Common});
    const int id = _player.Id;
    if (co_await FriendsManager::Instance->RemoveFromFriends(id)) OnFriendship(id, false);
}

void PlayerInfo::Close() {
    _messageBrokerGlobal->Publish(PlaySoundMessage{PlaySoundMessage::ButtonSounds::Back});
    GUIPager::Back();
}

void PlayerInfo::ShowClanInfo() {
    if (_player.Clan) _webPageManager->OpenParticularClanWebPage(*_player.Clan);
}
