#include "game/features/hangar/consumables/ConsumablesPage.h"

#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/ShopMessages.h"
#include "game/common/localization/Localizer.h"
#include "game/features/hangar/consumables/ConsumableInventory.h"
#include "game/features/hangar/consumables/ConsumableItem.h"
#include "game/features/hangar/entry/HangarBattleEntry.h"
#include "game/features/hangar/entry/MapFramesCreator.h"
#include "game/features/hangar/shops/Checkout.h"
#include "game/features/loading/NovaruSplashScreen.h"
#include "game/features/squads/SquadFacade.h"
#include "game/state/catalogue/consumables/ConsumableInfo.h"
#include "game/state/config/GameData.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/state/project/MapId.h"
#include "game/ui/lists/ScrollableItemsBehaviour.h"
#include "game/ui/lists/SimpleItemsPanel.h"
#include "game/ui/messagebox/Inform.h"
#include "realtime/Client.h"

using namespace Novaru::MessageBox;

COMPONENT(ConsumablesPage, _consumableItemsPanel, _inventoryPanel, _lblRefusal, _btnToBattle, OnToBattleClick);

void ConsumablesPage::Init() {
    BattleInventory::LoadInventory(*_profileInfo);
    for (const auto& [id, consumable] : _gameData->consumableInfos) {
        if (consumable.IsHidden() && BattleInventory::OwnedCount(id, *_profileInfo) == 0) continue;
        const engine::Value parameters[] = {id};
        _consumableItemsPanel->CreateItem<ConsumableItem>()->Initialize(parameters);
    }
    _consumableItemsPanel->ScrollableItemsBehaviour().UpdateContentLength();
}

void ConsumablesPage::Refresh() {
    for (const auto& item : _consumableItemsPanel->ScrollableItems)
        item->Owner().Get<ConsumableItem>()->UpdateComponents();
    _inventoryPanel->UpdateSlots();
    _lblRefusal->SetText("");
}

void ConsumablesPage::ShowRefusal(std::string_view textKey) {
    _lblRefusal->SetText(Localizer::Instance->GetText(textKey));
}

engine::Task<bool> ConsumablesPage::BuyConsumable(int id, engine::Ref<ActivatedUpDownButton> button) {
    if (_checkout->IsBusy()) co_return false;
    const Checkout::Order order{.path = "/shop/buyConsumable",
                                .fields = {{"consumableId", id}},
                                .price = _gameData->consumableInfos.at(id).Price().ToPrice(),
                                .button = button,
                                .hasVoice = false};
    const bool isBought = co_await _checkout->Place(order);
    if (isBought) _messageBrokerGlobal->Publish(Novaru::Global::Messages::ConsumableBoughtMessage{id});
    co_return isBought;
}

/// A captain has left his squad's room to choose the map, and cannot start before he is back in it.
void ConsumablesPage::OnFrame() {
    const bool isWaiting = SquadFacade::IsCaptain() && !_realtime->InRoom() && IsVisible() &&
                           SquadFacade::CurrentState() != SquadFacade::State::InBattleState;
    if (std::exchange(_isWaitingForSquadRoom, isWaiting) == isWaiting) return;
    NovaruSplashScreen::SetActiveWaitingIndicator(isWaiting);
    _btnToBattle->SetEnabled(!isWaiting);
}

void ConsumablesPage::OnToBattleClick() {
    if (SquadFacade::InSquad() && !IsSquadReady()) return;
    const auto chosenMap = MapId(_profileInfo->lastMapId);
    HangarBattleEntry::Instance->EnterBattle(MapFramesCreator::GetMapForBattle(chosenMap));
}

/// Whether the player may take his squad into battle now; if not, he is told why.
bool ConsumablesPage::IsSquadReady() const {
    if (!SquadFacade::IsCaptain()) {
        if (!NovaruSplashScreen::IsShowed()) Inform("squadBlockStartButtonMessage");
        return false;
    }
    if (!_realtime->InRoom()) return false;
    if (!SquadFacade::IsAllPlayersReady()) Inform("squadNotReadyToBattle");
    return SquadFacade::IsAllPlayersReady();
}
