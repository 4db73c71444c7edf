/*
 * Keeps the state that units have in common and tells their parts when it changes. Setters store
 * the new value first and then call the parts' hooks, so that a part reads the new state. The
 * owner publishes the unit's existence as a network property, and copies take it over from there.
 * A player's properties lie on the player and a bot's on the room, so reading and writing both go
 * through the same choice of key and holder.
 */
#include "game/features/battle/units/VehicleController.h"

#include "engine/graphics/MeshRenderer.h"
#include "engine/graphics/light/OctagonShadow.h"
#include "engine/physics/Collider.h"
#include "engine/physics/RigidBody.h"
#include "game/features/battle/core/BattleController.h"
#include "game/features/battle/core/BattleProperties.h"
#include "game/features/battle/core/StaticContainer.h"
#include "game/features/battle/input/CursorManager.h"
#include "game/features/battle/units/UnitMembership.h"
#include "game/features/battle/units/damage/UnitHealth.h"
#include "game/features/effects/PlayEffect.h"
#include "game/features/events/Dispatcher.h"
#include "game/features/report/PlayerStat.h"
#include "game/state/catalogue/units/VehicleInfo.h"
#include "game/state/project/GameIdentity.h"
#include "game/state/project/input/Input.h"
#include "realtime/Client.h"
#include "realtime/objects/NetworkView.h"

using Novaru::Input;

COMPONENT(UnitPart);
COMPONENT(VehicleController, _id, _tankGroup, _terrainHitPrefabPath, _hitPrefabPath, _explosionPrefabPath,
          _shotPrefabPath, _shellPrefabPath, _rotationSpeedQualifier);

VehicleController::VehicleController() : _statistics(std::make_shared<PlayerStat>()) {}

bool VehicleController::IsMine() const { return _networkView && _networkView->IsMine(); }

// A bot is never the main unit, even on the client that owns it. For the rest, ownership decides
// while the client is connected; the player id also holds without a connection.
bool VehicleController::IsMain() const {
    return !_isBot && ((_client->IsConnected() && IsMine()) || PlayerId() == BattleController::MyPlayerId());
}

bool VehicleController::IsMainsFriend() const {
    return !IsMain() && StaticContainer::AreFriends(BattleController::MyVehicle(), this);
}

// The catalogue's group comes first; the template's own value serves units that have no catalogue
// entry.
int VehicleController::VehicleGroup() const { return _vehicleInfo ? _vehicleInfo->vehicleGroup : _tankGroup; }

/// Soldiers have no turret, so the catalogue uses that field for this.
bool VehicleController::IsImmuneToDamage() const { return _vehicleInfo && _vehicleInfo->turretRotationSpeed == 1; }

// A unit without a membership part has layer 0 and empty masks, so it finds nobody.
int VehicleController::OwnLayer() const { return _membership ? _membership->OwnLayer() : 0; }
int VehicleController::HitMask() const { return _membership ? _membership->HitMask() : 0; }
int VehicleController::EnemyLayerMask() const { return _membership ? _membership->EnemyLayerMask() : 0; }
int VehicleController::OthersLayerMask() const { return _membership ? _membership->OthersLayerMask() : 0; }

// ---- parameters

void VehicleController::SetMaxArmor(int maxArmor) {
    // The absolute value is taken as a double, because that of the least int does not fit into an
    // int.
    _data.maxArmor = engine::ToInt(std::abs(double(maxArmor)));
    // A lower maximum cuts the armor, a higher one does not refill it: 80 becomes 60 under a
    // maximum of 60, and stays 80 under one of 150.
    _data.armor = std::min(_data.armor, _data.maxArmor);
}

int VehicleController::CalcDamage(int attack, bool critHit) const {
    return Part<UnitHealth>().CalcDamage(attack, critHit);
}

int VehicleController::TakeHit(const Hit& hit) const { return Part<UnitHealth>().TakeHit(hit); }

double VehicleController::NetworkTime() const { return _client->Time(); }

void VehicleController::SetPlayerSettings(const std::string& playerName, bool hideMyFlag) {
    _data.playerName = _statistics->playerName = playerName;
    _data.hideMyFlag = hideMyFlag;
    // Reads the country from the unit's data, so that has to be set before this call.
    _statistics->countryCode = hideMyFlag ? "" : _data.country;
}

void VehicleController::SetSpeed(float speed) {
    _data.speed = std::abs(speed);
    // The data keeps the catalogue's scale, and movement uses a tenth of it: 45 gives 4.5, and so
    // does -45.
    _maxSpeed = _data.speed / SpeedRatio();
    Tell(&UnitPart::OnSpeedChanged);
}

float VehicleController::SpeedRatio() {
    const Interface game = GameIdentity::CurInterface();
    if (game == Interface::Marrowgate || game == Interface::Vantorra) return 10;
    // An interface without a ratio of its own stops here with an error instead of giving units a
    // wrong speed.
    throw std::logic_error(fmt::format("{} case is not defined in TankController.SpeedRatio!", engine::NameOf(game)));
}

void VehicleController::SetIsAiming(bool isAiming) {
    // The hook runs only on a real change, so a reload begun without aiming does not trigger it.
    if (std::exchange(_isAiming, isAiming) != isAiming) OnAimingStatusChange(isAiming);
}

void VehicleController::BeginReload() {
    _isReloading = true;
    // Reloading, throwing and punching each end aiming, and none of them takes it up again here.
    SetIsAiming(false);
}

void VehicleController::BeginThrow() {
    _isThrowing = true;
    SetIsAiming(false);
}

void VehicleController::BeginPunch() {
    _isPunching = true;
    SetIsAiming(false);
}

void VehicleController::AimAt(VehicleController* target) {
    _target = target;
    _targetAimed = true;
}

// ---- body

glm::vec3 VehicleController::Velocity() const { return IsMine() && _rb ? _rb->Velocity() : _posSyncVelocity; }

// A copy reports no turning; unlike the velocity, there is no synchronized value to fall back on.
glm::vec3 VehicleController::AngularVelocity() const { return IsMine() && _rb ? _rb->AngularVelocity() : glm::vec3(0); }

void VehicleController::EnableRigidbody(bool isSimulated) {
    // The flag is turned round, since a kinematic body is one that the physics does not move.
    if (_rb) _rb->SetKinematic(!isSimulated);
}

engine::SceneObject* VehicleController::Body() const {
    engine::SceneObject* body = Owner().Child("Body");
    // Null if the unit has neither child, so callers have to check.
    return body ? body : Owner().Child("Mesh");
}

engine::Bounds VehicleController::BodyMeshBounds() const {
    const engine::Collider* body = BodyCollider();
    // Brings the collider's world bounds into the unit's own frame; without a collider the bounds
    // are empty.
    return body ? body->WorldBounds().Transformed(glm::inverse(Owner().ToWorld())) : engine::Bounds{};
}

// ---- controls

float VehicleController::XAxisControl() const {
    // A dead or held unit does not turn, whatever the player presses.
    return IsAlive() && _isCanMove ? Input::GetAxis("Turn Left/Right") : 0;
}

float VehicleController::YAxisControl() const { return Input::GetAxis("Strafe Up/Down"); }

float VehicleController::TurretAxisControl() const {
    return CursorManager::IsGUIOnScreen() ? 0 : Input::GetAxis("Turret Rotation");
}

bool VehicleController::FirePrimaryBtn() const { return Input::GetButton("Fire Primary"); }

bool VehicleController::FirePrimaryBtnDown() const { return Input::GetButtonDown("Fire Primary"); }

bool VehicleController::DoubleTap() const { return Input::GetButton("Double Tap"); }

bool VehicleController::PunchBtn() const { return Input::GetButton("Punch"); }

// ---- availability

void VehicleController::SetIsAvailable(bool isAvailable) {
    // Visibility goes first, so the parts told of the availability already find the renderers
    // switched.
    SetIsVisible(isAvailable);
    SetIsAvailableWithoutVisible(isAvailable);
}

void VehicleController::SetIsAvailableWithoutVisible(bool isAvailable) {
    _isAvailable = isAvailable;
    ApplyAvailability();
}

void VehicleController::SyncExistance(bool exists) {
    // Only the first call on a copy counts. On the owner's side the test stops before the
    // exchange, so the flag stays unset there.
    if (!IsMine() && !std::exchange(_isExistanceSynchronized, true)) SetIsAvailable(exists);
}

void VehicleController::ApplyAvailability() {
    // Only the owner simulates the body; a copy stays kinematic even while it is available.
    EnableRigidbody(IsMine() && _isAvailable);
    Tell(&UnitPart::OnAvailabilityChanged);
    Dispatcher::Send(EventId::TankAvailabilityChanged, EventInfo_II(PlayerId(), _isAvailable ? 1 : 0));
    const realtime::Value* published = Published(StatisticKey::Existance);
    // Sends only what differs from the published value, so applying the same state again causes no
    // traffic. A value not yet published counts as different.
    if (IsMine() && !(published && *published == realtime::Value(_isAvailable)))
        SetCustomProperties(StatisticKey::Existance, _isAvailable);
}

void VehicleController::SetIsVisible(bool isVisible) {
    if (std::exchange(_isVisible, isVisible) != isVisible) ApplyVisibility();
}

void VehicleController::ApplyVisibility() {
    // Inactive objects are included, so that one switched on later does not show up on a hidden
    // unit.
    for (auto* renderer : Owner().GetAllBelow<engine::MeshRenderer>(engine::Inactive::Too))
        renderer->SetEnabled(_isVisible);
    if (auto* shadow = Owner().GetBelow<engine::OctagonShadow>(engine::Inactive::Too)) shadow->SetEnabled(_isVisible);
}

void VehicleController::AdoptNewObjects() {
    // Applied directly, because SetIsVisible does nothing while the flag is unchanged, and the new
    // objects would keep their own state.
    ApplyVisibility();
    if (_membership) _membership->ApplyLayers();
}

void VehicleController::PlayVictimHitEffect(const glm::vec3& point, const glm::vec3& normal) const {
    VFX::PlayEffectOnSurface(_hitPrefabPath, point, normal, true);
}

bool VehicleController::IsSeenByCamera() const {
    const auto* renderer = Owner().GetBelow<engine::MeshRenderer>();
    // The first renderer found stands for the whole unit; a unit without one counts as unseen.
    return _isVisible && renderer && renderer->IsVisible();
}

// ---- properties

std::string VehicleController::GetStringKey(StatisticKey key) const {
    const std::string_view name = Novaru::LiteralKeys::StatisticType::GetKey(key);
    // All bots share the room's table, so the player id in the key keeps their values apart. A
    // player has a table to himself and needs only the plain name.
    return _isBot ? fmt::format("{}{}{}", BattleProperties::PHOTON_BT_WORD, name, PlayerId()) : std::string(name);
}

void VehicleController::SetCustomProperties(StatisticKey key, realtime::Value value) {
    const realtime::Table change{{GetStringKey(key), std::move(value)}};
    if (!_isBot) _client->LocalPlayer().SetCustomProperties(change);
    else if (const auto room = _client->CurrentRoom()) room->SetCustomProperties(change);
}

void VehicleController::CheckAllBotStats() {
    // Outside a room the figures stay as they are instead of falling to 0.
    if (!_client->CurrentRoom()) return;
    const auto figure = [this](StatisticKey key) {
        const realtime::Value* value = Published(key);
        // The score counter publishes the score as a float.
        if (const float* fractional = value ? value->As<float>() : nullptr; fractional && std::isfinite(*fractional))
            return engine::RoundToInt(*fractional);
        // An integer is taken as it is, while a missing value, another type or a fraction that is
        // not finite gives 0. A score of 12.6 has already left above as 13.
        return value && value->As<int>() ? *value->As<int>() : 0;
    };
    _statistics->score = figure(StatisticKey::Score);
    _statistics->deaths = figure(StatisticKey::Deaths);
    _statistics->kills = figure(StatisticKey::Kills);
}

const realtime::Value* VehicleController::Published(StatisticKey key) const {
    const realtime::PropertyHolder* holder = _client->CurrentRoom().Get();
    // Must match the choice in SetCustomProperties, or values would be looked up where nobody
    // writes them. Null if the holder or the key is missing.
    if (!_isBot) holder = _networkView ? _networkView->OwningPlayer().Get() : nullptr;
    return holder ? holder->CustomProperties().Find(GetStringKey(key)) : nullptr;
}
