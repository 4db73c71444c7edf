/*
 * Holds the offer wall's account values for both mobile platforms side by side, and pairs each
 * with its key in the "TapjoySettings" section.
 */
#pragma once
#include "game/state/config/TableSection.h"

namespace Novaru::Core::Engine {

/// The game's account with the offer wall.
class TapjoySettingsGroup : public TableSection<TapjoySettingsGroup> {
public:
    TapjoySettingsGroup() : TableSection("TapjoySettings") {}

    // Android and iOS have separate members, so the code that uses them must choose by platform.
    std::string TapJoyAndroidSdkKey;
    std::string TapJoyAndroidGcmSenderId;
    std::string TapjoyAndroidEngagementId;
    std::string TapJoyIosSdkKey;
    std::string TapjoyIosEngagementId;
    // Shared by both platforms, unlike the keys and ids above.
    int TapjoyEngagementLevel = 0;

    // The keys name only the platform and the value; the prefix belongs to the members alone.
    static auto Table() {
        return std::tuple{Option{"androidSdkKey", &TapjoySettingsGroup::TapJoyAndroidSdkKey},
                          Option{"androidGcmSenderId", &TapjoySettingsGroup::TapJoyAndroidGcmSenderId},
                          Option{"androidEngagementId", &TapjoySettingsGroup::TapjoyAndroidEngagementId},
                          Option{"iosSdkKey", &TapjoySettingsGroup::TapJoyIosSdkKey},
                          Option{"iosEngagementId", &TapjoySettingsGroup::TapjoyIosEngagementId},
                          Option{"engagementLevel", &TapjoySettingsGroup::TapjoyEngagementLevel}};
    }
};

}  // namespace Novaru::Core::Engine
