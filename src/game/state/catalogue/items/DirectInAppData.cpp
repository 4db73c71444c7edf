/*
 * Creates an item's store product, or none if its product id is empty, and reports it as available
 * only while a current store exists and has it on sale.
 */
#include "game/state/catalogue/items/DirectInAppData.h"

#include "game/state/catalogue/products/IProductStore.h"

namespace Novaru::Core::Shops {

std::optional<DirectInAppData> DirectInAppData::CreateOrNull(const JsonPrefs& item) {
    DirectInAppData product(item);
    if (product.InAppId.empty()) return {};
    return product;
}

bool DirectInAppData::IsAvailableFromStore() const {
    return IProductStore::Current && IProductStore::Current->IsOnSale(InAppId);
}

}  // namespace Novaru::Core::Shops
