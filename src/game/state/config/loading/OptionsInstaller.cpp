#include "game/state/config/loading/LoadDialogs.h"
#include "game/state/config/loading/OptionsLoader.h"
#include "game/state/config/loading/OptionsProcessor.h"
#include "game/state/config/loading/OptionsReader.h"

/// The services that fill GameData once the start-up has chosen a server.
class OptionsInstaller : public engine::Installer {
protected:
    void InstallBindings(engine::Container& container) override;
};

COMPONENT(OptionsInstaller);

void OptionsInstaller::InstallBindings(engine::Container& container) {
    container.Bind<LoadDialogs>();
    container.Bind<OptionsReader>();
    container.Bind<OptionsProcessor>();
    container.Bind<OptionsLoader>();
}
