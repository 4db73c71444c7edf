#include "game/features/social/avatars/RegistryRecord.h"

namespace SocialNetworks::Avatars {

AvatarRecord::AvatarRecord(std::shared_ptr<const SpriteCollection> collection, const RegistryRecord& slot)
    : _collection(std::move(collection)), _index(slot.index), _uid(slot.uid), _platform(slot.platform) {}

std::shared_ptr<const AvatarRecord> RegistryRecord::GetAvatarRecord(
    std::shared_ptr<const SpriteCollection> collection) {
    if (IsUsed()) return extRec.lock();
    auto record = std::make_shared<const AvatarRecord>(std::move(collection), *this);
    extRec = record;
    return record;
}

}  // namespace SocialNetworks::Avatars
