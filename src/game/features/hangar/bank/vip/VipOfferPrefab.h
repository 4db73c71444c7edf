#pragma once
#include "game/features/hangar/bank/BankLotBase.h"

class OldPriceRenderer;
namespace ui {
class TextMesh;
}
namespace Novaru::Core::UI::Toolkit {
class HorizontalLayout;
}

/// One lot of the VIP shop. A VIP sees the longer time of a renewal beside the regular one.
class VipOfferPrefab : public BankLotBase {
public:
    /// Takes the picture's name, the store's product id, the days, the price text and the product id.
    void Initialize(engine::Arguments parameters) override;
    /// Shows the longer time of a special offer, until that ends.
    void ShowSpecialOffer(int extraDays);
    void EndSpecialOffer();
    void CheckRenewal();
    void Align();
    /// The days that a purchase brings now, by an offer or a renewal perhaps more than `VipDurationDays`.
    std::int64_t DaysNow() const { return _daysNow; }

    engine::Ref<ui::TextMesh> expirationLable;
    engine::Ref<OldPriceRenderer> oldPriceRenderer;
    engine::OptionalRef<Novaru::Core::UI::Toolkit::HorizontalLayout> durationAligner;
    /// True while the labels show a special offer.
    bool specialOfferIsAcive = false;
    std::string currentStoreId, OfferIapId;
    int VipDurationDays = 0;

protected:
    void OnWake() override;
    void OnEnabled() override { ShowDuration(); }

private:
    void ShowDuration();
    void ShowDays(std::int64_t days);
    void OnClick(engine::Ref<ui::TouchItem> button);

    engine::Ref<ui::TextMesh> _localizedPrice;
    engine::Ref<ui::Sprite> _mainSprite;
    std::int64_t _daysNow = 0;
};
