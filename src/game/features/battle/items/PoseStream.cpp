/*
 * Sends an object's pose from its owner, and plays it back on copies slightly in the past.
 * OnReadStream queues poses by server time, and OnFrame blends the two around the delayed moment.
 * An owner receives no poses, so OnFrame leaves its object alone.
 */
#include "game/features/battle/items/PoseStream.h"

#include "game/features/battle/units/soldier/SoldierClone.h"
#include "realtime/Client.h"
#include "realtime/objects/NetworkView.h"

using namespace engine;

COMPONENT(PoseStream);

namespace {
/// A copy lags as much as the soldiers.
constexpr double DELAY = SoldierClone::INTERPOLATION_BACK_TIME;
constexpr std::size_t MOST_POSES = 20;
}  // namespace

void PoseStream::OnWriteStream(realtime::StreamWriter& stream) {
    if (!_hasBegun) return;
    stream.SendNext(Owner().WorldPosition());
    stream.SendNext(Owner().WorldRotation());
}

void PoseStream::OnReadStream(realtime::StreamReader& stream, const realtime::MessageInfo& info) {
    const auto position = stream.ReceiveNext<glm::vec3>();
    const auto rotation = glm::normalize(stream.ReceiveNext<glm::quat>());
    if (!IsFinite(position) || !IsFinite(rotation) || !std::isfinite(info.sentServerTime)) return;
    // Late and duplicate poses are dropped, which keeps the times strictly rising, as OnFrame
    // needs.
    if (!_poses.empty() && info.sentServerTime <= _poses.back().time) return;
    if (_poses.size() == MOST_POSES) _poses.pop_front();
    _poses.push_back({position, rotation, info.sentServerTime});
    _view = info.view;
}

void PoseStream::OnFrame() {
    if (_poses.empty() || !_view) return;
    const double time = _client->Time() - _view->CopyLag(DELAY);
    while (_poses.size() > 1 && _poses[1].time <= time) _poses.pop_front();
    if (_poses.front().time > time) return;
    const Pose &from = _poses.front(), &to = _poses[std::min<std::size_t>(1, _poses.size() - 1)];
    // Poses at 10.0 and 10.1 give a share of .25 at 10.025. A single pose is both ends, so the
    // share is 0 and the object rests there.
    const float share = to.time > from.time ? float((time - from.time) / (to.time - from.time)) : 0;
    Owner().SetWorldPosition(Lerp(from.position, to.position, share));
    Owner().SetWorldRotation(Slerp(from.rotation, to.rotation, share));
    _hasBegun = true;
}

void PoseStream::EndAt(const glm::vec3& position) {
    _poses.clear();
    _hasBegun = true;
    Owner().SetWorldPosition(position);
}
