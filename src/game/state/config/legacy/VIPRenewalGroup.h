#pragma once
#include "game/state/config/TableSection.h"

namespace Novaru::Core::Engine {

/// The seconds of VIP time that each pack gives to a player who renews VIP.
class VIPRenewalGroup : public TableSection<VIPRenewalGroup> {
public:
    VIPRenewalGroup() : TableSection("VIPRenewal") {}

    int Novaru1_vip = 0;
    int Novaru3_vip = 0;
    int Novaru7_vip = 0;
    int Novaru30_vip = 0;

    static auto Table() {
        return std::tuple{Option{"items/novaru.1_vip", &VIPRenewalGroup::Novaru1_vip},
                          Option{"items/novaru.3_vip", &VIPRenewalGroup::Novaru3_vip},
                          Option{"items/novaru.7_vip", &VIPRenewalGroup::Novaru7_vip},
                          Option{"items/novaru.30_vip", &VIPRenewalGroup::Novaru30_vip}};
    }

private:
    bool OnMissing() override { return ReadTable({}); }
};

}  // namespace Novaru::Core::Engine
