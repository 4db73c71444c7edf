/*
 * Changes the shadow distance, which belongs to the engine's quality service and not to one
 * object, so both components here keep the value they found. One acts on start and after settings
 * are submitted, and only while its named quality level is in force. The other acts for its whole
 * life, from waking to destruction.
 */
#include "engine/graphics/Quality.h"
#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/SettingsMessages.h"
#include "game/state/project/SettingsValues.h"
#include "game/state/project/quality/QualityLevels.h"

/// Sets how far shadows reach in its scene while one quality level, named here, is in force.
class ShadowDistance : public engine::Component {
public:
    void UpdateShadowDistance() {
        _oldDistance = _quality->ShadowDistance();
        if (_quality->InForce().name != _qualityName) return;
        // The level's name and the graphics level are separate tests: with the default values, a
        // matching name gives 10 at ULTRA and 0 at any other level.
        const bool isUltra = SettingsValues::GraphicsLevel() == QualityLevels::ULTRA;
        _quality->SetShadowDistance(isUltra ? _ultraQualityShadowDistance : _shadowDistance);
    }

protected:
    void OnWake() override {
        _messageBrokerGlobal->Receive<Novaru::Global::Messages::SettingsSubmitedMessage>().Subscribe(
            engine::On<&ShadowDistance::UpdateShadowDistance>(this));
    }
    void OnStart() override { UpdateShadowDistance(); }
    void OnDestroyed() override {
        // _oldDistance is empty if no update ever ran, and then there is nothing to put back.
        if (_restoreOnDestroy && _oldDistance && _quality) _quality->SetShadowDistance(*_oldDistance);
    }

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
    void OnWake() override {
        // Must be read before the next line overwrites it, or the old distance would be lost.
        _storedShadowDistance = _quality->ShadowDistance();
        _quality->SetShadowDistance(_shadowDistance);
    }
    void OnDestroyed() override {
        if (_quality) _quality->SetShadowDistance(_storedShadowDistance);
    }

private:
    engine::Inject<engine::Quality> _quality;
    float _shadowDistance = 400;
    float _storedShadowDistance = 0;
};

COMPONENT(ShadowDistance, _qualityName, _shadowDistance, _ultraQualityShadowDistance, _restoreOnDestroy);
COMPONENT(ShadowDistanceSwitcher, _shadowDistance);
