#pragma once
#include "game/state/config/GameDataItem.h"

namespace Novaru::Core::Engine {

/// The seconds of VIP time that each pack gives to a player who renews VIP.
class VIPRenewalGroup : public GameDataItemOf<VIPRenewalGroup> {
public:
    VIPRenewalGroup() : GameDataItemOf("VIPRenewal") {}
    bool TakePrefs(JsonPrefs& options) override;

    int Novaru1_vip = 0;
    int Novaru3_vip = 0;
    int Novaru7_vip = 0;
    int Novaru30_vip = 0;
};

}  // namespace Novaru::Core::Engine
