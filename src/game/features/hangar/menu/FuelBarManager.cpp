#include "game/features/hangar/menu/FuelBarManager.h"

#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/ProfileMessages.h"
#include "game/features/hangar/bank/VipShopPage.h"
#include "game/state/config/GameData.h"
#include "game/state/profile/FuelTank.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/ui/animation/AnimUIController.h"

using namespace Novaru::Global::Messages;

COMPONENT(FuelBarManager, _commonFuelCan, _vipFuelCan, _emptyFuelCan, _fuelCanHeight, _fuelCanWidth, _spriteFuel);

static constexpr float LOCKED_ALPHA = .3f;

void FuelBarManager::Init() {
    Instance = this;
    if (!_commonFuelCan || !_vipFuelCan || !_emptyFuelCan) throw std::runtime_error("Some of fuel cans was not set");

    auto& broker = *_messageBrokerGlobal;
    broker.Receive<FuelUpdatedMessage>().Subscribe(engine::On<&FuelBarManager::OnFuelUpdated>(this));
    broker.Receive<MaxFuelUpdatedMessage>().Subscribe(engine::On<&FuelBarManager::OnMaxFuelUpdated>(this));
    _isInited = true;
}

void FuelBarManager::SetTotalCanAmount(int amount) {
    if (std::exchange(_totalCanAmount, amount) != amount) UpdateFuelCans();
}

void FuelBarManager::SetFilledCanAmount(int amount) {
    _filledCanAmount = amount;
    UpdateFuelCans();
}

void FuelBarManager::OnFuelUpdated(const FuelUpdatedMessage& message) { SetFilledCanAmount(message.FuelFilledAmmount); }

void FuelBarManager::OnMaxFuelUpdated(const MaxFuelUpdatedMessage& message) {
    SetTotalCanAmount(message.FuelTotalAmount);
}

void FuelBarManager::UpdateFuelCans() {
    if (!_isInited) Init();
    _totalCanAmount = _profileInfo->MaxFuel();
    DrawCans(engine::ToInt(_profileInfo->Fuel()));
}

void FuelBarManager::DrawCans(int filled) {
    if (GameData::IsGame(GameData::Game::Vantorra) && _spriteFuel)
        filled < LOW_FUEL ? _spriteFuel->Run() : _spriteFuel->Stop();
    DrawVipCans(filled);
    Resize(*_commonFuelCan, std::min(filled, GameData::STANDART_FUEL_CAN_AMOUNT));
    Resize(*_emptyFuelCan, _totalCanAmount);
}

void FuelBarManager::DrawVipCans(int filled) {
    if (HasExtraCans()) {
        const bool reachesThem = filled > GameData::STANDART_FUEL_CAN_AMOUNT;
        Resize(*_vipFuelCan, reachesThem ? filled - _totalCanAmount + GameData::EXTRA_FUEL_CAN_AMOUNT : 0);
        _vipFuelCan->SetAlpha(1);
    } else if (!*VipShopPage::IsOnScreen) {
        Resize(*_vipFuelCan, GameData::EXTRA_FUEL_CAN_AMOUNT);
        _vipFuelCan->SetAlpha(LOCKED_ALPHA);
    }
}

bool FuelBarManager::HasExtraCans() const { return FuelTank::IsLarge(*_profileInfo); }

void FuelBarManager::Resize(ui::Sprite& strip, int cans) const {
    strip.Owner().SetSize({_fuelCanWidth * float(std::max(cans, 0)), _fuelCanHeight});
}
