/*
 * Decides which effects a unit bears and keeps its table of them. On the owner, ApplyEffect and
 * the cancelling methods change nothing themselves but send an event to all clients. FixateEffect
 * and TakeEffectAway then do the work on the table, and EffectItself passes the change on to
 * EffectParameters. Each held entry remembers what was added, so that the same amount can be taken
 * back.
 */
#include "game/features/battle/units/effects/EffectKeeper.h"

#include "game/features/battle/units/VehicleController.h"
#include "game/features/battle/units/effects/EffectParameters.h"
#include "game/features/events/Dispatcher.h"

using Target = Dispatcher::EventTargetType;

namespace {
/// Compares only effects that change one parameter in the same way and in the same direction.
bool Outdoes(const VehicleEffect& held, const VehicleEffect& rival, double endOfRival) {
    using Modifier = VehicleEffect::ModifierType;
    if (held.Type() != rival.Type() || held.ModType() != rival.ModType() || held.ModType() == Modifier::Fixed)
        return false;
    // Strength is the distance from the value that changes nothing, 1 for a factor and 0 for a
    // sum. A held factor of 1.3 outdoes a rival of 1.2, as 0.3 exceeds 0.2, but never one of 0.8,
    // whose strength is negative.
    const float neutral = held.ModType() == Modifier::Product ? 1 : 0;
    const float strength = held.ModValue() - neutral, strengthOfRival = rival.ModValue() - neutral;
    if (strength == strengthOfRival) return held.EndTime() > endOfRival;
    return strength * strengthOfRival > 0 && std::abs(strength) > std::abs(strengthOfRival);
}
}  // namespace

void EffectKeeper::ApplyEffect(const VehicleEffect& effect) {
    if (!Bearer().IsMine() || HasBetterThan(effect)) return;
    // The copy gets its own id and start time, so one catalogue effect can be started many times
    // without being altered.
    VehicleEffect started = effect;
    started.SetId(VehicleEffect::GetNewId());
    started.SetStartTime(Bearer().NetworkTime());
    Dispatcher::Send(EventId::TankEffectApply, EventInfo_IE(Bearer().PlayerId(), started), Target::ToAll);
}

bool EffectKeeper::HasBetterThan(const VehicleEffect& effect) {
    const double now = Bearer().NetworkTime();
    // An effect that is not returned is never held back. The rival has not started yet, so its end
    // is reckoned from now.
    return effect.MustBeReturned() && std::ranges::any_of(Held(), [&](const auto& entry) {
               const VehicleEffect& held = entry.second.effect;
               return held.UI_Id() != effect.UI_Id() && held.EndTime() > now &&
                      Outdoes(held, effect, now + effect.Duration());
           });
}

// Effects of one source extend each other instead of adding up. If a held attack effect ends at
// 100 and the same source brings one that ends at 120, the held one now ends at 120 and the attack
// is not raised again.
bool EffectKeeper::FixateEffect(const VehicleEffect& effect) {
    CancelOverridden(effect);
    bool hasRelated = false, isParameterAffected = false;
    for (auto& [id, held] : Held()) {
        if (held.effect.UI_Id() != effect.UI_Id()) continue;
        // The later end wins, so a renewal never shortens an effect.
        held.effect.SetEndTime(std::max(held.effect.EndTime(), effect.EndTime()));
        hasRelated = true;
        isParameterAffected = isParameterAffected || held.effect.Type() == effect.Type();
    }
    // A source may affect several parameters. One that it does not affect yet is still changed,
    // though its other effects are already held.
    if (!isParameterAffected) EffectItself(effect, false);
    return !hasRelated && effect.MustBeReturned();
}

/// An effect replaces all the effects of another source that acts on the same parameter.
void EffectKeeper::CancelOverridden(const VehicleEffect& effect) {
    // A set, so that a source with several matching effects is cancelled only once.
    std::set<int> overridden;
    for (const auto& [id, held] : Held())
        if (held.effect.UI_Id() != effect.UI_Id() && held.effect.Type() == effect.Type())
            overridden.insert(held.effect.UI_Id());
    for (const int uiId : overridden) CancelAllEffectsForUI_ID(uiId);
}

void EffectKeeper::TakeEffectAway(int id) {
    // Passes a copy because EffectItself erases the entry that held points to. An id that is no
    // longer held does nothing.
    if (const HeldEffect* held = Held().Find(id)) EffectItself(VehicleEffect(held->effect), true);
}

void EffectKeeper::EffectItself(const VehicleEffect& effect, bool inverted) {
    if (!inverted) {
        const std::optional<double> added = EffectParameters::ApplyToVehicle(Bearer(), effect);
        if (effect.MustBeReturned()) Held().Set(effect.Id(), HeldEffect{effect, added});
        return;
    }
    const HeldEffect* held = Held().Find(effect.Id());
    // Read before the erasure, after which held points to nothing.
    const std::optional<double> added = held ? held->added : std::nullopt;
    Held().erase(effect.Id());
    EffectParameters::UndoOnVehicle(Bearer(), effect, added);
}

void EffectKeeper::CancelAllEffectsForUI_ID(int uiId) {
    CancelWhere([uiId](const VehicleEffect& effect) { return effect.UI_Id() == uiId; });
}

void EffectKeeper::CancelAllEffects() {
    CancelWhere([](const VehicleEffect&) { return true; });
}

void EffectKeeper::CancelEnded(bool sparesTypeNone) {
    // The time is taken once, so all effects are judged at the same moment. An end equal to now
    // counts as over, as it does in HasBetterThan.
    CancelWhere([sparesTypeNone, now = Bearer().NetworkTime()](const VehicleEffect& effect) {
        return effect.EndTime() <= now && !(sparesTypeNone && effect.Type() == VehicleEffect::ParameterType::None);
    });
}

void EffectKeeper::CancelWhere(const std::function<bool(const VehicleEffect&)>& isDue) {
    if (!Bearer().IsMine()) return;
    // The ids are gathered first, since a sent cancellation can erase entries from the table
    // during the walk.
    std::vector<int> effectsToCancel;
    for (const auto& [id, held] : Held())
        if (isDue(held.effect)) effectsToCancel.push_back(id);
    for (const int id : effectsToCancel)
        Dispatcher::Send(EventId::TankEffectCancelled, EventInfo_II(Bearer().PlayerId(), id), Target::ToAll);
}
