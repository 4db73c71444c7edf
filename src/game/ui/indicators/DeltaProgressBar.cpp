/*
 * Turns four public fields into a fill, a coloured stretch and two labels. Calculate does all the
 * drawing and nothing else triggers it, so a changed field stays invisible until the next call.
 * Values pass through ShareOf, which maps them to the bar and clamps them, while the labels print
 * them unclamped.
 */
#include "game/ui/indicators/DeltaProgressBar.h"

#include "engine/interface/Sprite.h"
#include "engine/interface/TextMesh.h"
#include "engine/text/Format.h"
#include "game/common/localization/ICultureSource.h"
#include "game/ui/indicators/ProgressBar.h"

COMPONENT(DeltaProgressBar, _backgroundScrollbar, _deltaSprite, _lblValue, _lblDelta, _equalMark, _positiveDeltaColor,
          _negativeDeltaColor, _valueFormat, _deltaFormat, _lean, _isVertical);

void DeltaProgressBar::Calculate() {
    const bool differs = !engine::Approximately(PrimaryValue, SecondaryValue);
    _backgroundScrollbar->SetPercentage(ShareOf(PrimaryValue));
    _lblValue->SetText(engine::ToText(SecondaryValue, _valueFormat, ICultureSource::PlayerCulture()));
    // Two different values above MaxValue both clamp to 1, so the stretch is hidden while the
    // labels still show the difference.
    _deltaSprite->Owner().SetActive(differs && ShareOf(PrimaryValue) != ShareOf(SecondaryValue));
    _lblDelta->Owner().SetActive(differs);
    if (_equalMark) _equalMark->SetActive(!differs);
    if (!differs) return;

    // With IsInverse a delta of -2 gives false != true, so a decrease gets the positive colour.
    const ui::Color color((DeltaValue() > 0) != IsInverse ? _positiveDeltaColor : _negativeDeltaColor);
    _deltaSprite->SetColor(color);
    _lblDelta->SetColor(color);
    _lblDelta->SetText(engine::ToText(DeltaValue(), _deltaFormat, ICultureSource::PlayerCulture()));
    PlaceDelta();
}

float DeltaProgressBar::ShareOf(float value) const { return MaxValue > 0 ? engine::Clamp01(value / MaxValue) : 0; }

void DeltaProgressBar::PlaceDelta() {
    const float length = _backgroundScrollbar->Owner().Size()[_isVertical];
    // With a length of 200, a maximum of 100, values 40 and 60 and a lean of 5, the stretch runs
    // from 75 to 120.
    const float begin = std::max(0.f, length * ShareOf(std::min(PrimaryValue, SecondaryValue)) - _lean);
    const float end = length * ShareOf(std::max(PrimaryValue, SecondaryValue));
    engine::SceneObject& delta = _deltaSprite->Owner();
    glm::vec2 size = delta.Size();
    glm::vec3 position = delta.Position();
    size[_isVertical] = end - begin;
    position[_isVertical] = begin;
    delta.SetSize(size);
    delta.SetPosition(position);
}
