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

/// The days that the VIP shop offers for the product now, if an offer or a renewal brings more than its own.
static std::optional<std::string> LongerVipTime(const std::string& productId) {
    if (!VipManager::Instance) return {};
    const auto& lots = VipManager::Instance->vipOffers;
    const auto lot = lots.find(productId);
    if (lot == lots.end() || !lot->second) return {};
    const std::string days = lot->second->expirationLable->Text();
    return days == std::to_string(lot->second->VipDurationDays) ? std::nullopt : std::optional(days);
}

/// The localized text whose key is "product_" and the product's name; if there is none, the catalogue's title.
static std::string TitleOf(const Novaru::Core::Bank::Common::NovaruProduct& product) {
    if (const auto days = LongerVipTime(product.ID)) return Localizer::Instance->GetText("lblVipDays", *days);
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
