/*
 * Reads rewards from JSON in layers: each constructor runs its base's first and then calls
 * ReadShare with its own key names, so the ordinary, VIP and advertisement shares go through one
 * reader. ReadShare depends on Type, which the innermost constructor sets before it reads a share.
 * The text methods hand the stored values to RewardTools, which picks the fitting one by the same
 * Type.
 */
#include "game/state/catalogue/rewards/EntityCommon.h"

#include "engine/text/Format.h"
#include "game/common/data/CollectionExtensions.h"
#include "game/state/catalogue/rewards/RewardTools.h"
#include "game/state/config/GameData.h"
#include "game/state/profile/ProfileInfo.h"

namespace Novaru::Core::Entity::Common {

using namespace CollectionExtensions;
using engine::Json;
using Enums::EntityTypes;
using Money = Prices::Common::SimplePrice;

EntityCommon::EntityCommon(const Json& reward) {
    Extract(reward, "type", Type);
    Extract(reward, "backColor", BgColorType, false);
    if (reward["price"].IsObject()) SimplePrice = Money::FromDictionary(reward["price"]);
    // Type must have been read by now, since it picks the object that holds the id.
    Extract(RewardTools::Details(reward, Type), "id", Id, false);

    const Share share = ReadShare(reward, {"money", "amount", "lifetime"});
    // Money found by ReadShare replaces the price taken from "price"; without it, that earlier
    // price stays.
    SimplePrice = share.money.value_or(SimplePrice);
    Amount = share.amount;
    Lifetime = share.lifetime;
}

EntityCommon::Share EntityCommon::ReadShare(const Json& reward, const ShareKeys& keys) const {
    Share share;
    const Json& details = reward[RewardTools::DetailsKey(Type)];
    // Money lies directly in the reward under the share's key, while amounts and lifetimes lie in
    // the details object. If the key holds no object, the money stays empty, which a caller can
    // tell from a price of zero.
    if (Type == EntityTypes::money && reward[keys.money].IsObject())
        share.money = Money::FromDictionary(reward[keys.money]);
    // The count goes into both fields: an amount of 5 gives amount 5 and lifetime 5.
    if (Type == EntityTypes::consumable) share.lifetime = share.amount = ExtractOrDefault<int>(details, keys.amount);
    if (Type == EntityTypes::cam || Type == EntityTypes::decal)
        share.lifetime = ExtractOrDefault<int>(details, keys.lifetime);
    return share;
}

std::string EntityCommon::Text() const { return RewardTools::Text(Type, SimplePrice, Amount, Lifetime); }

std::string EntityCommon::GetSprite(bool isConsumableFramed) const {
    switch (Type) {
        case EntityTypes::money: return ProfileInfo::GetBankSpriteByPriceRange(SimplePrice.ToPrice());
        case EntityTypes::consumable: return RewardTools::ConsumableSprite(*GameData::Instance, Id, isConsumableFramed);
        case EntityTypes::cam:
        case EntityTypes::decal: return engine::ToText(Id, "D3");
        default: return {};
    }
}

EntityVipCommon::EntityVipCommon(const Json& reward) : EntityCommon(reward) {
    const Share share = ReadShare(reward, {"vipMoney", "vipAmount", "vipLifetime"});
    VipSimplePrice = share.money;
    VipAmount = share.amount;
    VipLifetime = share.lifetime;
}

std::string EntityVipCommon::VipText() const {
    return RewardTools::Text(Type, VipSimplePrice.value_or(Money()), VipAmount, VipLifetime);
}

EntityVipWithAdsCommon::EntityVipWithAdsCommon(const Json& reward) : EntityVipCommon(reward) {
    const Share share = ReadShare(reward, {"adsMoney", "adsAmount", "adsLifetime"});
    AdsSimplePrice = share.money;
    AdsAmount = share.amount;
    AdsLifetime = share.lifetime;
}

std::string EntityVipWithAdsCommon::AdsBonusText() const {
    return RewardTools::Text(Type, AdsSimplePrice.value_or(Money()), AdsAmount, AdsLifetime);
}

std::string EntityVipWithAdsCommon::GetSpriteForAds() const {
    // Only money needs a picture of its own here, as it depends on the size of the advertisement
    // share.
    if (Type != EntityTypes::money) return GetSprite(true);
    return ProfileInfo::GetBankSpriteByPriceRange(AdsSimplePrice.value_or(Money()).ToPrice());
}

}  // namespace Novaru::Core::Entity::Common
