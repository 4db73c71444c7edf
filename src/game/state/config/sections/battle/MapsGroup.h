#pragma once
#include "game/state/config/GameDataItem.h"

namespace Novaru::Core::Engine {

/// One map, and who may play on it.
struct MapsInfoCommon {
    explicit MapsInfoCommon(const JsonPrefs& map);

    bool IsEnabled;
    bool IsTutorialMap;
    int MapLevel;
    int MapId;
    int FuelRequired;
};

/// The maps on which battles are fought.
class MapsGroup : public GameDataItemOf<MapsGroup> {
public:
    MapsGroup() : GameDataItemOf("Maps") {}
    bool TakePrefs(JsonPrefs& options) override;

    std::vector<MapsInfoCommon> MapsList;
};

}  // namespace Novaru::Core::Engine
