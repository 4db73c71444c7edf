/*
 * Runs the offers of the score table. Open sets them up after a death, the key and the button for
 * an early respawn both end in OnHasten, and OnBuyBonusClick finds the bonus by the button's name
 * and hands it to Buy. The two bonuses share _currentBonusPrice, which changes with each purchase,
 * while each entry keeps its own shown price and block. The respawn after a purchase lifts the
 * blocks but leaves the shared price as it is.
 */
#include "game/features/battle/hud/table/RespawnOffers.h"

#include "engine/input/Input.h"
#include "engine/interface/TextMesh.h"
#include "engine/interface/controls/ButtonKey.h"
#include "game/common/logging/Log.h"
#include "game/features/battle/core/BattleController.h"
#include "game/features/battle/core/BattleRespawn.h"
#include "game/features/battle/core/BattleWallet.h"
#include "game/features/battle/sound/BattleSoundManager.h"
#include "game/features/events/Dispatcher.h"
#include "game/state/config/GameData.h"
#include "game/state/config/rules/GameRules.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/state/profile/ProfileTools.h"
#include "game/state/project/GameManager.h"
#include "game/state/project/input/Input.h"
#include "game/ui/buttons/ActivatedUpDownButton.h"
#include "game/ui/messagebox/MessageBox.h"

using Novaru::Core::Analysis::Log;
using namespace Novaru::Core::Prices::Common;

COMPONENT(RespawnOffers, _btnHasten, _btnBuyBonusAttack, _btnBuyBonusReload, _lblHastenPrice, _lblAttackBonusPrice,
          _lblReloadBonusPrice, _objectsActivatedIfNewbieSandBox, _objectsActivatedIfVip, _objectsDisactivatedIfVip,
          OnHasten, OnBuyBonusClick);

namespace {
/// The rest of a bonus button's name is the bonus type.
constexpr std::string_view BONUS_BUTTON_PREFIX = "btnBuyBonus";
}  // namespace

void RespawnOffers::OnWake() {
    _bonuses = {{{BonusType::Attack, _lblAttackBonusPrice, _btnBuyBonusAttack},
                 {BonusType::Reload, _lblReloadBonusPrice, _btnBuyBonusReload}}};
    Dispatcher::Subscribe(EventId::MyTankRespawned, engine::On<&RespawnOffers::OnMyTankRespawned>(this));
}

void RespawnOffers::Open() {
    const bool isVip = _profileInfo->IsPlayerVIP();
    // Both this check and the newbie check are given _objectsDisactivatedIfVip, so swapping them
    // could change which state of those objects lasts.
    MiscTools::CheckBtnVipState(_objectsActivatedIfVip, _objectsDisactivatedIfVip, isVip);
    if (isVip) MiscTools::SetObjectsActivity(_objectsActivatedIfNewbieSandBox, false);
    else
        MiscTools::CheckNewbieSandBoxState(_objectsActivatedIfNewbieSandBox, _objectsDisactivatedIfVip, *_gameData,
                                           *_profileInfo);
    _lblHastenPrice->SetText(std::to_string(_gameData->rules.hastenPrice));

    for (BonusBuyingInfo& offer : _bonuses) offer.isBlocked = offer.isBlocked || !CanPay(_currentBonusPrice);
    RefreshButtons();
}

bool RespawnOffers::CanPay(int gold) const { return _profileInfo->CanBuy(Price(gold, PriceCurrency::Gold)); }

void RespawnOffers::RefreshButtons() {
    for (BonusBuyingInfo& offer : _bonuses) {
        // A blocked offer keeps its last price, so a bought bonus goes on showing what was paid.
        // If one is bought at 10 and the ratio is 2, it stays at 10 while the other moves to 20.
        if (!offer.isBlocked) offer.price = _currentBonusPrice;
        offer.priceLabel->SetText(std::to_string(offer.price));
        offer.button->SetActivated(!offer.isBlocked && CanPay(offer.price));
    }
    _btnHasten->SetActivated(BattleRespawn::Instance->CanHasten());
}

/// The key has no other use in a battle, and works as soon as he has died. The gamepad's button makes players of other
/// games jump, so it counts only as a press on the table's button.
void RespawnOffers::OnFrame() {
    // A key pressed while a message box is open must not hasten the respawn behind it, and without
    // a running countdown there is nothing to hasten.
    if (Novaru::MessageBox::MessageBox::IsShown() || !BattleRespawn::Instance->IsCounting()) return;
    if (!Novaru::Input::GetButtonDown("Hasten Respawn")) return;
    const bool isGamepad = engine::Input::Current().WentDown(engine::Key::PadA);
    if (!isGamepad || ui::ButtonKey::MayClick(*_interface, *_btnHasten->Item())) OnHasten();
}

void RespawnOffers::OnHasten() { BattleRespawn::Instance->Hasten(); }

void RespawnOffers::OnBuyBonusClick(ui::TouchItem::Sender button) {
    const std::string& name = button->Name();
    if (!name.starts_with(BONUS_BUTTON_PREFIX))
        return Log::Warning(button.Get(), "Incorrect button name for buying bonus");
    BattleSoundManager::PlayClick();
    // "btnBuyBonusAttack" leaves "Attack", which must match the name of the enum value letter for
    // letter. Renaming a button or a value of BonusType therefore breaks the purchase, and the
    // click ends in the error below.
    const std::string kind = name.substr(BONUS_BUTTON_PREFIX.size());
    for (BonusBuyingInfo& offer : _bonuses)
        if (engine::NameOf(offer.type) == kind) return Buy(offer);
    Log::Error(fmt::format("Unknown bonus type from button name ({0} = {1})", name, kind));
}

void RespawnOffers::Buy(BonusBuyingInfo& offer) {
    // The block is tested before the wallet, so a second click on a bought bonus spends nothing.
    // If the payment fails, price and blocks stay as they were.
    if (offer.isBlocked || !BattleWallet::Instance->SpendGold(offer.price)) return;
    _bonusBought = offer.isBlocked = true;
    BattleController::RememberBonus(offer.type, offer.price);
    // The price paid is recorded before this. RefreshButtons has to follow, since it carries the
    // new price into the offer that is still open and checks again whether the gold suffices.
    _currentBonusPrice = engine::ToInt(double(_currentBonusPrice) * GameManager::BONUS_PRICE_INCREASE_RATIO);
    RefreshButtons();
}

void RespawnOffers::OnMyTankRespawned() {
    // Reading and clearing the mark in one step keeps later respawns from running this again until
    // another purchase.
    if (!std::exchange(_bonusBought, false)) return;
    for (BonusBuyingInfo& offer : _bonuses) offer.isBlocked = false;
    RefreshButtons();
}
