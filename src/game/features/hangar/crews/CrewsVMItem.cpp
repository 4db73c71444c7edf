#include <cmath>

#include "game/common/localization/Clock.h"
#include "game/common/prices/CrewPrices.h"
#include "game/features/hangar/crews/CrewsManager.h"
#include "game/features/hangar/crews/CrewsVM.h"
#include "game/state/catalogue/crews/CrewsExtensions.h"
#include "game/state/config/sections/shops/CrewsGroup.h"

namespace Novaru::Core::Crews::Views {

using namespace CrewsExtensions;
using enum CrewFlags;

namespace {

// A wait gets a countdown once fewer seconds than these are left.
constexpr int DISCOUNT_TIMER_ACTIVATION_TIME = 10 * Clock::MINUTE_SECONDS;
constexpr int SERVICE_TIMER_ACTIVATION_TIME = Clock::DAY_SECONDS + 10 * Clock::MINUTE_SECONDS;
constexpr int NEXT_LEVEL_DELIVERY_TIMER_ACTIVATION_TIME = SERVICE_TIMER_ACTIVATION_TIME;

std::int64_t RoundedUp(double seconds) { return engine::ToInt<std::int64_t>(std::ceil(seconds)); }

float ShareLeft(std::int64_t left, std::int64_t whole) {
    return whole > 0 ? engine::Clamp01(float(left) / float(whole)) : 0;
}

}  // namespace

CrewsVM::Item::Item(CrewsVM& crewsVM, std::shared_ptr<const CrewInfo> info) : _crewsVM(crewsVM) {
    State = {.Name = info->CrewName,
             .Rank = int(info->TypeOfCrew),
             .AvailabilityLevel = info->AvailabilityLevel(),
             .IconIndex = info->HangarShopItemSprite(),
             .Discount = info->DiscountVal()};
    Info = std::move(info);
}

void CrewsVM::Item::Update() {
    UpdateFlags();
    UpdateTimerFlags();
    UpdateState();
    SendEvent(true);
}

void CrewsVM::Item::SendEvent(bool isGlobal) {
    UpdateStateEvent.Raise(Flags, State);
    if (isGlobal && HasAny(Flags, Selected)) _crewsVM.UpdateStateEvent.Raise(Flags, State);
}

/// Reads the clock instead of counting ticks, which stand still while the application is paused.
void CrewsVM::Item::Tick(GameTimeStamp currentTimeStamp) {
    if (!HasAny(Flags, Waitings)) return;
    const std::pair before(Flags, TimerFlags);
    UpdateFlags();
    UpdateTimerFlags();
    UpdateState();
    if (before != std::pair(Flags, TimerFlags)) return SendEvent(true);
    if (TimerFlags == None) return;
    TickStateEvent.Raise(TimerFlags, State, currentTimeStamp);
    if (HasAny(Flags, Selected)) _crewsVM.TickStateEvent.Raise(TimerFlags, State, currentTimeStamp);
}

// ---- flags

void CrewsVM::Item::UpdateFlags() {
    const bool isOwned = Upgrades && !IsServiceTimeOver(*Upgrades);
    Flags = Flags & Selected;
    Add(Flags, ForInstalledUnit, IsForInstalledUnit(*Info));
    Add(Flags, Purchased, isOwned);
    Add(Flags, Special, Info->IsSpecial());
    Add(Flags, Hidden, Info->IsHidden());
    if (!isOwned && HasAny(Flags, NotForShop)) return;

    Add(Flags, ComingSoon, Info->IsComingSoon());
    Add(Flags, NotAvailableByLevel, !isOwned && Info->LockCondition());  // a kit's crew serves at any level
    if (HasAny(Flags, ComingSoon | NotAvailableByLevel)) return;
    if (isOwned) AddOwnedFlags(*Upgrades);
    else AddOfferFlags();
}

void CrewsVM::Item::AddOwnedFlags(const CrewUpgrades& upgrades) {
    const int installedId = _crewsVM._crewsManager->Profile().InstalledCrewID();
    Add(Flags, Installed, HasAny(Flags, ForInstalledUnit) && installedId == Info->Id());
    Add(Flags, Temporary, upgrades.IsTemporary());
    Add(Flags, UpgradedMaximally, IsCrewUpgradedMaximally(upgrades));
    Add(Flags, WaitingNextLevel, upgrades.LevelUpDeliveryRemainingTimeInSecondsFloat() > 0);
    Add(Flags, WaitingServiceTimeEnd, GetSecondsServiceTime(upgrades) > 0);
}

void CrewsVM::Item::AddOfferFlags() {
    Add(Flags, ForVip, Info->IsForVip());
    if (!HasAny(Flags, ForInstalledUnit)) return;
    Add(Flags, WaitingDiscountEnd, Info->HasActiveDiscount());
    Add(Flags, Temporary, Info->IsTemporary());
}

void CrewsVM::Item::UpdateTimerFlags() {
    TimerFlags = None;
    Add(TimerFlags, WaitingDiscountEnd, Flags,
        [this] { return Info->Discount->DiscountTimeRemain() < DISCOUNT_TIMER_ACTIVATION_TIME; });
    Add(TimerFlags, WaitingNextLevel, Flags, [this] {
        return Upgrades->LevelUpDeliveryRemainingTimeInSecondsCeilingInt() < NEXT_LEVEL_DELIVERY_TIMER_ACTIVATION_TIME;
    });
    Add(TimerFlags, WaitingServiceTimeEnd, Flags,
        [this] { return GetSecondsServiceTime(*Upgrades) < SERVICE_TIMER_ACTIVATION_TIME; });
}

// ---- figures

void CrewsVM::Item::UpdateState() {
    if (Upgrades && HasAny(Flags, Purchased)) UpdateOwnedState(*Upgrades);
    else UpdateOfferState();
}

void CrewsVM::Item::UpdateOwnedState(const CrewUpgrades& upgrades) {
    State.Level = GetActualLevel(upgrades);
    State.ServiceTimeProgress = State.NextLevelDeliveryProgress = 0;
    if (HasAny(Flags, WaitingServiceTimeEnd)) {
        State.ServiceTime = RoundedUp(GetSecondsServiceTime(upgrades));
        State.ServiceMaxTime = engine::ToInt<std::int64_t>(GetSecondsServiceTime(*Info));
        State.ServiceTimeProgress = ShareLeft(State.ServiceTime, State.ServiceMaxTime);
    }
    if (!HasAny(Flags, WaitingNextLevel)) {
        State.NextLevelPrice = Info->GetPriceForNextUpgrade(GetNextActualLevel(upgrades));
        return;
    }
    const float minutes =
        CrewPrices::TrainingMinutes(_crewsVM._crewsManager->Data()->InventionTimes, upgrades.AwaitedLevel);
    State.NextLevelDeliveryTime = RoundedUp(GetSecondsDeliveryTimeNextLevel(upgrades));
    State.NextLevelDeliveryMaxTime = RoundedUp(minutes * Clock::MINUTE_SECONDS);
    State.NextLevelDeliveryProgress = ShareLeft(State.NextLevelDeliveryTime, State.NextLevelDeliveryMaxTime);
    State.DeliveryNextLevelPrice = upgrades.GetQuickDeliveryPrice();
}

void CrewsVM::Item::UpdateOfferState() {
    State.Price = GetActualPrice(*Info);
    State.ServiceTime = RoundedUp(GetSecondsServiceTime(*Info));
    if (HasAny(Flags, WaitingDiscountEnd)) State.DiscountPrice = GetActualDiscountPrice(*Info);
    if (HasAny(TimerFlags, WaitingDiscountEnd)) State.DiscountTime = Info->Discount->DiscountTimeRemain();
}

}  // namespace Novaru::Core::Crews::Views
