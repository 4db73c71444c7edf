#include "game/features/hangar/bank/purchases/StandInAccount.h"

#include "game/common/localization/DecimalExtensions.h"
#include "game/common/localization/Localizer.h"
#include "game/features/hangar/bank/vip/VipManager.h"
#include "game/features/hangar/bank/vip/VipOfferPrefab.h"
#include "game/state/catalogue/products/NovaruProduct.h"
#include "game/state/catalogue/products/Store.h"
#include "game/state/config/GameData.h"
#include "game/state/profile/AccountKey.h"
#include "game/state/profile/ProfileInfo.h"

using Novaru::Core::Enums::Store;

/// The product's lot in the VIP shop; none unless it is VIP time and the hangar is there.
static engine::Ref<VipOfferPrefab> VipLotOf(const std::string& productId) {
    if (!VipManager::Instance) return {};
    const auto& lots = VipManager::Instance->vipOffers;
    const auto lot = lots.find(productId);
    return lot == lots.end() ? engine::Ref<VipOfferPrefab>() : lot->second;
}

/// The localized text whose key is "product_" and the product's name; if there is none, the catalogue's title.
/// An offer or a renewal of VIP time brings more days than that says.
static std::string TitleOf(const Novaru::Core::Bank::Common::NovaruProduct& product) {
    if (const auto lot = VipLotOf(product.ID); lot && lot->DaysNow() != lot->VipDurationDays)
        return Localizer::Instance->GetText("lblVipDays", lot->DaysNow());
    const std::string key = "product_" + product.ID.substr(product.ID.find('.') + 1);
    const auto& texts = Localizer::Instance;
    return texts && texts->Loaded() && texts->ContainsKey(key) ? texts->GetText(key) : product.Title;
}

std::optional<platform::BillingProduct> StandInAccount::FindProduct(std::string_view productId) const {
    for (const auto& [id, product] : _gameData->productCatalog) {
        const std::string& storeId = product.Aliases.contains(Store::RuStore) ? product.Aliases.at(Store::RuStore) : id;
        if (storeId != productId || !product.IsActive) continue;
        return {{storeId, DecimalExtensions::FormatCurrency(product.CostForPlayer, product.Currency),
                 engine::ToInt(std::round(product.CostForPlayer * 100)), product.Currency, TitleOf(product), ""}};
    }
    return {};
}

std::string StandInAccount::Buyer() const { return AccountKey(*_profileInfo); }

std::int64_t StandInAccount::UnixTime() const {
    return engine::ToInt<std::int64_t>(GameData::CorrectedCurrentTimeStamp().seconds);
}
