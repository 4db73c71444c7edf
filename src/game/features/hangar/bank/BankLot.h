#pragma once
#include "game/common/prices/Price.h"
#include "game/features/hangar/bank/BankLotBase.h"

class BankData;
class BankItemPrice;
class OldPriceRenderer;
class PriceRenderer;
class SaleSticker;
namespace ui {
class TextMesh;
}
namespace Novaru::Core::UI::Toolkit {
class HorizontalLayout;
}

/// A decoration that only the lot of one product shows.
struct EffectsDictionaryItem {
    std::string ID;
    engine::OptionalRef<engine::SceneObject> Effect;
};

/// One gold or silver lot of the bank: its picture, its amount with the bonus or the running offer, and its price.
class BankLot : public BankLotBase {
public:
    /// Fills the frame from the price list; a product that is not on it changes nothing.
    void Init();
    /// Whether the player has used up the discounted purchases of this lot's currency.
    bool IsLimitIsReached() const;
    void CorrectionPrice(const BankItemPrice& lot, bool isLimitReached);
    /// Takes the other lot's price text and decorations. Each lot goes on refreshing its own amount.
    void Copy(const BankLot& source);
    void ActivateEffects();
    void SetTimerValue(std::string newValue);

    std::string UnibillerItemId;

private:
    using Objects = std::vector<engine::Ref<engine::SceneObject>>;

    void ShowCurrency(Novaru::Core::Prices::Common::PriceCurrency currency);
    void SetSaleStickerText(int freeAmount);
    void OnClick(engine::Ref<ui::TouchItem> button);

    engine::Inject<BankData> _bankData;
    engine::Ref<PriceRenderer> _priceRenderer;
    engine::OptionalRef<OldPriceRenderer> _oldPriceRenderer;
    engine::OptionalRef<SaleSticker> _saleSticker;
    engine::Ref<ui::TextMesh> _localizedPrice;
    engine::OptionalRef<ui::TextMesh> _timer;
    engine::Ref<ui::Sprite> _mainSprite;
    std::vector<engine::Ref<Novaru::Core::UI::Toolkit::HorizontalLayout>> _horizontalLayouts;
    ui::Color _extraFreeCustomColor{1, 1, 1};
    Objects _objectsActivatedForGold, _objectsActivatedForSilver;
    std::vector<EffectsDictionaryItem> _effects;
    engine::Subscription _streams;
};
