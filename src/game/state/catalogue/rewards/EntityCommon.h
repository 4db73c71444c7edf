#pragma once
#include "engine/data/Json.h"
#include "game/common/prices/SimplePrice.h"
#include "game/state/catalogue/rewards/BgColorType.h"
#include "game/state/catalogue/rewards/EntityTypes.h"

namespace Novaru::Core::Entity::Common {

/// One reward from the options: money, consumables, or a pattern or decal for some time.
struct EntityCommon {
    explicit EntityCommon(const engine::Json& reward);

    std::string Text() const;
    std::string GetSprite(bool isConsumableFramed) const;

    Enums::EntityTypes Type = Enums::EntityTypes::none;
    int Id = 0;
    int Amount = 0;
    int Lifetime = 0;  // in seconds; a consumable has its amount here too
    Prices::Common::SimplePrice SimplePrice;
    Enums::BgColorType BgColorType = Enums::BgColorType::none;

protected:
    /// The amount of the reward for one kind of player.
    struct Share {
        std::optional<Prices::Common::SimplePrice> money;
        int amount = 0;
        int lifetime = 0;
    };
    /// The JSON keys of a share.
    struct ShareKeys {
        std::string_view money, amount, lifetime;
    };
    Share ReadShare(const engine::Json& reward, const ShareKeys& keys) const;
};

/// A reward of which a VIP player gets more.
struct EntityVipCommon : EntityCommon {
    explicit EntityVipCommon(const engine::Json& reward);

    std::string VipText() const;

    int VipAmount = 0;
    int VipLifetime = 0;
    std::optional<Prices::Common::SimplePrice> VipSimplePrice;
};

/// A reward with a further share for watching an advertisement.
struct EntityVipWithAdsCommon : EntityVipCommon {
    explicit EntityVipWithAdsCommon(const engine::Json& reward);

    std::string AdsBonusText() const;
    std::string GetSpriteForAds() const;

    int AdsAmount = 0;
    int AdsLifetime = 0;
    std::optional<Prices::Common::SimplePrice> AdsSimplePrice;
};

}  // namespace Novaru::Core::Entity::Common
