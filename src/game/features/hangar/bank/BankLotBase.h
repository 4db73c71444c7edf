#pragma once
#include "engine/interface/Sprite.h"
#include "engine/interface/controls/TouchItem.h"
#include "game/common/exchange/Services.h"
#include "game/ui/lists/ScrollableItem.h"

class GameData;
class ProfileInfo;

/// The base of the frames of the bank and the VIP shop: a background and a button.
class BankLotBase : public ScrollableItem {
public:
    glm::vec2 Size() const override { return _bgSprite->Owner().Size() * glm::vec2(_bgSprite->Owner().Scale()); }
    void Initialize(engine::Arguments) override {}
    /// Adds an action for each click on the button.
    void SetBtnAction(const engine::Callback<engine::Ref<ui::TouchItem>>& action) { _btn->onClick.Add(action); }

protected:
    /// Buys the product, with the waiting indicator on the button, and plays the purchase sound once the payment is
    /// approved.
    engine::Flow Buy(std::string productId, engine::Ref<ui::TouchItem> button);

    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Inject<GameData> _gameData;
    engine::Inject<ProfileInfo> _profileInfo;
    engine::Ref<ui::Sprite> _bgSprite;
    engine::Ref<ui::TouchItem> _btn;
};
