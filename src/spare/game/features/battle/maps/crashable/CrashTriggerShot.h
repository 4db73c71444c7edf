#pragma once
#include "game/features/battle/maps/crashable/CrashTriggers.h"

/// Breaks the listed objects when `ReceiveShot` is called, which no weapon does.
class CrashTriggerShot : public CrashTriggerBase {
public:
    void ReceiveShot() { CallCrash(); }
};
