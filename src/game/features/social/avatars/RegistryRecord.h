#pragma once
#include "engine/Engine.h"
#include "engine/interface/look/Image.h"
#include "game/common/identity/SocialPlatform.h"

namespace SocialNetworks::Avatars {

/// One sprite for each slot of the registry; none where no picture has arrived.
using SpriteCollection = std::vector<ui::ImagePointer>;

/// A player's downloaded picture, as one sprite of a collection.
class IAvatarRecord {
public:
    virtual ~IAvatarRecord() = default;
    virtual const SpriteCollection& Collection() const = 0;
    virtual int Index() const = 0;
    virtual const std::string& Uid() const = 0;
    virtual Novaru::Social::SocialPlatform Platform() const = 0;

    const ui::ImagePointer& Sprite() const { return Collection().at(std::size_t(Index())); }
};

/// Receives whether the picture is there, and its record.
using AvatarCallback = engine::Callback<bool, std::shared_ptr<const IAvatarRecord>>;

/// One slot of the registry: free, downloading, loaded or failed.
struct RegistryRecord {
    /// Whether the slot's record is in use.
    bool IsUsed() const { return !extRec.expired(); }
    /// The record that is in use, or a new one.
    std::shared_ptr<const IAvatarRecord> GetAvatarRecord(std::shared_ptr<const SpriteCollection> collection);

    int index = 0;
    std::string name;
    int x = 0, y = 0;
    bool loaded = false;
    std::string uid = {};
    Novaru::Social::SocialPlatform platform{};
    std::weak_ptr<const IAvatarRecord> extRec = {};
    std::vector<AvatarCallback> subscribers = {};
};

}  // namespace SocialNetworks::Avatars
