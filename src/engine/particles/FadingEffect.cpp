#include "engine/particles/FadingEffect.h"

COMPONENT(engine::FadingEffect);

namespace engine {

void FadingEffect::Clear() {
    if (std::exchange(_isShowing, false)) SceneObject::NoteChange();
    _shownUntil = 0;
    ForgetShapes();
}

void FadingEffect::ShowUntil(double time) {
    _shownUntil = std::max(_shownUntil, time);
    _isShowing = true;
    SceneObject::NoteChange();
}

void FadingEffect::OnEnabled() {
    EffectRenderer::OnEnabled();
    WhileEnabled(FrameLoop::Current().onEmit.Add(On<&FadingEffect::OnFrameEnd>(this)));
}

void FadingEffect::OnDisabled() {
    Clear();
    EffectRenderer::OnDisabled();
}

void FadingEffect::OnFrameEnd() {
    if (_isShowing && !IsShowing()) Clear();
    Emit();
    if (_isShowing && Time().delta > 0) SceneObject::NoteChange();
}

}  // namespace engine
