#pragma once
#include "game/features/soldier/IWeaponDisplay.h"

/// Creates a model of every weapon once, and shows one of them: in the hands of the soldier in view, or by itself on
/// the weapon stand.
class HangarWeaponsHolder : public engine::Component, public IWeaponDisplay {
public:
    /// The current instance; null outside the hangar.
    static inline engine::Ref<HangarWeaponsHolder> Instance;

    /// Whether a load has completed.
    bool IsReady() const { return _isReady; }
    /// Throws for an id without a model.
    WeaponKit& operator[](int id) const;
    /// Null for an id without a model.
    WeaponKit* Find(int id) const;
    WeaponKit* CurrentWeapon() const override;
    engine::SceneObject& WeaponStand() const override { return _stand ? *_stand : Owner(); }
    bool IsBattleEntering() const override;

    /// Both show weapon 1 for an id without a model.
    void SetActiveWeaponById(int id, HangarVehicle& vehicle) override;
    void SetActiveWeaponById(int id) override;
    /// Puts the current weapon into the hands of the soldier in view.
    void TakeWeapon();
    /// Shows the current weapon on the stand.
    void ReleaseWeapon();
    /// Hides the current weapon and forgets it.
    void DeactivateWeapon();
    /// Binds the hands of the soldier in view to the current weapon again.
    void ForceUpdateIK();

    /// Both do nothing unless the device is low on memory.
    engine::Task<> LoadWeaponsIfNeededAsync();
    engine::Task<> UnloadWeaponsIfNeededAsync();

protected:
    void OnWake() override;
    void OnDestroyed() override;

private:
    struct Activation {
        int id;
        engine::Ref<HangarVehicle> vehicle;
    };
    engine::Flow LoadAtCreation();
    engine::Task<> LoadWeapons();
    void ReplaceModels(std::map<int, engine::Ref<WeaponKit>> weapons);
    void Activate(const Activation& activation);
    WeaponKit& ModelOrStandard(int id) const;
    std::string CurrentName() const;

    engine::OptionalRef<engine::SceneObject> _stand;
    std::map<int, engine::Ref<WeaponKit>> _weapons;
    engine::Ref<WeaponKit> _currentWeapon;
    engine::Ref<HangarVehicle> _lastArmed;  // counts as in view until the shop has chosen a unit
    std::vector<Activation> _deferredActivations;
    bool _isReady = false, _isInitializing = false, _weaponsLoaded = false, _isLowMemoryDevice = false;
};
