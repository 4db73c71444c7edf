#pragma once
#include "realtime/types/ByteWriter.h"

/// What every client learns about a pick-up when the master creates it.
struct BonusInfo {
    static realtime::Bytes Serialize(const BonusInfo& info);
    static BonusInfo Deserialize(realtime::ByteView bytes);
    bool operator==(const BonusInfo&) const = default;

    int amount = 0;
    double appearanceTime = 0;  // by the realtime service's clock
    int pointIndex = 0;         // the bonus point that it stands on; 0: none
    int ownerId = 0;            // whose unit dropped it; 0: it belongs to the map
};
