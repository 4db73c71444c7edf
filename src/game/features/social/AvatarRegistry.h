#pragma once
#include "engine/Engine.h"
#include "engine/interface/look/Image.h"
#include "game/common/identity/SocialPlatform.h"

namespace SocialNetworks::Avatars {

/// A player's downloaded picture, as one sprite of a collection.
class IAvatarRecord {
public:
    virtual ~IAvatarRecord() = default;
    virtual const std::vector<ui::ImagePointer>& Collection() const = 0;
    virtual int Index() const = 0;
};

/// Downloads the players' pictures from their social networks, and keeps them.
class Registry : public engine::Service {
public:
    /// Receives whether the picture is there, and its record.
    using Completion = engine::Callback<bool, std::shared_ptr<const IAvatarRecord>>;

    virtual void GetAvatar(Novaru::Social::SocialPlatform platform, const std::string& uid, Completion onDone) = 0;
};

}  // namespace SocialNetworks::Avatars
