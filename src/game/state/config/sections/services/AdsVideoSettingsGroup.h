#pragma once
#include "game/state/catalogue/ads/AdsVideoSetting.h"
#include "game/state/config/GameDataItem.h"

namespace Novaru::Core::Engine {

/// The networks that show video advertisements.
class AdsVideoSettingsGroup : public GameDataItemOf<AdsVideoSettingsGroup> {
public:
    AdsVideoSettingsGroup() : GameDataItemOf("AdsVideoSettings") {}
    bool TakePrefs(JsonPrefs& options) override;

    /// By priority, the lowest number first. A further load adds its networks to these.
    std::vector<AdsVideoSetting> AdsVideoSettingInfos;
};

}  // namespace Novaru::Core::Engine
