#pragma once
#include "engine/Engine.h"
#include "engine/interface/look/Image.h"
#include "game/common/identity/SocialPlatform.h"

namespace SocialNetworks::Avatars {

/// One sprite for each slot of the registry; none where no picture has arrived.
using SpriteCollection = std::vector<ui::ImagePointer>;

struct RegistryRecord;

/// A player's downloaded picture, as one sprite of a collection.
class AvatarRecord {
public:
    AvatarRecord(std::shared_ptr<const SpriteCollection> collection, const RegistryRecord& slot);

    const SpriteCollection& Collection() const { return *_collection; }
    int Index() const { return _index; }
    const std::string& Uid() const { return _uid; }
    Novaru::Social::SocialPlatform Platform() const { return _platform; }
    const ui::ImagePointer& Sprite() const { return Collection().at(std::size_t(Index())); }

private:
    std::shared_ptr<const SpriteCollection> _collection;
    int _index;
    std::string _uid;
    Novaru::Social::SocialPlatform _platform;
};
using IAvatarRecord = AvatarRecord;

/// Receives whether the picture is there, and its record.
using AvatarCallback = engine::Callback<bool, std::shared_ptr<const AvatarRecord>>;

/// One slot of the registry: free, downloading, loaded or failed.
struct RegistryRecord {
    /// Whether the slot's record is in use.
    bool IsUsed() const { return !extRec.expired(); }
    /// The record that is in use, or a new one.
    std::shared_ptr<const AvatarRecord> GetAvatarRecord(std::shared_ptr<const SpriteCollection> collection);

    int index = 0;
    std::string name;
    int x = 0, y = 0;
    bool loaded = false;
    std::string uid = {};
    Novaru::Social::SocialPlatform platform{};
    std::weak_ptr<const AvatarRecord> extRec = {};
    std::vector<AvatarCallback> subscribers = {};
};

}  // namespace SocialNetworks::Avatars
