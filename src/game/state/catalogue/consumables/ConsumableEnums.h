#pragma once
#include "engine/Engine.h"

namespace Novaru::Core::Consumables::Common {

/// Whom a consumable acts on.
NAMED_ENUM(ConsumableTargetType, std::int32_t, None, Friend, Enemy);
/// How a value changes a parameter.
NAMED_ENUM(ModifierType, std::int32_t, Sum, Product, Fixed);
/// The parameter of a unit that an effect changes.
NAMED_ENUM(EffectDataParameterType, std::int32_t, None, Armor, MaxArmor, Attack, Speed, RoF, Regeneration, RocketAttack,
           IRCMRoF, TakenDamageRatio, Shield);
/// The parameter from which a thrown or placed object takes its power.
NAMED_ENUM(ItemDataPowerParameterType, std::int32_t, None, Armor, Count, Damage, RoF, Speed, RocketDamage, IRCMRoF,
           Magazine, ReloadTime);
/// The unit, owner or target, whose parameter gives an object its power.
NAMED_ENUM(DamageCalcContext, std::int32_t, None, Owner, Target);
/// Whether the effects act on the unit or on the placed object.
NAMED_ENUM(EffectsContext, std::int32_t, Unit, Consumable);

}  // namespace Novaru::Core::Consumables::Common
