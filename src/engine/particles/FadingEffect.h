#pragma once
#include "engine/graphics/effects/EffectRenderer.h"

namespace engine {

/// The base of particles, trails and tracers: adds shapes at the end of a frame, when its object has been placed, and
/// keeps the picture fresh until the last of them has faded. Switching it off removes them.
class FadingEffect : public EffectRenderer {
public:
    /// Removes all that it shows, at once.
    void Clear();

protected:
    /// Runs in every frame after OnLateFrame.
    virtual void Emit() {}
    virtual void ForgetShapes() = 0;

    /// To be called for each added shape, with the game time until which it lasts.
    void ShowUntil(double time);
    bool IsShowing() const { return _isShowing && Time().scaled < _shownUntil; }

    void OnEnabled() override;
    void OnDisabled() override;

private:
    void OnFrameEnd();

    double _shownUntil = 0;
    bool _isShowing = false;
};

}  // namespace engine
