#include "game/features/hangar/consumables/ConsumableItem.h"

#include "engine/text/Strings.h"
#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/ShopMessages.h"
#include "game/common/localization/Localizer.h"
#include "game/features/hangar/bank/VipShopPage.h"
#include "game/features/hangar/consumables/ConsumableInventory.h"
#include "game/features/hangar/consumables/ConsumablesPage.h"
#include "game/features/hangar/lobby/HangarController.h"
#include "game/features/hangar/lobby/HangarNavigation.h"
#include "game/state/catalogue/consumables/ConsumableInfo.h"
#include "game/state/config/GameData.h"
#include "game/ui/buttons/ActivatedUpDownButton.h"
#include "game/ui/messagebox/Inform.h"
#include "game/ui/pages/GUIPager.h"
#include "game/ui/prices/PriceRenderer.h"

using namespace Novaru::Global::Messages;
using namespace Novaru::MessageBox;
using Sound = PlaySoundMessage::ButtonSounds;

COMPONENT(ConsumableItem, _lblName, _lblDescription, _lblCount, _lblLotSize, _checkBoxForBattle, _attackBorder,
          _vipMark, _sprite, _price, _btnBuy, _attackConsumables, OnItemClick, OnBuyClick);

void ConsumableItem::Initialize(engine::Arguments parameters) {
    _consumableId = std::get<int>(parameters.front());
    Owner().SetName(fmt::format("Consumable_{}", _consumableId));
    _btnBuy->SetActivated(!Info().IsHidden());
    _attackBorder->SetActive(std::ranges::count(_attackConsumables, _consumableId) > 0);
    UpdateComponents();

    const auto onRemove = [this](const RemoveConsumableMessage& message) {
        if (message.ConsumableId == _consumableId) OnItemClick();
    };
    _messageBrokerGlobal->Receive<RemoveConsumableMessage>().Subscribe(engine::On(this, onRemove));
}

const ConsumableInfo& ConsumableItem::Info() const { return _gameData->consumableInfos.at(_consumableId); }

int ConsumableItem::Count() const { return BattleInventory::OwnedCount(_consumableId, *_profileInfo); }

void ConsumableItem::UpdateComponents() {
    const ConsumableInfo& info = Info();
    const std::string description = info.LocalizedDescription();  // its first line is the name
    const std::size_t nameEnd = std::min(description.find('\n'), description.size());
    _lblName->SetText(description.substr(0, nameEnd));
    _lblDescription->SetText(std::string(engine::Trim(std::string_view(description).substr(nameEnd))));
    _lblDescription->Owner().SetActive(!_lblDescription->Text().empty());

    _lblCount->SetText(std::to_string(Count()));
    _lblLotSize->SetText(Localizer::Instance->GetText("pieces", info.countToBuy));
    _price->SetPrice(info.Price().ToPrice());
    _sprite->SetImage(ui::Image::Named(info.icon));
    _vipMark->SetActive(ConsumableInfo::IsVip(_consumableId));
    _checkBoxForBattle->SetActive(BattleInventory::Holds(_consumableId));
}

void ConsumableItem::OnItemClick() {
    if (BattleInventory::Holds(_consumableId)) ConsumableInventory::Instance->Remove(_consumableId);
    else if (Count() == 0) return ConsumablesPage::Instance->ShowRefusal("lblConsumableNotOwned");
    else if (!ConsumableInventory::Instance->Add(_consumableId))
        return ConsumablesPage::Instance->ShowRefusal("lblConsumableSlotsFull");
    _messageBrokerGlobal->Publish(PlaySoundMessage{Sound::CheckBox});
    ConsumablesPage::Instance->Refresh();
}

engine::Flow ConsumableItem::OnBuyClick() {
    if (!Info().IsEnabledByVipStatus()) co_return OfferVip();
    if (!co_await ConsumablesPage::Instance->BuyConsumable(_consumableId, _btnBuy))
        co_return ConsumablesPage::Instance->Refresh();  // the price may have changed
    if (Count() > 0) ConsumableInventory::Instance->Add(_consumableId);
    ConsumablesPage::Instance->Refresh();
    _messageBrokerGlobal->Publish(PlaySoundMessage{Sound::BuyingConsumables});
}

void ConsumableItem::OfferVip() {
    _messageBrokerGlobal->Publish(VipConsumableClickedMessage{_consumableId});
    if (!VipShopPage::IsReady()) return Inform("lblConsumableForVip");
    const auto reopen = [] { GUIPager::SetActivePage("ConsumablesPage", {.ShowBlackAlphaLayer = true}); };
    HangarController::Instance->Navigation().NavigateToVipShop(true, engine::On(this, reopen));
}
