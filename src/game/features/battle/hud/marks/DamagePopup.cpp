#include "game/features/battle/hud/marks/DamagePopup.h"

#include "engine/interface/TextMesh.h"

using namespace engine;

COMPONENT(DamagePopup, _labels, _popupDamageAnimationTime, _popupDamageAnimationDistance, _popupDamageAnimationMaxScale,
          _popupDamageAnimationScalingExtremum, _dissolutionMoment);

namespace {
constexpr float START_HEIGHT = 50;
}

bool DamagePopup::HasValidParameters() const {
    const float startScale = Owner().Scale().x, peak = _popupDamageAnimationScalingExtremum;
    return _popupDamageAnimationTime > 0 && _popupDamageAnimationDistance > 0 && startScale > 0 &&
           _popupDamageAnimationMaxScale >= startScale && peak > 0 && peak < 1;
}

void DamagePopup::Show(int damage) {
    for (const auto& label : _labels) label->SetText(std::to_string(damage));
    if (Owner().IsActive() && _elapsed < _popupDamageAnimationTime) return;
    Owner().SetActive(true);
    _elapsed = 0;
    Draw(0);
}

void DamagePopup::OnFrame() {
    _elapsed += float(Time().delta);
    if (_elapsed < _popupDamageAnimationTime) Draw(_elapsed / _popupDamageAnimationTime);
    else Owner().SetActive(false);
}

void DamagePopup::Draw(float share) {
    const float peak = _popupDamageAnimationScalingExtremum;
    const float swelling = share <= peak ? share / peak : InverseLerp(1, peak, share);
    const float scale = Lerp(_startScale, _popupDamageAnimationMaxScale, swelling);
    Owner().SetPosition({0, START_HEIGHT + share * _popupDamageAnimationDistance, 0});
    Owner().SetScale({scale, scale, 1});
    Owner().SetAlpha(share <= _dissolutionMoment ? 1 : InverseLerp(1, _dissolutionMoment, share));
}
