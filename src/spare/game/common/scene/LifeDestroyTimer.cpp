#include "engine/Engine.h"

/// Destroys its object so many seconds of game time after it woke.
class LifeDestroyTimer : public engine::Component {
protected:
    void OnWake() override { Live(); }

private:
    engine::Routine Live() {
        co_await engine::Seconds(_lifeTime);
        Owner().Destroy();
    }

    float _lifeTime = 0;
};

COMPONENT(LifeDestroyTimer, _lifeTime);
