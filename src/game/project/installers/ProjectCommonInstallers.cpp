#include "engine/Engine.h"

/// The services for the whole run that every game of the studio has.
class ProjectCommonInstallers : public engine::Installer {
protected:
    void InstallBindings(engine::Container& container) override;
};

COMPONENT(ProjectCommonInstallers);

void ProjectCommonInstallers::InstallBindings([[maybe_unused]] engine::Container& container) {}
