#pragma once
#include "engine/Engine.h"
#include "game/common/exchange/Services.h"
#include "game/features/hangar/offers/SpecialOfferData.h"
#include "game/features/hangar/offers/SpecialOfferType.h"

class GameData;
class ProfileInfo;
class SaleSticker;

namespace Novaru::SubCore::SpecialOffers {

class ShopOffer;
class SpecialOffer;
class SpecialOfferPrefab;

/// The base of the controllers of one kind of offer: it builds their frames, and shows the sale sticker on their shop's
/// button.
class SpecialOffersController : public engine::Component {
public:
    using OffersById = std::map<int, engine::Ref<ShopOffer>>;

    /// By item id. Empty for the bank and VIP, whose offers have product ids.
    const OffersById& Offers() const { return _offersById; }
    bool AnyItemIsOnSale() const;
    /// Whether the item has a running offer and is not owned.
    bool CheckIfItemOnSale(int itemId) const { return OfferFor(itemId) != nullptr; }
    /// Null unless the item is on sale.
    const ShopOffer* OfferFor(int itemId) const;
    /// The greatest discount on an item that is not owned; -1 if there is none.
    int MaxDiscount() const;
    bool IsInitialized() const { return _initialized; }

    /// Rebuilds the offers. Once all six controllers have built theirs, it also initializes the page.
    virtual void Init();
    /// Brings the frames and stickers up to date, and restarts their countdowns.
    void RefreshOffers();
    void SubscribeOnTickSaleSticker();

protected:
    using Price = Core::Prices::Common::Price;
    using Records = std::vector<SpecialOfferData>;

    virtual void ParseOffers() = 0;
    /// Whether the sale sticker is shown for this running offer.
    virtual bool IsAdvertised(const SpecialOffer&) const { return true; }
    /// Whether the shop's button currently has another sale sticker, which makes this one redundant.
    virtual bool IsAdvertisedByShop() const { return false; }
    virtual void AfterHangarInitMessageHandler() { InitDelayed(); }
    /// Waits for the hangar's start. A controller that starts on another message does not call it.
    void OnWake() override;

    /// Drops the records without a price, and orders the others by its value.
    void SortByValue(Records& records) const;
    /// As `SortByValue`, with gold prices before silver ones.
    void SortByCurrencyAndValue(Records& records) const;
    /// Whether the offer is among the most expensive ones, which get large frames.
    bool HasBigFrame(std::size_t index, std::size_t count, int bigFramesCount) const;

    /// Destroys the offers with their frames.
    void ClearOffers();
    /// Adds a frame with an offer component to the page. The caller initializes the offer.
    template <class TOffer> TOffer& CreateOffer(SpecialOfferType type, std::string_view key, bool isBig = false) {
        TOffer& offer = CreateFrame(type, key, isBig).template Add<TOffer>();
        _offers.emplace_back(&offer);
        return offer;
    }
    /// Initializes the offer for a shop's item, and enters it in `Offers`.
    void AddShopOffer(ShopOffer& offer, const SpecialOfferData& record, bool isForVip);

    engine::Inject<Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Inject<GameData> _gameData;
    engine::Inject<ProfileInfo> _profileInfo;

private:
    static engine::SceneObject& CreateFrame(SpecialOfferType type, std::string_view key, bool isBig);
    engine::Flow InitDelayed();
    void SetHangarShopSaleSticker();
    bool SetOffersSaleSticker();

    bool _isAscendingOffersOrder = true;
    engine::OptionalRef<SaleSticker> _saleSticker;

    std::vector<engine::Ref<SpecialOffer>> _offers;
    OffersById _offersById;
    bool _initialized = false;
    engine::Subscription _stickerTicks;
};

}  // namespace Novaru::SubCore::SpecialOffers
