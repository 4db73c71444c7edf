/*
 * Requests an avatar by platform and uid from the shared registry and puts the picture into this
 * object's sprite. Loading may start on its own or with a new identity, and both ways end in
 * OnAvatarLoaded.
 */
#include "game/features/social/avatars/SpriteAvatar.h"

#include "engine/interface/Sprite.h"
#include "game/features/social/avatars/Registry.h"

COMPONENT(SocialNetworks::Avatars::SpriteAvatar, _platform, _uid);

namespace SocialNetworks::Avatars {

void SpriteAvatar::LoadAvatar() {
    Registry::Instance->GetAvatar(_platform, _uid, engine::On<&SpriteAvatar::OnAvatarLoaded>(this));
}

void SpriteAvatar::LoadAvatar(Novaru::Social::SocialPlatform platform, std::string uid) {
    _platform = platform;
    _uid = std::move(uid);
    LoadAvatar();
}

void SpriteAvatar::OnAvatarLoaded(bool isLoaded, std::shared_ptr<const AvatarRecord> record) {
    // The identity may have changed since the request, so a record for another one is dropped.
    if (!isLoaded || record->Platform() != _platform || record->Uid() != _uid) return;
    _avatarRec = std::move(record);
    if (!Owner().Get<ui::Sprite>()) {
        engine::LogInfo("SpriteAvatar - Missing sprite object. Creating.");
        Owner().Add<ui::Sprite>();
    }
    Owner().Get<ui::Sprite>()->SetImage(_avatarRec->Sprite());
}

}  // namespace SocialNetworks::Avatars
