#pragma once
#include "realtime/types/ByteWriter.h"

/// What every client learns about a pick-up when the master creates it.
struct BonusInfo {
    static realtime::Bytes Serialize(const BonusInfo& info);
    static BonusInfo Deserialize(realtime::ByteView bytes);
    bool operator==(const BonusInfo&) const = default;

    int amount = 0;
    double appearanceTime = 0;  // in the realtime service's time
    int pointIndex = 0;         // its bonus point, or 0 for none
    int ownerId = 0;            // the player who dropped it, or 0 for the map
};
