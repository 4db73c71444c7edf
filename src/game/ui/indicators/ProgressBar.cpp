/*
 * Keeps a clamped fraction and redraws the filler from it. SetPercentage, the first Init and, for
 * bars without a fixed length, a change of shape all lead to Refill, which hides an empty filler
 * or passes on to Uncover or Grow.
 */
#include "game/ui/indicators/ProgressBar.h"

COMPONENT(ProgressBar, _bg, _fillerSliced, _fillerTiled, _fillerClipped, _minFillerLength, _fullSize,
          _leftGradientBorder, _rightGradientBorder, _isVertical);

static constexpr float EMPTY = 1e-6f;

void ProgressBar::Init() {
    if (std::exchange(_isInited, true)) return;
    Refill();
}

void ProgressBar::OnReshaped() {
    // A bar with a fixed full length doesn't depend on its owner's size, so it needs no redraw.
    if (_isInited && _fullSize == 0) Refill();
}

void ProgressBar::SetPercentage(float percentage) {
    // Draws the initial state first, because a first value equal to the stored one returns on the
    // next line.
    Init();
    if (engine::Approximately(percentage, _percentage)) return;
    _percentage = std::isnan(percentage) ? 0 : engine::Clamp01(percentage);
    Refill();
}

void ProgressBar::Refill() {
    Filler().Owner().SetActive(_percentage >= EMPTY);
    if (_percentage < EMPTY) return;
    if (_fillerClipped) Uncover();
    else Grow();
}

void ProgressBar::Uncover() {
    ui::Rect shown = _fillerClipped->Shown();
    shown.max[_isVertical] = shown.min[_isVertical] + _percentage;
    _fillerClipped->SetShown(shown);
}

void ProgressBar::Grow() {
    float full = _fullSize != 0 ? _fullSize : Owner().Size()[_isVertical];
    float caps = _leftGradientBorder + _rightGradientBorder;
    engine::SceneObject& filler = (_fillerSliced ? *_fillerSliced : Filler()).Owner();
    glm::vec2 size = filler.Size();
    // The caps are always drawn in full: with a full length of 200, caps of 10 and 10 and a
    // fraction of 0.5, the length is 0.5 * 180 + 20 = 110.
    size[_isVertical] = engine::Clamp(_percentage * (full - caps) + caps, _minFillerLength, full);
    filler.SetSize(size);
}

ui::Sprite& ProgressBar::Filler() const {
    if (_fillerTiled) return *_fillerTiled;
    return _fillerClipped ? *_fillerClipped : *_fillerSliced;
}

float ProgressBar::FillerWidth() const { return Filler().Covered().Size().x * std::abs(FillerScale()); }

void ProgressBar::SetBarSprite(std::string_view name) {
    if (!name.empty()) Filler().SetImage(name);
}
