/*
 * Holds a former price together with the label, crossing line and coin that present it; setting
 * the price updates them all.
 */
#pragma once
#include "engine/interface/Sprite.h"
#include "engine/interface/TextMesh.h"
#include "game/common/exchange/Services.h"
#include "game/common/prices/Price.h"

/// Shows what an offer used to cost, struck through.
class OldPriceRenderer : public engine::Component {
public:
    using Price = Novaru::Core::Prices::Common::Price;

    const Price& OldPrice() const { return _oldPrice; }
    void SetOldPrice(const Price& price);
    const std::string& OldPriceAmount() const { return _oldPriceAmount->Text(); }
    // Changes only the text and the line's length; `OldPrice()`, the colours and the coin keep
    // their former state.
    void SetOldPriceAmount(std::string text);
    void SetActive(bool active) { _wrapper->SetActive(active); }

protected:
    void OnInjected() override;

private:
    void StretchLine();

    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    // Added once to the text's width, not at each end.
    float _extraTextLength = 15;
    engine::Ref<ui::TextMesh> _oldPriceAmount;
    // Either may be absent; the steps that concern it are then skipped.
    engine::OptionalRef<ui::Sprite> _sprRedLine, _oldCurrencyCoins;
    engine::Ref<engine::SceneObject> _wrapper;
    bool _colorizeCrossedLineAsMoneyLabel = false;
    Price _oldPrice;
};
