#pragma once
#include "game/state/config/GameDataItem.h"

namespace Novaru::Core::Engine {

/// The game's account with the offer wall.
class TapjoySettingsGroup : public GameDataItemOf<TapjoySettingsGroup> {
public:
    TapjoySettingsGroup() : GameDataItemOf("TapjoySettings") {}
    bool TakePrefs(JsonPrefs& options) override;

    std::string TapJoyAndroidSdkKey;
    std::string TapJoyAndroidGcmSenderId;
    std::string TapjoyAndroidEngagementId;
    std::string TapJoyIosSdkKey;
    std::string TapjoyIosEngagementId;
    int TapjoyEngagementLevel = 0;
};

}  // namespace Novaru::Core::Engine
