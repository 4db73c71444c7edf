/*
 * Provides the hangar's installer, which at present binds nothing and leaves the container as it
 * is.
 */
#include "engine/Engine.h"

/// The services of the hangar.
class HangarCustomInstallers : public engine::Installer {
protected:
    void InstallBindings(engine::Container& container) override;
};

COMPONENT(HangarCustomInstallers);

void HangarCustomInstallers::InstallBindings([[maybe_unused]] engine::Container& container) {}
