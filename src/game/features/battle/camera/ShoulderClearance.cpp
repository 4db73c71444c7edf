#include "engine/physics/Physics.h"
#include "game/features/battle/camera/BattleCamera.h"
#include "game/features/battle/units/VehicleController.h"

using namespace engine;

/// Sits on a soldier's camera end point, and draws it in towards his head while a wall is beside him. The camera's own
/// obstacle check starts at that point, and shots start at the lens, so it must never lie in or behind a wall. On its
/// way in it rises, so that the player looks over the head and not at it.
class ShoulderClearance : public Component {
protected:
    void OnWake() override;
    void OnFrame() override;

private:
    float FreeShare() const;
    float FreeLift(const glm::vec3& place, float lift) const;

    float _radius = .3f;     // below the soldier's own, so that the sweep never starts inside a wall
    float _returnSpeed = 3;  // shares of the whole offset in a second
    float _lift = .5f;       // metres above the designed height when it is all the way in

    Ref<VehicleController> _unit;
    LayerMask _walls;
    glm::vec3 _designed{0};
    float _share = 1;
};

COMPONENT(ShoulderClearance, _radius, _returnSpeed, _lift);

void ShoulderClearance::OnWake() {
    _unit = Owner().GetAbove<VehicleController>();
    _walls = LayerMask::Of({"Default", "Terrain"});
    _designed = Owner().Position();
}

void ShoulderClearance::OnFrame() {
    if (!_unit || !BattleCamera::Instance || BattleCamera::Instance->VehicleInView() != _unit.Get()) return;
    _share = std::min(FreeShare(), _share + _returnSpeed * float(Time().delta));
    const glm::vec3 place = _designed * glm::vec3(_share, 1, _share);
    Owner().SetPosition(place + glm::vec3(0, FreeLift(place, _lift * (1 - _share)), 0));
}

/// How much of the way from the head to the designed place is free, from 0 to 1.
float ShoulderClearance::FreeShare() const {
    const glm::vec3 head = Owner().Parent()->ToWorld({0, _designed.y, 0});
    const glm::vec3 way = Owner().Parent()->ToWorld(_designed) - head;
    const auto hit = Physics::Current().SphereCast(head, _radius, way, glm::length(way), _walls, Triggers::Ignore);
    return hit ? InverseLerp(0, glm::length(way), hit->distance) : 1;
}

/// How far it can rise below a ceiling or an awning. A sweep would begin in touch with the wall beside him, and end
/// there.
float ShoulderClearance::FreeLift(const glm::vec3& place, float lift) const {
    if (lift <= 0) return 0;  // usually no wall is near
    const auto hit = Physics::Current().Raycast(Owner().Parent()->ToWorld(place), {0, 1, 0}, lift + _radius, _walls,
                                                Triggers::Ignore);
    return hit ? std::max(hit->distance - _radius, 0.f) : lift;
}
