#include "engine/interface/TextMesh.h"

/// A development aid: shows the smoothed frame time. The template Debug/FPSDisplay puts it in the screen's corner.
class FPSDisplay : public engine::Component {
protected:
    void OnFrame() override {
        constexpr double SMOOTHING = .1;
        _deltaTime += (engine::Time().delta - _deltaTime) * SMOOTHING;
        if (_deltaTime > 0) _label->SetText(fmt::format("{:.1f} ms ({:.0f} fps)", _deltaTime * 1000, 1 / _deltaTime));
    }

private:
    engine::Ref<ui::TextMesh> _label;
    double _deltaTime = 0;
};

COMPONENT(FPSDisplay, _label);
