#include "engine/core/OrderedMap.h"
#include "engine/graphics/Camera.h"
#include "game/features/battle/core/BattleController.h"
#include "game/features/battle/hud/marks/EnemyPointer.h"
#include "game/features/battle/hud/marks/MainEnemy.h"
#include "game/features/battle/units/VehicleController.h"
#include "game/features/events/Dispatcher.h"

using namespace engine;

/// Keeps an arrow for each enemy, and shows those of the five nearest that the camera does not look at.
class EnemyPointers : public Component {
protected:
    void OnWake() override;

private:
    struct EnemyInfo {
        EnemyPointer* pointer;
        float sqrDistance;
    };

    void EnablePoints();
    void OnTankConnected(int playerId);
    void OnAvailabilityChanged(const AvailabilityEvent& change);
    void OnTankLeft(int playerId) { Remove(playerId); }
    void OnSecondaryWeaponUsed(const SecondaryWeaponEvent& use) { ChooseMainEnemy(_pointers, use); }
    void Remove(int playerId);
    void SelectEnemies();
    void OrderByDistanceFrom(const glm::vec3& position);
    bool EnemyInView(const VehicleController& unit) const;

    Ref<EnemyPointer> _pointerPrefab;
    glm::vec2 _fieldSize{0};

    OrderedMap<int, Ref<EnemyPointer>> _pointers;  // by player id, in the order of joining
    std::vector<EnemyInfo> _orderedEnemies;        // kept for its memory
    Ref<SceneObject> _cameraTransform;
    float _viewAngleCos = 1;
};

COMPONENT(EnemyPointers, _pointerPrefab, _fieldSize);

namespace {
constexpr int ENEMIES_IN_VIEW = 5;
constexpr float ALPHA_RATIO = .1f;
constexpr double SELECTION_INTERVAL = .2;
}  // namespace

void EnemyPointers::OnWake() {
    const Ref<Camera> camera = Camera::Main();
    _cameraTransform = &camera->Owner();
    _viewAngleCos = std::cos(glm::radians(camera->FieldOfView() / 2));
    Dispatcher::Subscribe(EventId::MainTankAppeared, On<&EnemyPointers::EnablePoints>(this));
    Dispatcher::Subscribe(EventId::TankJoinedBattle, On<&EnemyPointers::OnTankConnected>(this));
    Dispatcher::Subscribe(EventId::TankAvailabilityChanged, On<&EnemyPointers::OnAvailabilityChanged>(this));
    Dispatcher::Subscribe(EventId::TankLeftTheGame, On<&EnemyPointers::OnTankLeft>(this));
    Dispatcher::Subscribe(EventId::SecondaryWeaponUsed, On<&EnemyPointers::OnSecondaryWeaponUsed>(this));
    CallRepeatedly(On<&EnemyPointers::SelectEnemies>(this), 0, SELECTION_INTERVAL);
}

/// Runs when the own unit exists, since only then it is known which of the earlier units are friends.
void EnemyPointers::EnablePoints() {
    for (const auto& [playerId, pointer] : auto(_pointers)) {
        const VehicleController* unit = pointer->Vehicle();
        if (!unit || unit->IsMain() || unit->IsMainsFriend()) Remove(playerId);
        else pointer->Owner().SetActive(unit->IsAvailable());
    }
}

void EnemyPointers::OnTankConnected(int playerId) {
    VehicleController* unit = BattleController::FindVehicle(playerId);
    if (!unit || unit->IsMain() || unit->IsMainsFriend()) return;
    if (_pointers.contains(playerId))
        throw std::invalid_argument(fmt::format("player {} has a pointer already", playerId));
    auto* pointer = _pointerPrefab->Owner().CopyTo(Owner()).Get<EnemyPointer>();
    _pointers.Set(playerId, pointer);
    pointer->Follow(*unit, _fieldSize);
    pointer->Owner().SetActive(BattleController::MyVehicle() && unit->IsAvailable());
}

void EnemyPointers::OnAvailabilityChanged(const AvailabilityEvent& change) {
    const auto* pointer = _pointers.Find(change.playerId);
    if (pointer && change.isAvailable == 0) (*pointer)->Owner().SetActive(false);
}

void EnemyPointers::Remove(int playerId) {
    if (const auto* pointer = _pointers.Find(playerId); pointer && *pointer) (*pointer)->Owner().Destroy();
    _pointers.erase(playerId);
}

void EnemyPointers::SelectEnemies() {
    const VehicleController* own = BattleController::MyVehicle();
    if (!own) return;
    OrderByDistanceFrom(own->Position());
    for (int rank = 0, shown = 0; const EnemyInfo& enemy : _orderedEnemies) {
        const bool isShown = ++rank <= ENEMIES_IN_VIEW && !EnemyInView(*enemy.pointer->Vehicle());
        if (isShown) enemy.pointer->SetAlpha(1 - ALPHA_RATIO * float(shown++));
        if (enemy.pointer->Owner().IsActive() != isShown) enemy.pointer->Owner().SetActive(isShown);
    }
}

/// Of two enemies at the same distance, the one that has joined later comes first.
void EnemyPointers::OrderByDistanceFrom(const glm::vec3& position) {
    _orderedEnemies.clear();
    for (const auto& [playerId, pointer] : _pointers) {
        const VehicleController* unit = pointer->Vehicle();
        if (!unit || !unit->IsAvailable()) continue;
        const glm::vec3 offset = unit->Position() - position;
        const EnemyInfo enemy{pointer.Get(), glm::dot(offset, offset)};
        _orderedEnemies.insert(
            std::ranges::lower_bound(_orderedEnemies, enemy.sqrDistance, {}, &EnemyInfo::sqrDistance), enemy);
    }
}

bool EnemyPointers::EnemyInView(const VehicleController& unit) const {
    const glm::vec3 direction = Normalized(unit.Position() - _cameraTransform->WorldPosition());
    return glm::dot(_cameraTransform->Forward(), direction) >= _viewAngleCos;
}
