#include "game/features/social/Avatar.h"

#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/ProfileMessages.h"
#include "game/features/social/avatars/Registry.h"
#include "game/state/profile/ProfileInfo.h"

using Novaru::Global::Messages::VipStatusUpdatedMessage;

COMPONENT(Avatar, _avatarTexture, _unknownAvatarSprite, _playerStateVisualizer);

void Avatar::Init(const NV::Models::Player& player) {
    _player = player;
    if (_avatarRec && !IsOwn(*_avatarRec)) _avatarRec = nullptr;
    Show();
    ShowState();
}

engine::Flow Avatar::DownloadAvatar(float delay, OnAvatarLoadedCallback onLoaded) {
    if (delay > 0) co_await engine::Seconds(delay);
    Download(onLoaded);
}

void Avatar::Download(const OnAvatarLoadedCallback& onLoaded) {
    if (!IsSocialUser()) return;
    const auto onDone = [this, onLoaded](bool isLoaded, const Record& record) {
        if (!isLoaded || !IsOwn(*record)) return;
        OnPicture(record);
        onLoaded(record->Sprite());
    };
    _registry->GetAvatar(_player->Social->Platform, _player->Social->Uid, engine::On(this, onDone));
}

bool Avatar::IsOwn(const SocialNetworks::Avatars::AvatarRecord& record) const {
    return IsSocialUser() && _player->Social->Platform == record.Platform() && _player->Social->Uid == record.Uid();
}

void Avatar::OnPicture(Record record) {
    _avatarRec = std::move(record);
    _avatarTexture->SetImage(_avatarRec->Sprite());
    Show();
}

void Avatar::Show() {
    _avatarTexture->Owner().SetActive(_avatarRec != nullptr);
    ShowPlaceholder(!_avatarRec);
}

void Avatar::Hide() {
    _avatarTexture->Owner().SetActive(false);
    ShowPlaceholder(false);
}

void Avatar::ShowPlaceholder(bool isShown) {
    if (_unknownAvatarSprite) _unknownAvatarSprite->SetActive(isShown);
}

void Avatar::ShowState() {
    if (_playerStateVisualizer) _playerStateVisualizer->SetState(GetPlayerState());
}

PlayerVisualState Avatar::GetPlayerState() {
    using enum PlayerVisualState;
    if (!_player) return None;
    if (_player->Id == _profileInfo->profileId) {
        if (_playerStateVisualizer && !std::exchange(_isSubscribed, true))
            _messageBrokerGlobal->Receive<VipStatusUpdatedMessage>().Subscribe(
                engine::On<&Avatar::VipStatusUpdatedMessageHandler>(this));
        return None | Online | (_profileInfo->IsPlayerVIP() ? Vip : None);
    }
    const PlayerVisualState state = _player->IsVip ? None | Vip : None;
    if (_player->LastActivityTimestamp() == 0) return state;
    return state | (_player->IsOnline() ? Online : Offline);
}
