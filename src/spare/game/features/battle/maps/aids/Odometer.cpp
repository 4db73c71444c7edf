#include "engine/interface/TextMesh.h"
#include "engine/text/Format.h"
#include "game/features/battle/core/BattleController.h"
#include "game/features/battle/units/VehicleController.h"

/// A development aid: the label on its object tells how far the player's unit has gone.
class Odometer : public engine::Component {
protected:
    void OnWake() override { _textMesh = Owner().Get<ui::TextMesh>(); }
    void OnFrame() override {
        if (const VehicleController* unit = BattleController::MyVehicle(); unit && _textMesh)
            _textMesh->SetText(engine::Format("Odometer: {0}m", unit->Odometer()));
    }

private:
    engine::Ref<ui::TextMesh> _textMesh;
};

COMPONENT(Odometer);
