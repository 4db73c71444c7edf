#include "game/state/project/quality/ShadowDistance.h"

#include "engine/graphics/Quality.h"
#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/SettingsMessages.h"
#include "game/state/project/SettingsValues.h"
#include "game/state/project/quality/QualityLevels.h"

COMPONENT(ShadowDistance, _qualityName, _shadowDistance, _ultraQualityShadowDistance, _restoreOnDestroy);
COMPONENT(ShadowDistanceSwitcher, _shadowDistance);

void ShadowDistance::OnWake() {
    _messageBrokerGlobal->Receive<Novaru::Global::Messages::SettingsSubmitedMessage>().Subscribe(
        engine::On<&ShadowDistance::UpdateShadowDistance>(this));
}

void ShadowDistance::UpdateShadowDistance() {
    _oldDistance = _quality->ShadowDistance();
    if (_quality->InForce().name != _qualityName) return;
    const bool isUltra = SettingsValues::GraphicsLevel() == QualityLevels::ULTRA;
    _quality->SetShadowDistance(isUltra ? _ultraQualityShadowDistance : _shadowDistance);
}

void ShadowDistance::OnDestroyed() {
    if (_restoreOnDestroy && _oldDistance && _quality) _quality->SetShadowDistance(*_oldDistance);
}

void ShadowDistanceSwitcher::OnWake() {
    _storedShadowDistance = _quality->ShadowDistance();
    _quality->SetShadowDistance(_shadowDistance);
}

void ShadowDistanceSwitcher::OnDestroyed() {
    if (_quality) _quality->SetShadowDistance(_storedShadowDistance);
}
