#pragma once

#include "engine/Engine.h"

class BonusItem;
namespace realtime {
class Client;
}

/// Lets a pick-up on a bonus point appear at its time, and marks the place until then.
class MapBonus : public engine::Component {
public:
    void Show();

protected:
    void OnDestroyed() override { RemoveEffect(); }

private:
    engine::Routine AppearInTime();
    void RemoveEffect();

    engine::Inject<realtime::Client> _client;
    engine::Template _appearanceEffect;
    engine::Ref<BonusItem> _bonusItem;
    engine::Ref<engine::SceneObject> _shownEffect;
};
