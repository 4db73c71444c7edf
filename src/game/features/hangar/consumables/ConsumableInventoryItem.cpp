#include "game/features/hangar/consumables/ConsumableInventoryItem.h"

#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/ShopMessages.h"
#include "game/state/catalogue/consumables/ConsumableInfo.h"
#include "game/state/config/GameData.h"
#include "game/state/profile/BattleInventory.h"

COMPONENT(ConsumableInventoryItem, _countWrapper, _emptyCell, _lblCount, _sprite, ClickRemoveSelf);

void ConsumableInventoryItem::SetId(int id) {
    _id = id;
    const ConsumableInfo* consumable = _gameData->consumableInfos.Find(id);
    _emptyCell->SetActive(IsEmpty());
    _countWrapper->SetActive(!IsEmpty());
    _sprite->SetImage(consumable ? ui::Image::Named(consumable->icon) : nullptr);
    _lblCount->SetText(std::to_string(BattleInventory::CountForBattle(id, *_gameData, *_profileInfo)));
}

void ConsumableInventoryItem::ClickRemoveSelf() {
    if (!IsEmpty()) _messageBrokerGlobal->Publish(Novaru::Global::Messages::RemoveConsumableMessage{_id});
}
