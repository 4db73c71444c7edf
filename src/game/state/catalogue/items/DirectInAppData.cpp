#include "game/state/catalogue/items/DirectInAppData.h"

#include "game/features/hangar/bank/IapManager.h"

namespace Novaru::Core::Shops {

std::optional<DirectInAppData> DirectInAppData::CreateOrNull(const JsonPrefs& item) {
    DirectInAppData product(item);
    if (product.InAppId.empty()) return {};
    return product;
}

bool DirectInAppData::IsAvailableFromStore() const {
    return IapManager::IsInitialized() && IapManager::Instance->IsAvailableToPurchase(InAppId);
}

}  // namespace Novaru::Core::Shops
