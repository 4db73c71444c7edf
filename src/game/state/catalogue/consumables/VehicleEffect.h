#pragma once
#include "game/state/catalogue/bonuses/BonusType.h"
#include "game/state/catalogue/consumables/ConsumableEnums.h"

/// The picture of an effect that no consumable gives its own.
NAMED_ENUM(IEIcon, std::int32_t, None, Bonus_Attack, Bonus_ROF, Boost, Landmine, Missile);

/// Changes one parameter of a unit for a while. Its times are seconds by the realtime service's clock.
class VehicleEffect {
public:
    using BonusType = Novaru::Core::Enums::BonusType;
    using ModifierType = Novaru::Core::Consumables::Common::ModifierType;
    using ParameterType = Novaru::Core::Consumables::Common::EffectDataParameterType;

    VehicleEffect() = default;
    /// An id below 1 is replaced by a new one.
    VehicleEffect(int id, ParameterType type, ModifierType modType, float value, float duration, double startTime,
                  BonusType source, IEIcon icon, int consumableId);
    /// As the options describe it: it has neither id nor start yet. Throws for anything but an object.
    VehicleEffect(const engine::Json& dictionary, BonusType source, int consumableId);

    /// Ids begin anew with each battle.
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
    /// -1 when no consumable gave it.
    int ConsumableId() const { return _consumableId; }
    IEIcon Icon() const { return _icon; }
    std::string IconName() const;
    /// Effects with the same one share a cell of the battle's panel, and extend each other.
    int UI_Id() const;

    float Duration() const { return _duration; }
    void SetDuration(float duration);
    double StartTime() const { return _startTime; }
    void SetStartTime(double startTime);
    double EndTime() const { return _endTime; }
    void SetEndTime(double endTime) { _endTime = endTime; }
    /// One without a duration acts once and for good.
    bool MustBeReturned() const { return _duration > 0; }

    /// What becomes of a parameter under the effect; inverted, when the effect ends.
    float GetAffectedValue(float value, bool inverted);
    /// For the player: "Speed: +25%".
    std::string BonusString() const;
    std::string ToString() const;

private:
    int _id = 0;
    ParameterType _type = ParameterType::None;
    ModifierType _modType = ModifierType::Sum;
    float _modifierValue = 0;
    float _storedValue = 0;  // what a fixed value replaced
    BonusType _source = BonusType::None;
    IEIcon _icon = IEIcon::None;
    int _consumableId = -1;
    float _duration = 0;
    double _startTime = 0, _endTime = 0;
};
