/*
 * Fills the container of the loading scene. The ban window and the server chooser are taken from
 * the scene, the screen extension is made from a template, and the component that does the loading
 * is bound after them.
 */
#include "engine/Engine.h"
#include "game/features/loading/Loading.h"
#include "game/features/loading/PlayerBannedWindow.h"
#include "game/features/loading/servers/ServerChooser.h"
#include "game/state/project/screen/ScreenExtensionBase.h"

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
