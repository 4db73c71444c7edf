/*
 * Loads the account's texts and the numbers that govern the retries; a missing section succeeds
 * and changes nothing.
 */
#include "game/state/config/sections/services/MailruGCGroup.h"

#include "game/state/config/OptionRecords.h"

namespace Novaru::Core::Engine {

bool MailruGCGroup::TakePrefs(JsonPrefs& options) {
    const auto section = FindSection(options, ParsingKey());
    if (!section) return true;
    AppId = section->ValueString("appId");
    Server = section->ValueString("server");
    LinkToInstaller = section->ValueString("linkToInstaller");
    // These four fall back on their current values, so a section may give only some of them.
    CountOfCycles = section->ValueInt("countOfCycles", CountOfCycles);
    CountOfTryInCycle = section->ValueInt("countOfTryInCycle", CountOfTryInCycle);
    WaitingTimeInCycle = section->ValueFloat("waitingTimeInCycle", WaitingTimeInCycle);
    // With the starting values 6 and 1.5, the waits per try are 6, 9 and 13.5 seconds over three
    // cycles.
    MultipleRatio = section->ValueFloat("multipleRatio", MultipleRatio);
    SetIsSet(true);
    return true;
}

}  // namespace Novaru::Core::Engine
