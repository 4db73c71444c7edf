/*
 * Builds one wheel sector from its JSON record. The entity is read first because bgType copies its
 * colour, and a failed sector read is logged without stopping construction.
 */
#include "game/features/hangar/wheel/disc/RoulettItemInfo.h"

#include "game/common/data/CollectionExtensions.h"
#include "game/common/logging/Log.h"

RoulettItemInfo::RoulettItemInfo(const engine::Json& record) : entity(record), bgType(entity.bgType) {
    if (!CollectionExtensions::Extract(record, "sector", sector))
        Novaru::Core::Analysis::Log::Error(fmt::format("Hangar Roulett parsing errors!!! Sector  = {0}", sector));
}
