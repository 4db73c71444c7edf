/*
 * Loads the offer wall's keys and ids for Android and iOS, whichever platform the game runs on. A
 * missing section succeeds and changes nothing.
 */
#include "game/state/config/sections/services/TapjoySettingsGroup.h"

#include "game/state/config/OptionRecords.h"

namespace Novaru::Core::Engine {

bool TapjoySettingsGroup::TakePrefs(JsonPrefs& options) {
    const auto section = FindSection(options, ParsingKey());
    if (!section) return true;
    // No current value is passed as fallback here, unlike the retry numbers in MailruGCGroup.
    TapJoyAndroidSdkKey = section->ValueString("androidSdkKey");
    TapJoyAndroidGcmSenderId = section->ValueString("androidGcmSenderId");
    TapjoyAndroidEngagementId = section->ValueString("androidEngagementId");
    TapJoyIosSdkKey = section->ValueString("iosSdkKey");
    TapjoyIosEngagementId = section->ValueString("iosEngagementId");
    TapjoyEngagementLevel = section->ValueInt("engagementLevel");
    SetIsSet(true);
    return true;
}

}  // namespace Novaru::Core::Engine
