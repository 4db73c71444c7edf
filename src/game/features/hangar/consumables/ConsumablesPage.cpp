#include "game/features/hangar/consumables/ConsumablesPage.h"

#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/ShopMessages.h"
#include "game/common/localization/Localizer.h"
#include "game/common/logging/Log.h"
#include "game/features/hangar/consumables/ConsumableInventory.h"
#include "game/features/hangar/consumables/ConsumableItem.h"
#include "game/features/hangar/entry/HangarBattleEntry.h"
#include "game/features/hangar/entry/MapFramesCreator.h"
#include "game/features/hangar/lobby/HangarController.h"
#include "game/features/hangar/lobby/HangarNavigation.h"
#include "game/features/loading/NovaruSplashScreen.h"
#include "game/features/squads/SquadFacade.h"
#include "game/state/catalogue/consumables/ConsumableInfo.h"
#include "game/state/config/GameData.h"
#include "game/state/network/requests/NetworkProcessorEx.h"
#include "game/state/network/startup/NetworkEx.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/ui/lists/ScrollableItemsBehaviour.h"
#include "game/ui/lists/SimpleItemsPanel.h"
#include "game/ui/messagebox/Inform.h"
#include "realtime/Client.h"

using namespace Novaru::Core::Network;
using namespace Novaru::Core::Network::ServerSystem;
using namespace Novaru::MessageBox;
using engine::On;
using Novaru::Core::Analysis::Log;

COMPONENT(ConsumablesPage, _consumableItemsPanel, _inventoryPanel, _lblRefusal, OnToBattleClick);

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

bool ConsumablesPage::BuyConsumable(int id, engine::Callback<bool> afterResult) {
    if (_isWaitingServerAnswer) return false;
    const auto price = _gameData->consumableInfos.at(id).Price().ToPrice();
    if (!_profileInfo->CanBuy(price)) {
        if (Bank::IsReady()) HangarController::Instance->Navigation().GoToBank(price.currency);
        else Inform("lblNotEnoughMoney");
        return false;
    }

    const auto onBought = [this, id, afterResult] {
        _isWaitingServerAnswer = false;
        afterResult(true);
        _messageBrokerGlobal->Publish(Novaru::Global::Messages::ConsumableBoughtMessage{id});
    };
    const auto onFailed = [this, afterResult](const NetworkError& error) {
        _isWaitingServerAnswer = false;
        afterResult(false);
        Log::Error(engine::Format("Could not buy a consumable. {0}", error.ServerError()), true);
        NetworkEx::ExNetworkErrorShow(int(error.ServerError()));
    };
    _isWaitingServerAnswer = true;
    auto request = NetworkProcessorEx::CreateRequestWithContent(*_networkProcessor, "/shop/buyConsumable");
    request.AddField("consumableId", id);
    _networkProcessor->EnqueueRequest(request, On(this, onBought), On(this, onFailed), UntilDestroyed());
    return true;
}

/// A captain has left his squad's room to choose the map, and cannot start before he is back in it.
void ConsumablesPage::OnFrame() {
    const bool isWaiting = SquadFacade::IsCaptain() && !_realtime->InRoom() && IsVisible() &&
                           SquadFacade::CurrentState() != SquadFacade::State::InBattleState;
    if (std::exchange(_isWaitingForSquadRoom, isWaiting) != isWaiting)
        NovaruSplashScreen::SetActiveWaitingIndicator(isWaiting);
}

void ConsumablesPage::OnToBattleClick() {
    if (SquadFacade::InSquad() && !IsSquadReady()) return;
    const auto chosenMap = GameManager::MapId(_profileInfo->lastMapId);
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
