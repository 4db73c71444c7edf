#pragma once
#include "game/state/catalogue/bonuses/BonusType.h"
#include "game/state/catalogue/consumables/ConsumableEnums.h"

/// The icon of an effect whose consumable supplies none.
NAMED_ENUM(IEIcon, std::int32_t, None, Bonus_Attack, Bonus_ROF, Boost, Landmine, Missile);

/// Changes one parameter of a unit for a while. Its times are seconds by the realtime service's clock.
class VehicleEffect {
public:
    using BonusType = Novaru::Core::Enums::BonusType;
    using ModifierType = Novaru::Core::Consumables::Common::ModifierType;
    using ParameterType = Novaru::Core::Consumables::Common::EffectDataParameterType;

    VehicleEffect() = default;
    /// Creates an effect. An id below 1 is replaced by a newly generated one.
    VehicleEffect(int id, ParameterType type, ModifierType modType, float value, float duration, double startTime,
                  BonusType source, IEIcon icon, int consumableId);
    /// Reads an effect from the options, without id or start time. Throws unless the JSON is an object.
    VehicleEffect(const engine::Json& dictionary, BonusType source, int consumableId);

    /// Resets the id generator; called for each battle.
    static void Init();
    static int GetNewId();
    static Novaru::Core::Consumables::Common::ItemDataPowerParameterType ConvertToPowerParameterType(
        ParameterType type);

    int Id() const { return _id; }
    void SetId(int id) { _id = id; }
    ParameterType Type() const { return _type; }
    ModifierType ModType() const { return _modType; }
    float ModValue() const { return _modifierValue; }
    BonusType Source() const { return _source; }
    void SetSource(BonusType source) { _source = source; }
    /// The consumable that caused the effect, or -1.
    int ConsumableId() const { return _consumableId; }
    IEIcon Icon() const { return _icon; }
    std::string IconName() const;
    /// The effect's cell in the battle's panel. Effects with the same id share the cell and extend each other.
    int UI_Id() const;

    float Duration() const { return _duration; }
    void SetDuration(float duration);
    double StartTime() const { return _startTime; }
    void SetStartTime(double startTime);
    double EndTime() const { return _endTime; }
    void SetEndTime(double endTime) { _endTime = endTime; }
    /// Whether the effect is undone when it ends. An effect without a duration is applied once and is permanent.
    bool MustBeReturned() const { return _duration > 0; }

    /// Applies the effect to a parameter's value; with `inverted`, undoes it.
    float GetAffectedValue(float value, bool inverted);
    /// The description shown to the player, such as "Speed: +25%".
    std::string BonusString() const;
    std::string ToString() const;

private:
    int _id = 0;
    ParameterType _type = ParameterType::None;
    ModifierType _modType = ModifierType::Sum;
    float _modifierValue = 0;
    float _storedValue = 0;  // the value to restore after a fixed-value effect
    BonusType _source = BonusType::None;
    IEIcon _icon = IEIcon::None;
    int _consumableId = -1;
    float _duration = 0;
    double _startTime = 0, _endTime = 0;
};
