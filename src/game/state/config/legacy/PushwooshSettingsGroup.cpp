#include "game/state/config/legacy/PushwooshSettingsGroup.h"

#include "game/state/config/rules/ServiceOptions.h"

namespace Novaru::Core::Engine {

bool PushwooshSettingsGroup::TakePrefs(JsonPrefs& options) {
    PushOptions push{PushwooshAppCode, PushwooshFCMSenderId, PushwooshApiToken};
    push.Read(JsonPrefs(options.Value(ParsingKey())));
    PushwooshAppCode = push.pushwooshAppCode;
    PushwooshFCMSenderId = push.pushwooshFCMSenderId;
    PushwooshApiToken = push.pushwooshApiToken;
    SetIsSet(true);
    return true;
}

}  // namespace Novaru::Core::Engine
