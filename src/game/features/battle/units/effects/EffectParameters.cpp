/*
 * Applies effects to a unit's parameters and takes them back, through one table that pairs each
 * parameter type with its getter, its setter and the key under which it is published.
 * ApplyToVehicle reads the value, writes the changed one and returns the difference it finds.
 * UndoOnVehicle subtracts that difference, or inverts the effect's formula when no difference is
 * known. Both do nothing for a type that is not in the table or that this client may not change.
 */
#include "game/features/battle/units/effects/EffectParameters.h"

#include "game/features/battle/units/VehicleController.h"
#include "game/features/events/Dispatcher.h"

using Type = VehicleEffect::ParameterType;
using Modifier = VehicleEffect::ModifierType;
using Unit = VehicleController;
using Key = Unit::StatisticKey;

namespace {
// Reads and writes go through double, so whole and fractional parameters share one path. Plain
// function pointers let the table be constexpr.
struct Parameter {
    Type type;
    std::optional<Key> key;  // none if the owner does not publish it
    bool isWhole;
    double (*read)(const Unit& unit);
    void (*write)(Unit& unit, double value);
};

// The getter's return type decides whether the parameter is whole. std::invoke accepts member
// functions and the free setters below alike.
template <auto Get, auto Set> constexpr Parameter Describe(Type type, std::optional<Key> key) {
    constexpr bool IS_WHOLE = std::integral<std::invoke_result_t<decltype(Get), const Unit&>>;
    return {type, key, IS_WHOLE, [](const Unit& unit) { return double(std::invoke(Get, unit)); },
            [](Unit& unit, double value) {
                // A fractional value that is not finite as a float is dropped, and the parameter
                // stays as it was.
                if constexpr (IS_WHOLE) std::invoke(Set, unit, engine::ToInt(value));
                else if (std::isfinite(float(value))) std::invoke(Set, unit, float(value));
            }};
}

/// Only a hit kills, and only a respawn revives.
void SetLivingArmor(Unit& unit, int armor) {
    if (unit.IsDead()) return;
    // An effect leaves at least 1 armor: 30 less 50 gives 1, not a death.
    unit.SetArmor(std::max(armor, 1));
    Dispatcher::Send(EventId::TankHealthChanged, EventInfo_II(unit.PlayerId(), unit.Armor()));
}

void SetLivingMaxArmor(Unit& unit, int maxArmor) { unit.SetMaxArmor(maxArmor == 0 ? 1 : maxArmor); }

constexpr Parameter PARAMETERS[] = {
    Describe<&Unit::Armor, SetLivingArmor>(Type::Armor, Key::Health),
    Describe<&Unit::MaxArmor, SetLivingMaxArmor>(Type::MaxArmor, Key::MaxArmor),
    Describe<&Unit::Attack, &Unit::SetAttack>(Type::Attack, Key::Attack),
    Describe<&Unit::Speed, &Unit::SetSpeed>(Type::Speed, Key::Speed),
    Describe<&Unit::ROF, &Unit::SetROF>(Type::RoF, Key::RoF),
    Describe<&Unit::Regeneration, &Unit::SetRegeneration>(Type::Regeneration, Key::Regen),
    Describe<&Unit::IRCMROF, &Unit::SetIRCMROF>(Type::IRCMRoF, std::nullopt),
    Describe<&Unit::TakenDamageRatio, &Unit::SetTakenDamageRatio>(Type::TakenDamageRatio, Key::DamageRatio),
    Describe<&Unit::Shield, &Unit::SetShield>(Type::Shield, Key::Shield),
};

// RocketAttack, for one, has no row, so effects on it find null and change nothing.
const Parameter* Find(Type type) {
    const Parameter* found = std::ranges::find(PARAMETERS, type, &Parameter::type);
    return found == std::end(PARAMETERS) ? nullptr : found;
}

/// Null if effects do not change that parameter on this client.
const Parameter* FindChangeable(const Unit& unit, Type type) {
    const Parameter* parameter = Find(type);
    // A copy of the unit leaves published parameters to the owner. One without a key must be
    // changed by each client for itself.
    return parameter && (unit.IsMine() || !parameter->key) ? parameter : nullptr;
}

void Change(Unit& unit, const Parameter& parameter, double value) {
    parameter.write(unit, value);
    if (!parameter.key) return;
    // The setter may limit or refuse the value, so what is published is read back from the unit.
    const double stored = parameter.read(unit);
    // The property keeps the parameter's own type, int or float.
    if (parameter.isWhole) unit.SetCustomProperties(*parameter.key, int(stored));
    else unit.SetCustomProperties(*parameter.key, float(stored));
}

// A factor of 0.25 on 40 armor out of 200 adds 50 and gives 90.
double Affected(const Unit& unit, VehicleEffect& effect, double value) {
    // A factor on the armor heals by that share of the maximum.
    if (effect.Type() == Type::Armor && effect.ModType() == Modifier::Product)
        return value + effect.GetAffectedValue(float(unit.MaxArmor()), false);
    // A bot's ratio of 0 counts as 1.
    if (effect.Type() == Type::TakenDamageRatio && value == 0) value = 1;
    return effect.GetAffectedValue(float(value), false);
}
}  // namespace

float EffectParameters::GetParameterForCalc(const Unit& unit, Type type) {
    if (type == Type::RocketAttack) return float(unit.RocketAttack());
    const Parameter* parameter = Find(type == Type::Armor ? Type::MaxArmor : type);
    return parameter ? float(parameter->read(unit)) : 0;
}

std::optional<double> EffectParameters::ApplyToVehicle(Unit& unit, VehicleEffect effect) {
    const Parameter* parameter = FindChangeable(unit, effect.Type());
    if (!parameter) return std::nullopt;
    const double before = parameter->read(unit);
    Change(unit, *parameter, Affected(unit, effect, before));
    // The real change is returned, not the intended one. If 30 armor should lose 50 and stops at
    // 1, this is -29, and the undo adds 29 again.
    return parameter->read(unit) - before;
}

void EffectParameters::UndoOnVehicle(Unit& unit, VehicleEffect effect, std::optional<double> added) {
    const Parameter* parameter = FindChangeable(unit, effect.Type());
    if (!parameter) return;
    const double value = parameter->read(unit);
    // Subtracting lets overlapping effects end in any order. A speed of 10 gains 5 from a factor
    // of 1.5, then 2 from another effect; when the first ends, 17 becomes 12.
    if (added) return Change(unit, *parameter, value - *added);

    // The last master has applied it to this bot, so only its formula is known here.
    if (effect.Type() == Type::Armor || effect.ModType() == Modifier::Fixed) return;
    // Inverting a factor can land just beside a whole number, so whole parameters are rounded
    // before they are written.
    const double before = effect.GetAffectedValue(float(value), true);
    Change(unit, *parameter, parameter->isWhole ? std::round(before) : before);
}
