#pragma once
#include "engine/Engine.h"
#include "game/state/catalogue/units/IModuleReceiver.h"

/// The page on which a unit's modules are bought and waited for.
class ModuleShop : public engine::Component, public IModuleReceiver {
public:
    static inline engine::Ref<ModuleShop> Instance;

    /// Shows an arrow at the shop's button if the player can afford a module.
    virtual void CheckIfModuleUpgradePossible() = 0;

protected:
    void OnWake() override {
        Instance = this;
        IModuleReceiver::Current = this;
    }
};
