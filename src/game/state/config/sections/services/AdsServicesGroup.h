#pragma once
#include "game/state/config/GameDataItem.h"
#include "game/state/config/sections/services/AdsServiceSettingsCommon.h"

namespace Novaru::Core::Engine {

/// When each ad network shows its interstitial advertisements.
class AdsServicesGroup : public GameDataItemOf<AdsServicesGroup> {
public:
    AdsServicesGroup() : GameDataItemOf("AdsServices") {}
    bool TakePrefs(JsonPrefs& options) override;

    std::map<std::string, AdsService::Common::AdsServiceSettingsCommon> AdsServicesCommon;  // by network
    std::optional<JsonPrefs> TapJoyPrefs;
};

}  // namespace Novaru::Core::Engine
