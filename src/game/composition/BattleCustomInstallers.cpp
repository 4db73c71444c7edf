/*
 * Fills the container of a battle scene: plain services, components, a screen extension made from
 * a template, and the on-screen controls, which a nested installer adds.
 */
#include "engine/Engine.h"
#include "game/composition/ControlsInstallerBattle.h"
#include "game/features/battle/core/BattleSingleton.h"
#include "game/features/battle/core/MoveStatistic.h"
#include "game/features/voice/VoiceSwitcher.h"
#include "game/state/catalogue/units/UserVehicle.h"
#include "game/state/project/screen/ScreenExtensionBase.h"

/// The services of a battle.
class BattleCustomInstallers : public engine::Installer {
protected:
    void InstallBindings(engine::Container& container) override;
};

COMPONENT(BattleCustomInstallers);

void BattleCustomInstallers::InstallBindings(engine::Container& container) {
    container.Bind<Novaru::Core::Battle::BattleSingleton>();
    // The nested installer is a component, so it needs an object to sit on; it is run at once with
    // the same container, and its bindings join those made here.
    container.Root().AddChild("controlsInstaller").Add<ControlsInstallerBattle>().Run(container);
    container.Bind<MoveStatistic>();
    container.Bind<UserVehicle::Factory>();
    container.BindTemplate<NV::ScreenExtensions::ScreenExtensionBattle>("Common/ScreenExtensionBattle");
    container.BindComponent<VoiceSwitcher>();
}
