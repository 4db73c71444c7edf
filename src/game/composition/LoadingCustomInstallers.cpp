#include "engine/Engine.h"
#include "game/network/screens/ServerChooser.h"
#include "game/project/loading/Loading.h"
#include "game/project/loading/PlayerBannedWindow.h"
#include "game/project/screen/ScreenExtensionBase.h"

/// The services of the loading scene.
class LoadingCustomInstallers : public engine::Installer {
protected:
    void InstallBindings(engine::Container& container) override;
};

COMPONENT(LoadingCustomInstallers);

void LoadingCustomInstallers::InstallBindings(engine::Container& container) {
    container.BindInScene<PlayerBannedWindow>();
    container.BindInScene<Novaru::Loading::ServerChooser>();
    container.BindTemplate<NV::ScreenExtensions::ScreenExtensionLoading>("Common/ScreenExtensionLoading");
    container.BindComponent<Loading>();
}
