#pragma once
#include "game/ads/AdsVideoSetting.h"
#include "game/config/GameDataItem.h"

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
