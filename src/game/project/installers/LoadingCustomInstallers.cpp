#include "engine/Engine.h"

/// The services of the loading scene.
class LoadingCustomInstallers : public engine::Installer {
protected:
    void InstallBindings(engine::Container& container) override;
};

COMPONENT(LoadingCustomInstallers);

void LoadingCustomInstallers::InstallBindings([[maybe_unused]] engine::Container& container) {}
