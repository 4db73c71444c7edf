#pragma once

#include "game/features/report/IMoveRecorder.h"

namespace realtime {
class Client;
}

/// Where the own unit was at a moment of the realtime service's clock.
struct PlayerPositionMark {
    glm::vec3 position;
    double timestamp;
};

/// Records the own unit's track through a battle, for the reports to the game server.
class MoveStatistic : public engine::Service, public IMoveRecorder {
public:
    void SetStatisticTarget(engine::Ref<engine::SceneObject> target) { _statisticTarget = target; }
    /// Takes effect at the next `Enable`.
    void SetInterval(float seconds) { _interval = seconds; }
    float GetInterval() const { return _interval; }
    /// A mark is only taken while the condition holds.
    void SetMarkCondition(std::function<bool()> condition) { _markCondition = std::move(condition); }

    /// Starts a new track, which ends with its target.
    void Enable();
    void MarkPosition(glm::vec3 position, double timestamp) { _marksList.push_back({position, timestamp}); }

    bool IsRecording() const override { return _isEnabled; }
    std::string TakeMarks() override;
    void StopRecording() override;

protected:
    void OnInjected() override { Current = this; }

private:
    engine::Flow Record(engine::CancelToken whileEnabled);

    engine::Inject<realtime::Client> _client;
    float _interval = 10;
    std::vector<PlayerPositionMark> _marksList;
    bool _isEnabled = false;
    engine::Ref<engine::SceneObject> _statisticTarget;
    std::function<bool()> _markCondition = [] { return true; };
    engine::CancelSource _recording;
};
