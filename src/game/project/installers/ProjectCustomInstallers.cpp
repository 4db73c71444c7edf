/*
 * Sets up the services of the whole run in the project's container, partly from templates copied
 * under its root and partly by direct bindings.
 */
#include "engine/Engine.h"
#include "game/config/CustomGameDataContainer.h"
#include "game/exchange/SignalManager.h"
#include "platform/Browser.h"

/// This game's services that live for the whole run.
class ProjectCustomInstallers : public engine::Installer {
protected:
    void InstallBindings(engine::Container& container) override;
};

COMPONENT(ProjectCustomInstallers);

void ProjectCustomInstallers::InstallBindings(engine::Container& container) {
    // The copied installer is run by hand on this same container, ahead of the bindings below.
    engine::Template("Installers/LoggersInstaller").CopyTo(container.Root()).Get<engine::Installer>()->Run(container);
    engine::Template("Common/InputManager").CopyTo(container.Root());
    container.BindTemplate<CustomGameDataContainer>("Common/CustomGameDataContainer");
    container.Bind<platform::Browser>();
    SignalManager::Install(container);
}
