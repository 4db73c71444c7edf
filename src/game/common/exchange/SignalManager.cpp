/*
 * Puts the signal bus and its static access point into a context. The bus is bound first, because
 * the manager's constructor takes it.
 */
#include "game/common/exchange/SignalManager.h"

void SignalManager::Install(engine::Context& context) {
    auto& bus = context.Bind<SignalBus>();
    context.Bind<SignalManager>(bus);
    // A signal left out here makes Fire and Subscribe throw, while TryFire drops it silently.
    bus.Declare<SignalResponseBattleClosed, BattleJoinedSignal, BattleLeftSignal, EulaAcceptedSignal,
                NickNameChangedSignal, BattleTutorialSkippedSignal, EnterNickNameTutorialCompletedSignal,
                BattleTutorialStepCompletedSignal, HangarTutorialStepCompletedSignal, PageChangedSignal,
                CamouflageBoughtSignal, DecalBoughtSignal, ModuleBoughtSignal, ModuleDeliveredSignal,
                VehicleBoughtSignal, ServerChoosedSignal, InAppPuchasedSignal, AdvertisementModuleBoughtSignal>();
}
