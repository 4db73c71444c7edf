#include "game/features/hangar/leaderboards/pages/ScoresItemPlayer.h"

#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/ProfileMessages.h"
#include "game/common/identity/SocialSettings.h"
#include "game/features/hangar/leaderboards/ScoresMenuBehaviourPlayer.h"
#include "game/features/social/Avatar.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/ui/pictures/CountryFlags.h"

using NV::Models::Player;

COMPONENT(ScoresItemPlayer, _sprFlag, _avatar, _playerStateVisualizer, OnClick);

namespace {
bool IsLoggedIn() { return SocialSettings::GetSocialService().Player().has_value(); }
}  // namespace

ScoresItemPlayer& ScoresItemPlayer::Init(const Player& player, int place, std::string countryCode,
                                         ScoresMenuBehaviourPlayer* menu) {
    _player = player;
    _scoresMenuBehaviourPlayer = menu;
    Owner().SetName(fmt::format("Player_{}", player.Id));
    if (DeltaParent()) DeltaParent()->SetActive(false);
    if (IsHighlightedItem()) {
        _nameLabel->SetColor({});
        _scoreLabel->SetColor({});
        if (!std::exchange(_isSubscribed, true))
            _messageBrokerGlobal->Receive<Novaru::Global::Messages::VipStatusUpdatedMessage>().Subscribe(
                engine::On<&ScoresItemPlayer::ShowState>(this));
    }
    ShowState();
    SetPlace(place);
    SetScore(player.Score);
    SetCountryCode(std::move(countryCode));
    ShowAvatar(player);
    return *this;
}

void ScoresItemPlayer::UpdateData(const Player& player) {
    _player.SetLastActivityTimestamp(player.LastActivityTimestamp());
    ShowState();
    ShowAvatar(player);
}

void ScoresItemPlayer::ShowAvatar(const Player& player) {
    _avatar->Init(player);
    if (!IsHighlightedItem() || IsLoggedIn()) _avatar->DownloadAvatar();
}

bool ScoresItemPlayer::IsHighlightedItem() const { return _player.Id == _profileInfo->profileId; }

PlayerVisualState ScoresItemPlayer::GetPlayerState() const {
    using enum PlayerVisualState;
    if (!IsHighlightedItem()) return _player.IsVip ? Vip : None;
    return _profileInfo->IsPlayerVIP() ? Self | Vip : Self;
}

void ScoresItemPlayer::SetPlace(int place) {
    ScoresItem::SetPlace(place);
    UpdateNameLabel(_player.NickName);
}

void ScoresItemPlayer::UpdateNameLabel(std::string nickName) {
    _player.NickName = std::move(nickName);
    ShowName("", ". ", _player.NickName);
}

void ScoresItemPlayer::SetCountryCode(std::string code) {
    _countryCode = std::move(code);
    _sprFlag->Owner().SetActive(!_countryCode.empty());
    if (!_countryCode.empty()) _sprFlag->SetImage(CountryFlags::Of(_countryCode));
}

void ScoresItemPlayer::OnClick() {
    if (_scoresMenuBehaviourPlayer) _scoresMenuBehaviourPlayer->ShowContextMenu(UiItem(), _player);
}
