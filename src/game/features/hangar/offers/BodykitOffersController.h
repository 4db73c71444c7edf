#pragma once
#include "engine/Engine.h"
#include "game/common/prices/Price.h"
#include "game/state/project/Game.h"

/// A reduced price for one item.
struct ShopOffer {
    Novaru::Core::Prices::Common::Price DiscountPrice;
    int Discount = 0;  // in per cent
};

/// The patterns or the decals that are on sale.
class BodykitOffersController {
public:
    /// None if the item is not on sale.
    virtual std::optional<ShopOffer> OfferFor(int itemId) const = 0;

protected:
    ~BodykitOffersController() = default;
};

/// The offers of the pattern shop; there is no instance while the hangar has no offers.
class PatternOffersController : public BodykitOffersController {
public:
    static inline engine::Ref<PatternOffersController> Instance;
    /// The id of the pattern that comes with the free unit, by game.
    static inline const std::map<Novaru::Identity::Game, int> FreeVehicleCamos{{Novaru::Identity::Game::Marrowgate, 1},
                                                                               {Novaru::Identity::Game::Vantorra, 1},
                                                                               {Novaru::Identity::Game::Trelmo2, 11}};
};

/// The offers of the weapon shop; there is no instance while the hangar has no offers.
class DecalOffersController : public BodykitOffersController {
public:
    static inline engine::Ref<DecalOffersController> Instance;
};
