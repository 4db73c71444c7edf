#include "game/common/prices/SimplePrice.h"

#include "game/common/data/CollectionExtensions.h"

using namespace Novaru::Core::Prices::Common;
using CollectionExtensions::ExtractOrDefault;

SimplePrice SimplePrice::FromDictionary(const engine::Json& dictionary) {
    if (!dictionary.IsObject()) return {};
    const bool isGold = ExtractOrDefault<PriceCurrency>(dictionary, "currency") == PriceCurrency::Gold;
    return {ExtractOrDefault<int>(dictionary, "value"), isGold ? PriceCurrency::Gold : PriceCurrency::Silver};
}
