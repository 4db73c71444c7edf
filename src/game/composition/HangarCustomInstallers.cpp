/*
 * Fills the hangar's container with its services. Some are plain classes, some are components, and
 * some are made from templates. Three more are not created on their own but are picked out of the
 * hangar controller's object, so that template has to be bound before them.
 */
#include "engine/Engine.h"
#include "game/composition/UseCasesConductorHangar.h"
#include "game/features/hangar/achievements/Achievments.h"
#include "game/features/hangar/leaderboards/tournament/WeeklyAwardsInfo.h"
#include "game/features/hangar/lobby/HangarController.h"
#include "game/features/hangar/menu/ActionBoxManager.h"
#include "game/features/hangar/menu/HangarSoundController.h"
#include "game/features/hangar/rewards/RewardedVideoController.h"
#include "game/features/hangar/shops/Checkout.h"
#include "game/features/hangar/showcase/CurrentSoldierWeapon.h"
#include "game/features/hangar/showcase/SoldierModelRecovery.h"
#include "game/features/hangar/showcase/VehiclePreloader.h"
#include "game/features/voice/VoiceSwitcher.h"
#include "game/state/catalogue/units/UserVehicle.h"
#include "game/state/project/clans/ClansManager.h"
#include "game/state/project/screen/ScreenExtensionBase.h"

/// The services of the hangar.
class HangarCustomInstallers : public engine::Installer {
protected:
    void InstallBindings(engine::Container& container) override;
};

COMPONENT(HangarCustomInstallers);

void HangarCustomInstallers::InstallBindings(engine::Container& container) {
    container.Bind<UserVehicle::Factory>();
    container.BindComponent<Achievments>();
    container.Bind<UseCasesConductorHangar>();
    container.BindComponent<VoiceSwitcher>();
    container.Bind<Checkout>();
    container.Bind<SoldierModelRecovery>();
    container.Bind<CurrentSoldierWeapon>();
    container.Bind<VehiclePreloader>();
    container.Bind<Novaru::ProjectLayer::ClansManager::ClansManager>();
    container.BindTemplate<NV::ScreenExtensions::ScreenExtensionHangar>("Common/ScreenExtensionHangar");
    // The reference is kept because the lookups below search the object that owns the controller.
    auto& controller = container.BindTemplate<HangarController>("Hangar/HangarController");
    // Bound with its interface as the second type. The result of the search is dereferenced, so
    // the template must contain this component.
    container.BindFound<WeeklyAwardsInfo, IWeeklyAwardsInfo>(*controller.Owner().GetBelow<WeeklyAwardsInfo>());
    // This one and the action box manager may sit on objects that are switched off at this point,
    // so the search includes inactive ones.
    container.BindFound(*controller.Owner().GetBelow<RewardedVideoController>(engine::Inactive::Too));
    container.BindTemplate<HangarSoundController>("Hangar/Sounds");
    container.BindFound(*controller.Owner().GetBelow<ActionBoxManager>(engine::Inactive::Too));
}
