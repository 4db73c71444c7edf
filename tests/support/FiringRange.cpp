/*
 * Lays a floor high above the map, stands the player on it and fires his weapon through the mouse
 * button, as a real player would. Targets first stand aside and are then moved onto the camera's
 * line of sight. After each change the methods run frames, so that the game has taken it in before
 * the test goes on.
 */
#include "support/FiringRange.h"

#include "engine/graphics/Camera.h"
#include "engine/input/Input.h"
#include "game/features/events/PhotonEventAdapter.h"

using namespace engine;

FiringRange::FiringRange(Mode mode, Start start) : Battle(mode, start) {
    // A range started in the hangar has no battle yet, so the test calls Open itself.
    if (start == Start::InBattle) Open();
}

void FiringRange::Open() {
    if (!BattleController::Instance) Enter();
    // The box is 1 high and its centre lies 0.5 below PLACE, so its upper face is exactly at the
    // height of PLACE: it reaches from 39 to 40.
    Load("floor layer=Terrain: BoxCollider center=0,-0.5,0 size=400,1,400").SetWorldPosition(PLACE);
    Me().Owner().SetWorldPosition(PLACE);
    RunUntil([this] { return Firearm().IsWeaponReady(); }, 5);
    Run(1);
}

Guest& FiringRange::AddTarget(const std::string& name, int teamId) {
    // Each newcomer stands 2 further to the right, so that units don't overlap: with one vehicle
    // in the battle the distance is 4, with two it is 6.
    const glm::vec3 aside = PLACE + Me().Owner().Right() * 2.f * float(BattleController::allVehicles->size() + 1);
    Guest& guest = AddPlayer(name, teamId, aside);
    RunUntil([&] { return UnitOf(guest).Part<FirearmsController>().IsWeaponReady(); }, 5);
    Run(.2);
    return guest;
}

glm::vec3 FiringRange::UnderSight(float distance) {
    const SceneObject& lens = Camera::Main()->Owner();
    // The distance counts from the soldier's weapon, not from the camera. If the weapon is 3 ahead
    // of the lens along the view, a distance of 10 gives a point 13 from the lens.
    const float toSoldier = glm::dot(Me().WeaponPosition() - lens.WorldPosition(), lens.Forward());
    return lens.WorldPosition() + lens.Forward() * (toSoldier + distance);
}

void FiringRange::PutUnderSight(VehicleController& unit, const glm::vec3& itsPoint, float distance) {
    // Shifts the whole unit by the gap between its point and the sight, so itsPoint must be a
    // world position taken where the unit stands now.
    unit.Owner().SetWorldPosition(unit.Position() + UnderSight(distance) - itsPoint);
    RunFrames();
}

void FiringRange::SetTrigger(bool isHeld) { Input::Current().ReportKey(Key::MouseLeft, isHeld); }

void FiringRange::FireFor(double seconds) {
    SetTrigger(true);
    Run(seconds);
    SetTrigger(false);
    RunFrames();
}

void FiringRange::Click() {
    FireFor(FRAME);
    Run(.4);
}

std::vector<EventInfo_IIIIV> FiringRange::HitsOn(const Guest& guest) {
    std::vector<EventInfo_IIIIV> hits;
    // The same event code carries other game events too, hence the check of the id.
    for (const realtime::EventData& event : guest.Got(Dispatcher::DISPATCHER_EVENT_CODE))
        if (const auto* adapter = event.CustomData().As<PhotonEventAdapter>(); adapter->eventId == EventId::ShellHit)
            hits.push_back(dynamic_cast<const EventInfo_IIIIV&>(*adapter->eventInfo));
    return hits;
}
