/*
 * Adds a lot for the profile's flash sale to the gold or silver row and takes it out when the time
 * is up. CheckFlashSale creates the lot, OnFrame feeds its timer and RemoveLot undoes the
 * insertion. They share _saleLot: while it is set, no second lot is made.
 */
#include "game/features/hangar/bank/BankFlashSale.h"

#include "game/common/localization/Clock.h"
#include "game/features/hangar/bank/Bank.h"
#include "game/features/hangar/bank/BankLot.h"
#include "game/state/catalogue/products/BankData.h"
#include "game/state/config/ServerClock.h"
#include "game/state/profile/ProfileInfo.h"

using Novaru::Core::Prices::Common::PriceCurrency;

COMPONENT(BankFlashSale, _bank, _bankLotFlashSalePrefab);

void BankFlashSale::CheckFlashSale() {
    _flashSaleUnibillId = _profileInfo->flashSale["id"].StringOr("");
    _flashSaleEndtime = {_profileInfo->flashSale["lifetimeEnd"].DoubleOr(0)};
    const BankData::Item item = _bankData->Find(_flashSaleUnibillId);
    // The usual lot of the product must exist, because the sale lot copies its look from it.
    if (!item || !item->bankLot || _saleLot || _flashSaleEndtime <= ServerClock::CorrectedCurrentTimeStamp()) return;

    _currency = _flashSaleUnibillId.contains("silver") ? PriceCurrency::Silver : PriceCurrency::Gold;
    _saleLot = &_bank->CreateLot(_bankLotFlashSalePrefab, _currency, _flashSaleUnibillId);
    _saleLot->Copy(*item->bankLot->Get<BankLot>());
    Bank::Frames& row = _bank->RowOf(_currency);
    row.insert(row.begin(), &_saleLot->Owner());
    _bank->FramesReposition(row, _bank->ScrollAreaOf(_currency));
}

void BankFlashSale::OnFrame() {
    if (!_saleLot) return;
    // A difference of 0 still shows on the timer; the lot goes once the number is negative.
    const int secondsLeft = engine::ToInt(_flashSaleEndtime - ServerClock::CorrectedCurrentTimeStamp());
    if (secondsLeft < 0) RemoveLot();
    else _saleLot->SetTimerValue(Clock::GetTimerString(secondsLeft));
}

void BankFlashSale::RemoveLot() {
    // Emptying _saleLot first stops OnFrame from using the lot. The frame leaves the row before it
    // is destroyed, so the row keeps no reference to it.
    engine::SceneObject& frame = std::exchange(_saleLot, {})->Owner();
    Bank::Frames& row = _bank->RowOf(_currency);
    std::erase_if(row, [&frame](const auto& each) { return each.Get() == &frame; });
    _bank->FramesReposition(row, _bank->ScrollAreaOf(_currency));
    frame.Destroy();
}
