/*
 * Keeps a soldier's latest streamed states and answers where he was at a given moment. Add puts
 * each state in front, so timestamps never rise along the array; At relies on that order to find
 * the two neighbours of a moment, and Blend mixes them. An empty buffer answers with a default
 * state.
 */
#include "game/features/battle/units/soldier/StateBuffer.h"

using namespace engine;

namespace {
constexpr double SHORTEST_INTERVAL = .0001;
/// Two states that are more metres apart than this have a respawn between them, so their positions are not blended.
constexpr float JUMP_DISTANCE = 5;

SoldierState Blend(const SoldierState& older, const SoldierState& newer, float share) {
    SoldierState blend = older;
    const bool isJump = glm::distance(older.pos, newer.pos) > JUMP_DISTANCE;
    blend.pos = isJump ? newer.pos : Lerp(older.pos, newer.pos, share);
    // A quaternion and its negative are the same rotation; the one with a non-negative dot product
    // turns him the short way round.
    const glm::quat nearer = glm::dot(older.rot, newer.rot) < 0 ? -newer.rot : newer.rot;
    blend.rot = glm::normalize(older.rot * (1 - share) + nearer * share);
    blend.aimingAngles = Lerp(older.aimingAngles, newer.aimingAngles, share);
    blend.camSightPoint = Lerp(older.camSightPoint, newer.camSightPoint, share);
    blend.gunSightPoint = Lerp(older.gunSightPoint, newer.gunSightPoint, share);
    return blend;
}
}  // namespace

bool SoldierState::IsSound() const {
    // A NaN fails this comparison, and those in IsOnMap too.
    const bool isRotation = std::abs(glm::length(rot) - 1) < .1f;
    return std::isfinite(timestamp) && isRotation && IsFinite(glm::vec3(controls, 0)) &&
           IsFinite(glm::vec3(aimingAngles, 0)) && IsOnMap(pos) && IsOnMap(camSightPoint) && IsOnMap(gunSightPoint);
}

void StateBuffer::Add(const SoldierState& state) {
    if (_count > 0 && state.timestamp < _states.front().timestamp) return;
    std::shift_right(_states.begin(), _states.end(), 1);
    _states.front() = state;
    _count = std::min(_count + 1, CAPACITY);
}

SoldierState StateBuffer::At(double moment) const {
    std::size_t index = 0;
    while (index + 1 < _count && _states[index].timestamp > moment) ++index;
    const SoldierState& older = _states[index];
    if (index == 0 || moment <= older.timestamp) return older;

    const SoldierState& newer = _states[index - 1];
    const double length = newer.timestamp - older.timestamp;
    // With states at 10.0 and 10.2, the moment 10.05 gives a share of .25. Add lets in equal
    // timestamps, whose length of 0 must not be divided by.
    return length > SHORTEST_INTERVAL ? Blend(older, newer, float((moment - older.timestamp) / length)) : older;
}
