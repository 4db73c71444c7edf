#pragma once

#include "game/state/catalogue/consumables/VehicleEffect.h"

class VehicleController;

/// The rules by which a unit's effects begin, extend or replace each other, and end. The owner decides; every client
/// keeps the same effects under the same ids.
class EffectKeeper {
public:
    struct HeldEffect {
        VehicleEffect effect;
        std::optional<double> added;  // to its parameter, by this client
    };
    using Table = engine::OrderedMap<int, HeldEffect>;

    /// On the owner: starts a copy of the effect now, on all clients. One that a better effect outdoes has no effect.
    void ApplyEffect(const VehicleEffect& effect);
    /// Whether the effect would replace one that is stronger, or as strong and lasts longer.
    bool HasBetterThan(const VehicleEffect& effect);
    /// Records and applies an effect that the owner has announced. True if it stays in force and needs a cell.
    bool FixateEffect(const VehicleEffect& effect);
    void TakeEffectAway(int id);
    virtual void EffectItself(const VehicleEffect& effect, bool inverted);

    // On the owner these announce the cancellations, upon which all clients take the effects away.
    void CancelAllEffectsForUI_ID(int uiId);
    void CancelAllEffects();

protected:
    ~EffectKeeper() = default;

    virtual VehicleController& Bearer() const = 0;
    virtual Table& Held() = 0;
    void CancelEnded(bool sparesTypeNone);

private:
    void CancelOverridden(const VehicleEffect& effect);
    void CancelWhere(const std::function<bool(const VehicleEffect&)>& isDue);
};
