#pragma once
#include "game/state/config/GameDataItem.h"

namespace Novaru::Core::Engine {

/// By how much a VIP account multiplies what a battle earns.
class ProfileInfoSectionGroup : public GameDataItemOf<ProfileInfoSectionGroup> {
public:
    ProfileInfoSectionGroup() : GameDataItemOf("ProfileInfo") {}
    bool TakePrefs(JsonPrefs& options) override;

    float VipExpRate = 0;
    float VipSilverRate = 0;
};

}  // namespace Novaru::Core::Engine
