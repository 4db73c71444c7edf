#pragma once
#include "game/common/prices/SimplePrice.h"
#include "game/state/catalogue/consumables/VehicleEffect.h"

/// A consumable: an item that a player takes into battle and uses up. Times are in seconds.
class ConsumableInfo {
public:
    using SimplePrice = Novaru::Core::Prices::Common::SimplePrice;
    using TargetType = Novaru::Core::Consumables::Common::ConsumableTargetType;
    static constexpr float MIN_FIRST_DELAY = 0.01f;

    /// Reads a consumable, on any thread. It costs its base price until UpdatePrice is called.
    explicit ConsumableInfo(const engine::Json& dictionary);

    /// Whether the consumable needs VIP; false for an unknown id.
    static bool IsVip(int consumableId);

    const SimplePrice& Price() const { return _price; }
    void SetPrice(const SimplePrice& price) { _price = price; }
    /// Prices rise with the player's experience, where the rules say so.
    void UpdatePrice();

    int AvailabilityLevel() const { return _availabilityLevel; }
    bool IsHidden() const { return _isHidden; }
    bool IsEnabledByVipStatus() const;
    std::string GetIcon(bool withFrame) const { return withFrame ? IconWithFrame() : icon; }
    std::string IconWithFrame() const;
    std::string LocalizedDescription() const;

    int id = 0;
    int position = 0;
    std::string name;
    std::string icon;
    TargetType target = TargetType::None;
    TargetType targetType = TargetType::None;
    int countToBuy = 0;
    int maxInBattle = 0;
    float firstDelay = 0;  // after a spawn
    float reloadTime = 0;
    float duration = 0;
    std::vector<VehicleEffect> effects;

    // The object that is thrown or placed, if there is one.
    std::string prefabName;
    float radius = 0;
    float range = 0;
    float activationTime = 0;
    float activationRadius = 0;
    Novaru::Core::Consumables::Common::DamageCalcContext powerContext{};
    Novaru::Core::Consumables::Common::ModifierType powerModifier{};
    Novaru::Core::Consumables::Common::EffectDataParameterType powerParameter{};
    float powerValue = 0;

private:
    bool ReadRequiredValues(const engine::Json& dictionary);
    void LoadEffects(const engine::Json& list);
    void ReadItem(const engine::Json& dictionary);

    SimplePrice _basePrice, _price;
    int _availabilityLevel = 0;
    bool _isHidden = false;
    bool _isVip = false;
};
