#pragma once
#include "game/state/catalogue/consumables/ConsumableInfoCommon.h"
#include "game/state/config/GameDataItem.h"

namespace Novaru::Core::Engine {

/// The catalogue as it came, with only its consumables read; the container has UnitsDataGroup instead.
class TanksDataGroup : public GameDataItemOf<TanksDataGroup> {
public:
    TanksDataGroup() : GameDataItemOf("TanksData") {}
    bool TakePrefs(JsonPrefs& options) override;

    engine::Json vehiclesDataStorage = engine::Json::Object();
    engine::OrderedMap<int, Consumables::Common::ConsumableInfoCommon> consumableInfos;
};

}  // namespace Novaru::Core::Engine
