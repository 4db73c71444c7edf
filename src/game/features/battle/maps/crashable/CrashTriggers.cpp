#include "game/features/battle/maps/crashable/CrashTriggers.h"

#include "game/features/battle/maps/crashable/CrashableObjectBase.h"

COMPONENT(CrashTriggerBase, _crashableObjects);
COMPONENT(CrashTriggerCollision);

void CrashTriggerBase::CallCrash(const engine::Collider* collider) {
    // A broken object leaves the list, because some kinds destroy themselves and would then count as missing.
    for (const auto& object : std::exchange(_crashableObjects, {})) {
        if (object) object->Crash(collider);
        else engine::LogWarning("Missed reference! CrashableObjectBase not found. ({})", Owner().FullPath());
    }
}
