#include "engine/Engine.h"
#include "game/composition/UseCasesConductorHangar.h"
#include "game/hangar/lobby/HangarController.h"
#include "game/hangar/menu/ActionBoxManager.h"
#include "game/hangar/menu/HangarSoundController.h"
#include "game/project/clans/ClansManager.h"
#include "game/project/screen/ScreenExtensionBase.h"
#include "game/units/UserVehicle.h"

/// The services of the hangar.
class HangarCustomInstallers : public engine::Installer {
protected:
    void InstallBindings(engine::Container& container) override;
};

COMPONENT(HangarCustomInstallers);

void HangarCustomInstallers::InstallBindings(engine::Container& container) {
    container.Bind<UserVehicle::Factory>();
    container.Bind<UseCasesConductorHangar>();
    container.Bind<Novaru::ProjectLayer::ClansManager::ClansManager>();
    container.BindTemplate<NV::ScreenExtensions::ScreenExtensionHangar>("Common/ScreenExtensionHangar");
    auto& controller = container.BindTemplate<HangarController>("Hangar/HangarController");
    container.BindTemplate<HangarSoundController>("Hangar/Sounds");
    container.BindFound(*controller.Owner().GetBelow<ActionBoxManager>(engine::Inactive::Too));
}
