#pragma once
#include "engine/Engine.h"

/// Binds the on-screen controls that the battle's HUD holds.
class ControlsInstallerBattle : public engine::Installer {
protected:
    void InstallBindings(engine::Container& container) override;
};
