/*
 * Routes battle effects from dispatcher events to the UnitEffects part of the unit that an event
 * names. A request must pass MayRequest and Admits before it is applied; an apply event must pass
 * Admits and FixateEffect, and then gains a cell if the panel belongs to that unit. A cancel event
 * removes the cell first and the effect after it. Bonuses bought for the respawn take a path of
 * their own, through a routine that applies and charges them together. Between these events,
 * OnFrame keeps the cells' timers in step with the effects' end times.
 */
#include "game/common/logging/Log.h"
#include "game/features/battle/core/BattleController.h"
#include "game/features/battle/core/StaticContainer.h"
#include "game/features/battle/hud/effects/IECell.h"
#include "game/features/battle/hud/effects/IEPanel.h"
#include "game/features/battle/units/VehicleController.h"
#include "game/features/battle/units/effects/BonusUse.h"
#include "game/features/battle/units/effects/UnitEffects.h"
#include "game/features/events/Dispatcher.h"
#include "game/features/report/BattleServer.h"
#include "game/state/catalogue/consumables/ConsumableInfo.h"
#include "game/state/config/GameData.h"
#include "realtime/Client.h"

using engine::On;
using Novaru::Core::Analysis::Log;
using Novaru::Core::Enums::BonusType;
using Modifier = VehicleEffect::ModifierType;
using Parameter = VehicleEffect::ParameterType;
using TargetType = ConsumableInfo::TargetType;

namespace {
// Lower numbers run earlier, so handlers of ItemTaken subscribed at 0 or 1 come before the one in
// this component.
constexpr int ITEM_PRIORITY = 2;
// Both factors multiply the parameter: 1.2 adds a fifth to the rate of fire, 1.5 adds half to the
// attack.
constexpr float BONUS_SECONDS = 30, RELOAD_BONUS_FACTOR = 1.2f, ATTACK_BONUS_FACTOR = 1.5f;

// Reload becomes a rate-of-fire effect; each other bonus type falls through to attack, with the
// attack icon. A further type therefore needs its own branch here, or it would be applied as an
// attack bonus.
VehicleEffect EffectOf(const AfterRespawnBonus& bonus) {
    const bool isReload = bonus.bonusType == BonusType::Reload;
    return VehicleEffect(0, isReload ? Parameter::RoF : Parameter::Attack, Modifier::Product,
                         isReload ? RELOAD_BONUS_FACTOR : ATTACK_BONUS_FACTOR, BONUS_SECONDS, 0, bonus.bonusType,
                         isReload ? IEIcon::Bonus_ROF : IEIcon::Bonus_Attack, -1);
}

// Refuses numbers that would spoil a unit's parameters for good: NaN, infinity, and a factor of 0,
// which no later division can undo. The two counts refuse enum fields holding a number that is
// none of the enumerators, which a cast lets through.
bool IsPossible(const VehicleEffect& effect) {
    return std::isfinite(effect.ModValue()) && std::isfinite(effect.EndTime()) &&
           !(effect.ModType() == Modifier::Product && effect.ModValue() == 0) &&
           std::ranges::count(engine::ValuesOf<Modifier>(), effect.ModType()) > 0 &&
           std::ranges::count(engine::ValuesOf<Parameter>(), effect.Type()) > 0;
}

bool HasEffect(const ConsumableInfo& consumable, const VehicleEffect& wanted) {
    // The end time, the UI id and the consumable id are left out, so effects that differ only in
    // these count as equal. The floats are compared exactly: a requested factor of 1.25 does not
    // match a listed 1.2.
    const auto values = [](const VehicleEffect& effect) {
        return std::tuple(effect.Type(), effect.ModType(), effect.ModValue(), effect.Duration(), effect.Source());
    };
    return std::ranges::count(consumable.effects, values(wanted), values) > 0;
}

// Null if the unit is not in the battle or has no such part, so each caller tests the result
// before using it.
UnitEffects* EffectsOf(int playerId) {
    const VehicleController* unit = BattleController::FindVehicle(playerId);
    return unit ? unit->FindPart<UnitEffects>() : nullptr;
}

/// The panel, if it shows that unit's effects.
IEPanel* PanelOf(int playerId) { return playerId == BattleController::MyPlayerId() ? &*IEPanel::Instance : nullptr; }
}  // namespace

/// Hands the battle's effects, pick-ups and bought bonuses to the units that they name, and keeps the effect panel.
class BattleEffects : public engine::Component {
protected:
    void OnWake() override {
        VehicleEffect::Init();
        Dispatcher::Subscribe(EventId::MyTankRespawned, On<&BattleEffects::OnMyTankRespawned>(this));
        Dispatcher::Subscribe(EventId::ItemTaken, On<&BattleEffects::OnItemTaken>(this), ITEM_PRIORITY);
        Dispatcher::Subscribe(EventId::ShellEffect, On<&BattleEffects::OnShellEffect>(this));
        Dispatcher::Subscribe(EventId::TankEffectRequest, On<&BattleEffects::OnEffectRequest>(this));
        Dispatcher::Subscribe(EventId::TankEffectApply, On<&BattleEffects::OnEffectApply>(this));
        Dispatcher::Subscribe(EventId::TankEffectCancelled, On<&BattleEffects::OnEffectCancelled>(this));
    }

    void OnFrame() override {
        UnitEffects* own = EffectsOf(BattleController::MyPlayerId());
        if (!own || !BattleController::PlayerInBattle()) return;
        for (const auto& [id, held] : own->Effects())
            if (IECell* cell = IEPanel::Instance->GetCell(held.effect.UI_Id()))
                cell->SetTimer(engine::CeilToInt(held.effect.EndTime() - _client->Time()));
    }

private:
    /// Waits until the respawn has emptied the panel. A bonus is charged only now: whose battle ends before he is back
    /// has nothing from it.
    engine::Routine ApplyBoughtBonuses() {
        co_await engine::EndOfFrame();
        UnitEffects* effects = EffectsOf(BattleController::MyPlayerId());
        // Checked after the wait, since the unit or the battle may have gone meanwhile. Leaving
        // before the bonuses are taken means that none is applied or charged.
        if (!effects || BattleController::IsBattleFinished()) co_return;
        for (const AfterRespawnBonus& bonus : BattleController::TakeAfterRespawnBonuses()) {
            effects->ApplyEffect(EffectOf(bonus));
            _battleServer->BuyRespawnBonus(bonus.bonusType, bonus.price);
        }
    }

    void OnMyTankRespawned() { ApplyBoughtBonuses(); }

    // Does nothing if the taker has left or his unit has no ability to use bonuses.
    void OnItemTaken(const PickUpEvent& item) {
        const VehicleController* taker = BattleController::FindVehicle(item.playerId);
        if (auto* bonusUse = taker ? taker->FindPart<IBonuseUseAbility>() : nullptr)
            bonusUse->TakeBonus(BonusType(item.bonusType), item.amount);
    }

    // Only the client whose player is hit acts on a shell's effect, and it goes through the same
    // checks as a request.
    void OnShellEffect(const EffectEvent& event) {
        if (event.playerId == BattleController::MyPlayerId()) OnEffectRequest(event);
    }

    void OnEffectRequest(const EffectEvent& event) {
        UnitEffects* effects = EffectsOf(event.playerId);
        // The unit is tested first, so a request for one that is absent is dropped without a log
        // entry. MayRequest then runs before the body of Admits, which handles both kinds of
        // refusal.
        if (effects && Admits(event, MayRequest(event))) effects->ApplyEffect(event.effect);
    }

    /// Accepts a request of another player only for an effect that a consumable of the catalogue has, and only on the
    /// side, friends or enemies, at which that consumable is aimed.
    bool MayRequest(const EffectEvent& event) const {
        const std::optional<int> sender = Dispatcher::RemoteSender();
        // No remote sender means that the event was raised on this client, which needs no
        // catalogue check.
        if (!sender) return true;
        const ConsumableInfo* consumable = _gameData->consumableInfos.Find(event.effect.ConsumableId());
        if (!consumable || consumable->targetType == TargetType::None || !HasEffect(*consumable, event.effect))
            return false;
        // Stands after the catalogue check, so the master too can request only listed effects; he
        // is merely excused from the test of sides.
        if (sender == _client->CurrentRoom()->MasterClientId()) return true;  // he also acts for the bots
        const VehicleController* user = BattleController::FindVehicle(*sender);
        // One comparison serves both sides: a friend passes with Friend, a foe with any other
        // type, and the mixed pairs fail. The target's unit was found before this call, so only
        // the sender's can be missing.
        return user && StaticContainer::AreFriends(user, BattleController::FindVehicle(event.playerId)) ==
                           (consumable->targetType == TargetType::Friend);
    }

    void OnEffectApply(const EffectEvent& event) {
        UnitEffects* effects = EffectsOf(event.playerId);
        // FixateEffect comes last because it changes the unit. If it reports failure, no cell is
        // added.
        if (!effects || !Admits(event) || !effects->FixateEffect(event.effect)) return;
        if (IEPanel* panel = PanelOf(event.playerId)) panel->AddCell(event.effect.UI_Id(), event.effect.IconName());
    }

    void OnEffectCancelled(const EffectEndEvent& event) {
        UnitEffects* effects = EffectsOf(event.playerId);
        const auto* held = effects ? effects->Effects().Find(event.effectId) : nullptr;
        if (!held) return;
        // The cell is found through the held effect, so it has to go before TakeEffectAway, after
        // which the pointer must not be used. An id that is not held has already returned above,
        // which makes a repeated cancellation harmless.
        if (IEPanel* panel = PanelOf(event.playerId)) panel->RemoveCell(held->effect.UI_Id());
        effects->TakeEffectAway(event.effectId);
    }

    // Combines the caller's verdict with the check of the numbers. The exchange returns the old
    // flag, so only the first refusal is logged, however many follow.
    bool Admits(const EffectEvent& event, bool isAllowed = true) {
        if (isAllowed && IsPossible(event.effect)) return true;
        if (!std::exchange(_hasLoggedBadEffect, true))
            Log::Warning(this, fmt::format("An impossible effect on player {} was dropped", event.playerId));
        return false;
    }

    engine::Inject<::Http::BattleServer> _battleServer;
    engine::Inject<GameData> _gameData;
    engine::Inject<realtime::Client> _client;
    bool _hasLoggedBadEffect = false;
};

COMPONENT(BattleEffects);
