#pragma once
#include "engine/Engine.h"
#include "game/common/exchange/Services.h"

namespace engine {
class Quality;
}

/// Sets how far shadows reach in its scene while one quality level, named here, is in force.
class ShadowDistance : public engine::Component {
public:
    void UpdateShadowDistance();

protected:
    void OnWake() override;
    void OnStart() override { UpdateShadowDistance(); }
    void OnDestroyed() override;

private:
    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Inject<engine::Quality> _quality;
    std::string _qualityName;
    float _shadowDistance = 0, _ultraQualityShadowDistance = 10;
    bool _restoreOnDestroy = false;
    std::optional<float> _oldDistance;
};

/// Sets how far shadows reach for as long as it exists.
class ShadowDistanceSwitcher : public engine::Component {
protected:
    void OnWake() override;
    void OnDestroyed() override;

private:
    engine::Inject<engine::Quality> _quality;
    float _shadowDistance = 400;
    float _storedShadowDistance = 0;
};
