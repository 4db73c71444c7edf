#pragma once

#include "game/features/battle/units/soldier/SoldierPart.h"
#include "game/features/battle/units/soldier/StateBuffer.h"
#include "realtime/objects/NetworkStream.h"

/// The soldier's stream. His owner writes it, and every other client shows its copy of him a moment in the past.
class SoldierClone : public SoldierPart, public realtime::Observable {
public:
    static constexpr double INTERPOLATION_BACK_TIME = .36;

    /// Poses the copy for this frame.
    void MoveClone();
    /// The copy stays hidden until its stream has reached the new place.
    void AfterRespawnClone();
    const glm::vec3& GunSightPointSync() const { return _gunSightPointSync; }

    void OnWriteStream(realtime::StreamWriter& stream) override;
    void OnReadStream(realtime::StreamReader& stream, const realtime::MessageInfo& info) override;

private:
    void RotateCloneThings(const SoldierState& state);
    void AfterSetPositionSync(const SoldierState& state);
    engine::Routine CloneInterpolationRespawnRoutine();
    void ShowClone();

    engine::Inject<realtime::Client> _client;
    StateBuffer _buffer;
    glm::vec3 _gunSightPointSync{0};
    bool _isDueToShow = false;
};
