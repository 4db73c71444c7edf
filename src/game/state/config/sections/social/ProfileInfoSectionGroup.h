#pragma once
#include "game/state/config/TableSection.h"

namespace Novaru::Core::Engine {

/// By how much a VIP account multiplies what a battle earns.
class ProfileInfoSectionGroup : public TableSection<ProfileInfoSectionGroup> {
public:
    ProfileInfoSectionGroup() : TableSection("ProfileInfo") {}

    float VipExpRate = 0;
    float VipSilverRate = 0;

    static auto Table() {
        return std::tuple{Option{"vipExpRate", &ProfileInfoSectionGroup::VipExpRate},
                          Option{"vipSilverRate", &ProfileInfoSectionGroup::VipSilverRate}};
    }

private:
    bool OnMissing() override { return ReportMissing(); }
};

}  // namespace Novaru::Core::Engine
