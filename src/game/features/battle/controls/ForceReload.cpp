/*
 * Offers two ways to the same reload: a key polled on each frame and a click handler. Both look up
 * the own vehicle and its weapon at that moment and keep no reference, so a changed vehicle needs
 * no extra care here. The wrapper object is shown when the main tank appears.
 */
#include "game/features/battle/core/BattleController.h"
#include "game/features/battle/hud/BattleGUI.h"
#include "game/features/battle/input/HintManager.h"
#include "game/features/battle/units/VehicleController.h"
#include "game/features/battle/weapons/IShootable.h"
#include "game/features/events/Dispatcher.h"
#include "game/state/project/input/Input.h"

/// The key and the button that reload the own weapon before it is empty.
class ForceReload : public engine::Component {
public:
    void OnClick() const { Reload(); }

protected:
    void OnWake() override { Dispatcher::Subscribe(EventId::MainTankAppeared, engine::On<&ForceReload::Show>(this)); }
    void OnFrame() override {
        if (Novaru::Input::GetButtonDown("ForceReload")) Reload();
    }

private:
    /// The player's keys are loaded by now.
    void Show() const {
        _wrapper->SetActive(true);
        // Key hints are of use only where the touch joysticks are not shown.
        if (_hintManager && !BattleGUI::IsTargetPlatformForShowingJoysticks()) _hintManager->Initialize();
    }
    static void Reload() {
        const VehicleController* unit = BattleController::MyVehicle();
        // Without an own vehicle, or a part that can shoot, the request is dropped silently.
        if (auto* weapon = unit ? unit->FindPart<IShootable>() : nullptr) weapon->ForceReload();
    }

    engine::Ref<engine::SceneObject> _wrapper;
    engine::OptionalRef<HintManager> _hintManager;
};

COMPONENT(ForceReload, _wrapper, _hintManager, OnClick);
