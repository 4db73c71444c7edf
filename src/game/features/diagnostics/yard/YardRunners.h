#pragma once
#include "engine/Engine.h"

namespace engine {
class NavAgent;
}
class YardScore;

/// Lets soldiers run from one random place to the next, inside a box around its object.
class YardRunners final : public engine::Component {
protected:
    void OnStart() override;
    void OnFrame() override;

private:
    struct Runner {
        engine::Ref<engine::NavAgent> agent;
        bool hasGoal = false;
    };

    std::optional<glm::vec3> RandomPlace() const;
    void SendOn(Runner& runner);

    engine::Ref<YardScore> _score;
    engine::Template _runner;
    int _count = 9;
    glm::vec3 _area{10};  // the size of the box

    std::vector<Runner> _runners;
};
