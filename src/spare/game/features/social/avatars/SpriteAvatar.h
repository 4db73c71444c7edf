#pragma once
#include "game/features/social/avatars/RegistryRecord.h"

namespace SocialNetworks::Avatars {

/// Shows the picture of one social identity in the sprite of its own object.
class SpriteAvatar : public engine::Component {
public:
    void LoadAvatar();
    void LoadAvatar(Novaru::Social::SocialPlatform platform, std::string uid);

protected:
    void OnStart() override { LoadAvatar(); }

private:
    void OnAvatarLoaded(bool isLoaded, std::shared_ptr<const AvatarRecord> record);

    Novaru::Social::SocialPlatform _platform{};
    std::string _uid;
    std::shared_ptr<const AvatarRecord> _avatarRec;
};

}  // namespace SocialNetworks::Avatars
