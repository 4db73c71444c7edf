#pragma once
#include "game/features/hangar/offers/SpecialOfferType.h"
#include "game/features/hangar/offers/page/ISpecialOffersPagePrefab.h"

class LabelLocalizationAgent;
class OldPriceRenderer;
class PriceRenderer;
class SaleSticker;
namespace ui {
class Sprite;
class TextMesh;
class TouchItem;
}  // namespace ui

namespace Novaru::SubCore::SpecialOffers {

/// The frame of one offer on the page; the offer on the same object fills it.
class SpecialOfferPrefab : public ISpecialOffersPagePrefab {
public:
    /// Shows or hides the frame, and lays out the page again.
    void SetActive(bool isActive);
    const std::string& FormatSpriteName() const { return _formatSpriteName; }

    SpecialOfferType offerType = SpecialOfferType::GoldOffer;
    engine::Ref<PriceRenderer> priceRenderer;
    engine::Ref<OldPriceRenderer> oldPriceRenderer;
    engine::Ref<ui::Sprite> sprProduct;
    engine::Ref<ui::TextMesh> lblBuy, info;
    engine::OptionalRef<LabelLocalizationAgent> lblName;  // for an item whose `info` lists its gains
    engine::Ref<ui::TouchItem> btnBuy;
    engine::OptionalRef<engine::SceneObject> vipLabel;
    engine::Ref<SaleSticker> saleSticker;

private:
    std::string _formatSpriteName;
};

}  // namespace Novaru::SubCore::SpecialOffers
