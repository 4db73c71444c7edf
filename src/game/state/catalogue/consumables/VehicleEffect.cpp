/*
 * Models a timed change to one unit parameter: it computes the changed value, undoes it again, and
 * supplies the icon, panel cell and text shown for it. Effects come either complete, with an id
 * and start time, or from JSON, in which case both have to be set later. The end time is derived
 * from start and duration by either setter. Ids come from one shared counter that Init resets.
 */
#include "game/state/catalogue/consumables/VehicleEffect.h"

#include "game/common/data/CollectionExtensions.h"
#include "game/common/localization/Localizer.h"
#include "game/common/logging/Log.h"
#include "game/state/catalogue/consumables/ConsumableInfo.h"
#include "game/state/config/GameData.h"

using namespace Novaru::Core::Consumables::Common;
using CollectionExtensions::ExtractOrDefault;
using engine::NameOf;
using Novaru::Core::Analysis::Log;

namespace {

// Offset that keeps the cells of consumables apart from those numbered by parameter type; see
// UI_Id.
constexpr unsigned FIRST_CONSUMABLE_UI_ID = 1000;

engine::PerRun<int> currentId;

// Tries the parameter's own key first, then the enumerator's name as a key, and finally returns
// that name untranslated. Speed looks for "BaseSpeed" and then "Speed"; Shield has no own key and
// starts with "Shield".
std::string TitleOf(EffectDataParameterType type) {
    using enum EffectDataParameterType;
    static const std::map<EffectDataParameterType, std::string> KEYS{
        {Armor, "BaseArmor"}, {Attack, "BaseAttack"}, {Speed, "BaseSpeed"}, {RoF, "BaseROF"}};
    const auto ownKey = KEYS.find(type);
    if (ownKey != KEYS.end() && Localizer::Instance->ContainsKey(ownKey->second))
        return Localizer::Instance->GetText(ownKey->second);
    const std::string name(NameOf(type));
    return Localizer::Instance->ContainsKey(name) ? Localizer::Instance->GetText(name) : name;
}

/// The relative change of the parameter; none for effects that are not shown in percent.
std::optional<float> ShareOf(EffectDataParameterType type, float modifierValue) {
    using enum EffectDataParameterType;
    // Armor's value already is the share, so 0.2 means +20 percent.
    if (type == Armor) return modifierValue;
    // These values are factors, so the share is the distance from 1: 1.25 gives 0.25, and 0.8
    // gives about -0.2.
    if (type == Attack || type == Speed || type == RoF || type == TakenDamageRatio) return modifierValue - 1;
    return std::nullopt;
}

}  // namespace

VehicleEffect::VehicleEffect(int id, ParameterType type, ModifierType modType, float value, float duration,
                             double startTime, BonusType source, IEIcon icon, int consumableId)
    : _id(id < 1 ? GetNewId() : id),
      _type(type),
      _modType(modType),
      _modifierValue(value),
      _source(source),
      _icon(icon),
      _consumableId(consumableId),
      _duration(duration) {
    // Called in the body because the end time needs _duration: a start of 100 and a duration of 10
    // end at 110.
    SetStartTime(startTime);
}

// Leaves id, start and end time at 0. The end time is first computed when SetDuration or
// SetStartTime is called.
VehicleEffect::VehicleEffect(const engine::Json& dictionary, BonusType source, int consumableId)
    : _type(ExtractOrDefault(dictionary, "parameter", ParameterType::None)),
      _modType(ExtractOrDefault(dictionary, "modifier", ModifierType::Sum)),
      _modifierValue(ExtractOrDefault(dictionary, "value", 0.f)),
      _source(source),
      _consumableId(consumableId),
      _duration(ExtractOrDefault(dictionary, "duration", 10.f)) {
    if (!dictionary.IsObject())
        throw std::invalid_argument(fmt::format("an effect of consumable {} is no object", consumableId));
}

void VehicleEffect::Init() { *currentId = 0; }

// Increments before returning, so the first id after Init is 1 and generated ids satisfy the
// constructor's rule that ids below 1 count as unset.
int VehicleEffect::GetNewId() { return ++*currentId; }

ItemDataPowerParameterType VehicleEffect::ConvertToPowerParameterType(ParameterType type) {
    switch (type) {
        case ParameterType::Armor: return ItemDataPowerParameterType::Armor;
        case ParameterType::Attack: return ItemDataPowerParameterType::Damage;
        case ParameterType::Speed: return ItemDataPowerParameterType::Speed;
        case ParameterType::RoF: return ItemDataPowerParameterType::RoF;
        case ParameterType::RocketAttack: return ItemDataPowerParameterType::RocketDamage;
        case ParameterType::IRCMRoF: return ItemDataPowerParameterType::IRCMRoF;
        // Only None is logged. MaxArmor, Regeneration, TakenDamageRatio and Shield have no
        // counterpart either, but give None silently.
        case ParameterType::None:
            Log::Error(fmt::format("Cannot convert {0} to any VehicleEffect.PowerParameterType", NameOf(type)));
            [[fallthrough]];
        default: return ItemDataPowerParameterType::None;
    }
}

std::string VehicleEffect::IconName() const {
    // Works before GameData exists and for effects without a known consumable: both fall back to
    // the name of _icon.
    const auto* consumable = GameData::Instance ? GameData::Instance->consumableInfos.Find(_consumableId) : nullptr;
    return consumable && !consumable->icon.empty() ? consumable->icon : std::string(NameOf(_icon));
}

int VehicleEffect::UI_Id() const {
    // Consumable 7 gets cell 1007, so its effects share one cell; effects of other sources share a
    // cell by parameter. The unsigned sum wraps without undefined behavior, so an id of -1 gives
    // 999.
    return _source == BonusType::Consumable ? int(FIRST_CONSUMABLE_UI_ID + unsigned(_consumableId)) : int(_type);
}

void VehicleEffect::SetDuration(float duration) {
    _duration = duration;
    // Overwrites an end time set through SetEndTime, as SetStartTime does too.
    _endTime = _startTime + _duration;
}

void VehicleEffect::SetStartTime(double startTime) {
    _startTime = startTime;
    _endTime = _startTime + _duration;
}

// Sum and Product are undone by arithmetic: +20 turns 100 into 120, and inverted turns 120 back
// into 100. Changes made to the parameter in between therefore survive. Fixed instead restores a
// remembered value, which is why the method is not const.
float VehicleEffect::GetAffectedValue(float value, bool inverted) {
    if (_modType == ModifierType::Sum) return inverted ? value - _modifierValue : value + _modifierValue;
    if (_modType == ModifierType::Product) return inverted ? value / _modifierValue : value * _modifierValue;
    if (_modType != ModifierType::Fixed) return _modifierValue;
    // Needs an earlier call without inverted on this same object; before that, the stored value is
    // 0. Each further application replaces the stored value.
    if (inverted) return _storedValue;
    _storedValue = value;
    return _modifierValue;
}

std::string VehicleEffect::BonusString() const {
    // Without it 1.2, which a float holds as 1.20000005, would round up to 21 percent.
    constexpr float FLOAT_NOISE = 1e-3f;
    const std::optional<float> share = ShareOf(_type, _modifierValue);
    // The sign is chosen here and the size comes from the absolute value, so rounding goes away
    // from zero for losses too: a share of -0.125 gives 12.499 after the noise is taken off, shown
    // as -13%.
    const std::string_view sign = !share ? "" : *share < 0 ? "-" : "+";
    return fmt::format("{0}: {1}{2}%", TitleOf(_type), sign,
                       engine::CeilToInt(std::abs(share.value_or(0)) * 100 - FLOAT_NOISE));
}

std::string VehicleEffect::ToString() const {
    return fmt::format("Effect: type:{0}, modT={1}, modVal={2}, dur={3}, endTime={4}, Source={5}, ConsumableId={6}",
                       NameOf(_type), NameOf(_modType), _modifierValue, _duration, _endTime, NameOf(_source),
                       _consumableId);
}
