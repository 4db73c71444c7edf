#include "game/common/prices/PriceMultiplier.h"

#include "game/common/data/CollectionExtensions.h"
#include "game/common/logging/Log.h"

using namespace Novaru::Core::Prices::Common;
using CollectionExtensions::Extract;
using Novaru::Core::Analysis::Log;

PriceMultiplier::PriceMultiplier(const engine::Json& dictionary) {
    bool isWhole = Extract(dictionary, "multiplier", multiplier);
    isWhole &= Extract(dictionary, "maxExperience", maxExperience);
    isWhole &= Extract(dictionary, "minExperience", minExperience);
    if (!isWhole) Log::Error("Hangar PriceMultiplier parsing errors!!!");
}
