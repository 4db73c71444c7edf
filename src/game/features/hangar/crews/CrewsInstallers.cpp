#include "game/features/hangar/crews/CrewsManager.h"
#include "game/features/hangar/crews/CrewsVM.h"

namespace Novaru::Core::Crews {

/// Belongs to the project's context: the profile reads its crews only if the manager is there already.
class CrewsInstaller : public engine::Installer {
protected:
    void InstallBindings(engine::Container& container) override { container.Bind<CrewsManager, IProfileCrews>(); }
};

/// Runs at the start of each hangar, after the options have been reloaded. It binds the view model in the manager's
/// context, so that it remains available in the battle that follows.
class CrewsVMInstaller : public engine::Installer {
protected:
    void InstallBindings(engine::Container& container) override {
        if (Views::CrewsVM::Instance) Views::CrewsVM::Instance->DestroyNow();
        const CrewsManager* crewsManager = container.Find<CrewsManager>();
        if (!crewsManager || !crewsManager->IsEnabled()) return;
        engine::Context& home = crewsManager->Home();
        home.Bind<Views::CrewsVM, ICrewSelection>();
        if (!home.IsInstalling()) home.Start();
    }
};

}  // namespace Novaru::Core::Crews

COMPONENT(Novaru::Core::Crews::CrewsInstaller);
COMPONENT(Novaru::Core::Crews::CrewsVMInstaller);
