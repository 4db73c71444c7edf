#include "engine/physics/Physics.h"
#include "game/features/battle/camera/BattleCamera.h"
#include "game/features/battle/units/VehicleController.h"

using namespace engine;

/// Sits on a soldier's camera end point, and draws it in towards his head while a wall is beside him. The camera's own
/// obstacle check starts at that point, and shots start at the lens, so it must never lie in or behind a wall. On its
/// way in it rises, so that the player looks over the head and not at it. It also comes nearer while something behind
/// the player keeps the lens close, so that the soldier stays in the picture, and while a corner would cover him or,
/// with the lens close, what he looks at.
class ShoulderClearance : public Component {
protected:
    void OnWake() override;
    void OnFrame() override;

private:
    float FreeShare() const;
    /// A share of the designed offset, and how far behind it the lens can be.
    struct Fit {
        float share, room;
    };
    Fit FitWithin(float limit) const;
    bool IsCovered(const Fit& fit) const;
    bool LooksAtCorner(const glm::vec3& lens) const;
    float RoomForLens(float share) const;
    float ShareForRoom(float room) const;
    float FreeLift(const glm::vec3& place, float lift) const;
    glm::vec3 ToWorld(const glm::vec3& place) const;

    float _radius = .3f;     // below the soldier's own, so that the sweep never starts inside a wall
    float _returnSpeed = 3;  // shares of the whole offset in a second
    float _dodgeSpeed = 6;   // the same, on the way in before a corner
    float _lift = .2f;       // metres above the designed height when it is all the way in
    /// Metres aside of his head and above it, for each metre that the lens is behind. With more he leaves the picture.
    glm::vec2 _spread{.58f, .3f};
    float _head = 1.6f;  // its height
    float _body = .58f;  // a lens that is nearer to his middle is inside him

    Ref<VehicleController> _unit;
    LayerMask _walls;
    glm::vec3 _designed{0};
    float _share = 1;
};

namespace {
constexpr float LENS_RADIUS = .16f;
constexpr int DODGES = 4;  // the places that are tried before a corner
/// With less room behind him he is at the picture's edge or beyond.
constexpr float CLOSE_ROOM = .8f;
/// How near a corner is that would fill the picture, and how much farther he must see past it.
constexpr float CORNER_DISTANCE = 4, CORNER_DEPTH = 1.5f;
}  // namespace

COMPONENT(ShoulderClearance, _radius, _returnSpeed, _dodgeSpeed, _lift, _spread, _head, _body);

void ShoulderClearance::OnWake() {
    _unit = Owner().GetAbove<VehicleController>();
    _walls = LayerMask::Of({"Default", "Terrain", "Ignore Raycast"});
    _designed = Owner().Position();
}

void ShoulderClearance::OnFrame() {
    if (!_unit || !BattleCamera::Instance || BattleCamera::Instance->VehicleInView() != _unit.Get()) return;
    const float delta = float(Time().delta);
    const Fit widest = FitWithin(FreeShare());
    Fit fit = widest;
    for (int step = DODGES; step > 0 && IsCovered(fit); --step)
        fit = FitWithin(widest.share * float(step - 1) / DODGES);
    _share = std::min({widest.share, std::max(fit.share, _share - _dodgeSpeed * delta), _share + _returnSpeed * delta});
    glm::vec3 place = _designed * glm::vec3(_share, 1, _share);
    place.y = std::min(place.y + FreeLift(place, _lift * (1 - _share)), _head + _spread.y * fit.room);
    Owner().SetWorldPosition(ToWorld(place));
}

/// From the soldier's feet, turned as the view is: his body turns later, and the shoulder would slide with it.
glm::vec3 ShoulderClearance::ToWorld(const glm::vec3& place) const {
    const glm::vec3 forward = ProjectOnPlane(BattleCamera::Instance->CamTransform().Forward(), {0, 1, 0});
    return Owner().Parent()->WorldPosition() + LookRotation(forward) * place;
}

/// The largest share up to the limit with which he stays in the picture. Nearer to him there may be less room than at
/// the limit, as before a wall that is seen aslant.
ShoulderClearance::Fit ShoulderClearance::FitWithin(float limit) const {
    const float room = RoomForLens(limit);
    const float least = std::min(room, RoomForLens(std::min(limit, ShareForRoom(room))));
    return {std::min(limit, ShareForRoom(least)), least};
}

/// Whether something stands between his head and the lens, for which only the way to the shoulder need be free, or
/// before the lens alone.
bool ShoulderClearance::IsCovered(const Fit& fit) const {
    const glm::vec3 shoulder = ToWorld(_designed * glm::vec3(fit.share, 1, fit.share));
    const glm::vec3 lens = shoulder - BattleCamera::Instance->CamTransform().Forward() * fit.room;
    return Physics::Current().Linecast(lens, ToWorld({0, _head, 0}), _walls, Triggers::Ignore).has_value() ||
           (fit.room < CLOSE_ROOM && LooksAtCorner(lens));
}

/// Whether the lens has a near wall before it that he himself looks past.
bool ShoulderClearance::LooksAtCorner(const glm::vec3& lens) const {
    const glm::vec3 forward = BattleCamera::Instance->CamTransform().Forward();
    const auto hit = Physics::Current().Raycast(lens, forward, CORNER_DISTANCE, _walls, Triggers::Ignore);
    return hit && !Physics::Current().Raycast(ToWorld({0, _head, 0}), forward, hit->distance + CORNER_DEPTH, _walls,
                                              Triggers::Ignore);
}

/// How far behind the point the lens can be, with so much of the designed offset.
float ShoulderClearance::RoomForLens(float share) const {
    const BattleCamera& camera = *BattleCamera::Instance;
    const glm::vec3 place = ToWorld(_designed * glm::vec3(share, 1, share));
    const float farthest = glm::length(camera.DefaultCameraLocalPos());
    const auto hit = Physics::Current().SphereCast(place, LENS_RADIUS, -camera.CamTransform().Forward(), farthest,
                                                   _walls, Triggers::Ignore);
    return hit ? hit->distance : farthest;
}

/// Far enough in that he is in the picture, and far enough out that the lens is not inside him.
float ShoulderClearance::ShareForRoom(float room) const {
    const float outside = std::sqrt(std::max(_body * _body - room * room, 0.f));
    return std::max(_spread.x * room, outside) / glm::length(_designed * glm::vec3(1, 0, 1));
}

/// How much of the way from the head to the designed place is free, from 0 to 1.
float ShoulderClearance::FreeShare() const {
    const glm::vec3 head = ToWorld({0, _designed.y, 0});
    const glm::vec3 way = ToWorld(_designed) - head;
    const auto hit = Physics::Current().SphereCast(head, _radius, way, glm::length(way), _walls, Triggers::Ignore);
    return hit ? InverseLerp(0, glm::length(way), hit->distance) : 1;
}

/// How far it can rise below a ceiling or an awning. A sweep would begin in touch with the wall beside him, and end
/// there.
float ShoulderClearance::FreeLift(const glm::vec3& place, float lift) const {
    if (lift <= 0) return 0;  // usually no wall is near
    const auto hit = Physics::Current().Raycast(ToWorld(place), {0, 1, 0}, lift + _radius, _walls, Triggers::Ignore);
    return hit ? std::max(hit->distance - _radius, 0.f) : lift;
}
