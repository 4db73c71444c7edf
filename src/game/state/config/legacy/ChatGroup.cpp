#include "game/state/config/legacy/ChatGroup.h"

#include "game/state/config/OptionRecords.h"

namespace Novaru::Core::Engine {

bool ChatGroup::TakePrefs(JsonPrefs& options) {
    const auto section = FindSection(options, ParsingKey());
    if (!section) return ReportMissing(false);
    ChatMinAccessLevel = section->ValueInt("minAccessLevel", ChatMinAccessLevel);
    ChatMinComplainLevel = section->ValueInt("minComplainLevel", ChatMinComplainLevel);
    ChatIsComplaintsEnabled = section->ValueBool("isComplaintsEnabled", ChatIsComplaintsEnabled);
    ChatModeratorAvailableBanTime = section->ValueInt("moderatorAvailableBanTime", ChatModeratorAvailableBanTime);
    SetIsSet(true);
    return true;
}

}  // namespace Novaru::Core::Engine
