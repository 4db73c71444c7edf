#pragma once
#include "engine/interface/Sprite.h"
#include "engine/interface/TextMesh.h"
#include "game/common/exchange/Services.h"
#include "game/ui/lists/ScrollableItem.h"

class ActivatedUpDownButton;
class ConsumableInfo;
class GameData;
class PriceRenderer;
class ProfileInfo;

/// One row of the consumables page. A click puts the consumable into a battle slot or takes it out; its button buys it.
class ConsumableItem : public ScrollableItem {
public:
    glm::vec2 Size() const override { return Owner().Size(); }
    /// The first parameter is the consumable's id.
    void Initialize(engine::Arguments parameters) override;
    void UpdateComponents();

private:
    const ConsumableInfo& Info() const;
    int Count() const;
    void OnItemClick();
    engine::Flow OnBuyClick();
    void OfferVip();

    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Inject<GameData> _gameData;
    engine::Inject<ProfileInfo> _profileInfo;
    engine::Ref<ui::TextMesh> _lblName, _lblDescription, _lblCount, _lblLotSize;
    engine::Ref<engine::SceneObject> _checkBoxForBattle, _attackBorder, _vipMark;
    engine::Ref<ui::Sprite> _sprite;
    engine::Ref<PriceRenderer> _price;
    engine::Ref<ActivatedUpDownButton> _btnBuy;
    std::vector<int> _attackConsumables;  // their rows have a red border
    int _consumableId = 0;
};
