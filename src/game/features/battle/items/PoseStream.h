#pragma once

#include "realtime/objects/NetworkStream.h"

namespace realtime {
class Client;
}

/// Carries its object's place and turn from the owner to the copies, which show them a moment later. Until the owner
/// begins, a copy stays where it was made; then it jumps to the first pose.
class PoseStream : public engine::Component, public realtime::Observable {
public:
    /// On the owner.
    void Begin() { _hasBegun = true; }
    bool HasBegun() const { return _hasBegun; }
    /// On a copy: puts it at the place, and forgets the poses that it has not shown yet.
    void EndAt(const glm::vec3& position);

    void OnWriteStream(realtime::StreamWriter& stream) override;
    void OnReadStream(realtime::StreamReader& stream, const realtime::MessageInfo& info) override;

protected:
    void OnFrame() override;

private:
    struct Pose {
        glm::vec3 position;
        glm::quat rotation;
        double time;
    };

    engine::Inject<realtime::Client> _client;
    engine::Ref<realtime::NetworkView> _view;
    std::deque<Pose> _poses;  // oldest first
    bool _hasBegun = false;
};
