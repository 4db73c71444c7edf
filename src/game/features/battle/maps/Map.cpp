#include "game/features/battle/maps/Map.h"

#include "engine/graphics/MeshRenderer.h"
#include "game/features/battle/core/BattleController.h"
#include "game/features/battle/units/VehicleController.h"
#include "game/features/events/Dispatcher.h"
#include "game/features/settings/Settings.h"

COMPONENT(Map, _cameraInitialPlace, _levelObjectsRoot, _outlineGrid, _cameraClippingDistance);

namespace {
constexpr float GRID_MARGIN_X = 80;
constexpr float GRID_START_SHARE = .7f;
constexpr float FADE_INTERVAL = .1f;
}  // namespace

engine::SceneObject* Map::CameraInitialPlace() {
    if (Instance) return Instance->_cameraInitialPlace ? Instance->_cameraInitialPlace.Get() : &Instance->Owner();
    engine::LogWarning("camera initial position did not set");
    return nullptr;
}

void Map::OnWake() { Dispatcher::Subscribe(EventId::MainTankAppeared, engine::On<&Map::OnMainTankAppeared>(this)); }

void Map::OnStart() {
    if (!_outlineGrid) return;
    const glm::vec3 halfSize = _outlineGrid->WorldExtent().Size() / 2.f;
    const float reach = std::min(halfSize.x - GRID_MARGIN_X, halfSize.z);
    _offset = GRID_START_SHARE * reach * reach;
    SetActiveOutlineGrid(false);
}

void Map::SetActiveOutlineGrid(bool isActive) {
    if (_outlineGrid) _outlineGrid->SetEnabled(isActive);
}

std::vector<std::string> Map::StatusLines() const { return {"map: " + engine::Scenes::Current().ActiveName()}; }

void Map::OnMainTankAppeared() {
    if (!_outOfMapGridFadingRoutine.IsRunning()) _outOfMapGridFadingRoutine = FadeOutlineGrid();
    Settings::SetQuality(*this);
}

engine::Routine Map::FadeOutlineGrid() {
    while (BattleController::MyVehicle() && _outlineGrid) {
        const glm::vec3 way = BattleController::MyVehicle()->Position() - _outlineGrid->Owner().WorldPosition();
        const float alpha = engine::InverseLerp(_offset, 2 * _offset, way.x * way.x + way.z * way.z);
        SetActiveOutlineGrid(alpha > 0);
        if (const engine::MaterialPointer& material = _outlineGrid->MaterialInstance()) {
            ui::Color tint = material->Tint();
            tint.a = alpha;
            material->SetTint(tint);
        }
        co_await engine::Seconds(FADE_INTERVAL);
    }
}
