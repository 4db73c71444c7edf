/*
 * Switches its own object by two battle events: a zoom change sets it directly, and a kill hides
 * it if the victim is the local player. It starts hidden, and the deaths of other units leave it
 * alone.
 */
#include "game/features/battle/core/BattleController.h"
#include "game/features/battle/hud/InterfaceModuleBase.h"
#include "game/features/events/Dispatcher.h"

/// The scope's frame, shown while the camera is zoomed.
class ZoomScreen : public InterfaceModuleBase {
protected:
    void OnWake() override {
        SetActive(false);
        Dispatcher::Subscribe(EventId::ZoomStateChanged, engine::On<&ZoomScreen::OnZoomChanged>(this));
        Dispatcher::Subscribe(EventId::TankKilled, engine::On<&ZoomScreen::OnTankKilled>(this));
    }

private:
    void OnZoomChanged(bool isZoomed) { SetActive(isZoomed); }
    void OnTankKilled(const KillEvent& kill) {
        if (kill.victimId == BattleController::MyPlayerId()) SetActive(false);
    }
};

COMPONENT(ZoomScreen);
