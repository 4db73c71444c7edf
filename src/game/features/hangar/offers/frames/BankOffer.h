#pragma once
#include "game/common/prices/Price.h"
#include "game/features/hangar/offers/frames/SpecialOffer.h"

class BankData;
class GameData;

namespace Novaru::SubCore::SpecialOffers {

/// A larger amount for one of the bank's lots, at its usual price in the store.
class BankOffer : public SpecialOffer {
public:
    using Amount = Core::Prices::Common::Price;

    void Initialize(std::string productId, Amount price, UnixTimeStamp endTime, SpecialOfferPrefab& offerFrame);
    /// What the lot gives during the offer.
    const Amount& Price() const { return _price; }
    bool IsLimited() const override;
    void UpdateItem() override;

protected:
    void SetBtn() override;
    void SetPrice() override;
    void SetSprite() override;
    void SetInfo() override {}
    void SetOfferSaleSticker() override;
    void BtnBuyClickHandler() override { BuyProduct(_novaruKey); }

private:
    engine::Inject<BankData> _bankData;
    engine::Inject<GameData> _gameData;
    Amount _price;
    std::string _novaruKey;
};

}  // namespace Novaru::SubCore::SpecialOffers
