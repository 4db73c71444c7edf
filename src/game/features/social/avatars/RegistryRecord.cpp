#include "game/features/social/avatars/RegistryRecord.h"

namespace SocialNetworks::Avatars {

namespace {

class AvatarRecord : public IAvatarRecord {
public:
    AvatarRecord(std::shared_ptr<const SpriteCollection> collection, const RegistryRecord& slot)
        : _collection(std::move(collection)), _index(slot.index), _uid(slot.uid), _platform(slot.platform) {}

    const SpriteCollection& Collection() const override { return *_collection; }
    int Index() const override { return _index; }
    const std::string& Uid() const override { return _uid; }
    Novaru::Social::SocialPlatform Platform() const override { return _platform; }

private:
    std::shared_ptr<const SpriteCollection> _collection;
    int _index;
    std::string _uid;
    Novaru::Social::SocialPlatform _platform;
};

}  // namespace

std::shared_ptr<const IAvatarRecord> RegistryRecord::GetAvatarRecord(
    std::shared_ptr<const SpriteCollection> collection) {
    if (IsUsed()) return extRec.lock();
    auto record = std::make_shared<const AvatarRecord>(std::move(collection), *this);
    extRec = record;
    return record;
}

}  // namespace SocialNetworks::Avatars
