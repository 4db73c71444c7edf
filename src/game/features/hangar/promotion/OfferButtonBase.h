#pragma once

#include "engine/Engine.h"
#include "engine/interface/look/Color.h"
#include "game/common/exchange/Services.h"
#include "game/state/catalogue/offers/GameOfferCommon.h"

class MoneyIcon;
namespace ui {
class Sprite;
class TextMesh;
class TouchItem;
}  // namespace ui

/// The base of the tiles that offer a reward for installing another game: its name, its reward and the click.
class OfferButtonBase : public engine::Component {
public:
    using Offer = Novaru::Core::NovaruOffer::Commoon::GameOfferCommon;

    const Offer& GameOffer() const { return _gameOffer; }
    /// Shows the offer, and names the object "btnOffer_" and its id. A failure is logged.
    void SetGame(const Offer& offer);

    engine::Event<engine::Ref<OfferButtonBase>> Clicked;

protected:
    void OnWake() override;
    virtual void ShowIcon() = 0;
    virtual void OnClick();

    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Ref<ui::Sprite> _iconUp;

private:
    void UpdateElements();

    engine::Ref<ui::TextMesh> _lblGameName, _lblReward;
    engine::Ref<engine::SceneObject> _rewardLine;
    engine::Ref<MoneyIcon> _moneyIcon;
    engine::Ref<ui::TouchItem> _offerButton;
    ui::Color _gameNameTextColor, _gameNameColor{1, 0.7f, 0, 1}, _awardTextColor;
    Offer _gameOffer;
};
