#pragma once
#include "game/common/data/JsonPrefs.h"
#include "game/common/prices/SimplePrice.h"
#include "game/state/catalogue/consumables/ConsumableEnums.h"

namespace Novaru::Core::Consumables::Common {

/// One effect of a consumable.
struct ConsumableInfoEffectsData {
    /// Throws for anything but an object.
    ConsumableInfoEffectsData(const engine::Json& dictionary, float duration);

    EffectDataParameterType type;
    ModifierType modType;
    float modifierValue;
    float duration;
};

/// The object that a consumable throws or places.
struct ConsumableInfoItemData {
    /// Reads the "item" of a consumable's dictionary; without one, all members keep their defaults.
    explicit ConsumableInfoItemData(const engine::Json& consumable);

    bool isEnabled = false;
    float range = 0, radius = 0;
    float activationRadius = 0, activationTime = 0;
    float interceptionProbability = 0, flightDistance = 0, flightSpeed = 0, captureTime = 0;
    float powerValue = 0;
    DamageCalcContext powerContext = DamageCalcContext::None;
    ItemDataPowerParameterType powerParameter = ItemDataPowerParameterType::None;
    ModifierType powerModifier = ModifierType::Sum;
};

/// A consumable as the options describe it. Missing values are logged and keep their defaults.
struct ConsumableInfoCommon {
    explicit ConsumableInfoCommon(const engine::Json& dictionary);
    explicit ConsumableInfoCommon(const JsonPrefs& prefs);

    static std::vector<ConsumableInfoEffectsData> GetConsumableInfoEffectsList(const engine::Json& dictionary,
                                                                               float duration);

    int id = 0;
    int availabilityLevel = 0;
    int countToBuy = 0;
    int maxInBattle = 0;
    int lifetime = 0;
    int position = 0;
    bool isHidden = false, isVip = false, isSpecial = false, isSuperWeapon = false, isTutorial = false;
    std::string name;
    std::string iconName;
    std::string localizationKey;
    std::string prefabName;
    float firstDelay = 0.01f;
    float reloadTime = 0;
    float duration = 0;
    ConsumableTargetType targetType = ConsumableTargetType::None;
    EffectsContext effectsContext = EffectsContext::Unit;
    std::optional<Prices::Common::SimplePrice> price;
    ConsumableInfoItemData ItemData;
    std::vector<ConsumableInfoEffectsData> EffectsDataList;

private:
    bool ReadRequiredValues(const engine::Json& dictionary);
};

}  // namespace Novaru::Core::Consumables::Common
