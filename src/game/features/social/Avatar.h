#pragma once
#include "engine/Engine.h"
#include "engine/interface/Ui.h"
#include "game/common/exchange/Services.h"
#include "game/common/identity/Player.h"
#include "game/features/social/PlayerStateVisualizer.h"

class ProfileInfo;
namespace SocialNetworks::Avatars {
class AvatarRecord;
class Registry;
}  // namespace SocialNetworks::Avatars

/// Shows a player's picture or a placeholder, with the marks for online and VIP. Its template is Common/Avatar.
class Avatar : public engine::Component {
public:
    using OnAvatarLoadedCallback = engine::Callback<ui::ImagePointer>;

    /// Shows the placeholder and this player's marks; a picture that is already his stays. May be called again with
    /// another player at any time.
    void Init(const NV::Models::Player& player);
    /// Asks the registry for the picture of the player's social identity, and shows it when it arrives.
    void Download(const OnAvatarLoadedCallback& onLoaded = {});
    /// Like `Download`, after `delay` seconds. Without a picture, the placeholder stays and `onLoaded` is not called.
    engine::Flow DownloadAvatar(float delay = 0, OnAvatarLoadedCallback onLoaded = {});
    void Show();
    void Hide();

    const std::optional<NV::Models::Player>& Player() const { return _player; }
    PlayerVisualState GetPlayerState();
    bool IsSocialUser() const { return _player && _player->Social; }

protected:
    void OnWake() override { Show(); }
    void OnEnabled() override { ShowState(); }

private:
    using Record = std::shared_ptr<const SocialNetworks::Avatars::AvatarRecord>;

    /// Whether the picture is that of the player who is shown now: rows are reused.
    bool IsOwn(const SocialNetworks::Avatars::AvatarRecord& record) const;
    void OnPicture(Record record);
    void ShowPlaceholder(bool isShown);
    void ShowState();
    void VipStatusUpdatedMessageHandler() { ShowState(); }

    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Inject<ProfileInfo> _profileInfo;
    engine::Inject<SocialNetworks::Avatars::Registry> _registry;
    engine::Ref<ui::Sprite> _avatarTexture;
    engine::OptionalRef<engine::SceneObject> _unknownAvatarSprite;
    engine::OptionalRef<PlayerStateVisualizer> _playerStateVisualizer;

    std::optional<NV::Models::Player> _player;
    Record _avatarRec;
    bool _isSubscribed = false;
};
