#include "engine/graphics/light/Light.h"

/// Lets the range of the light beside it swing between two values.
class PulsingRangeLight : public engine::Component {
protected:
    void OnWake() override { _light = Owner().Get<engine::Light>(); }
    void OnFrame() override {
        const float swing = _maxRange - _minRange;
        _light->SetRange(_minRange + (swing > 0 ? engine::PingPong(_speed * float(engine::Time().scaled), swing) : 0));
    }

private:
    float _minRange = 0, _maxRange = 0;
    float _speed = 1;  // metres a second
    engine::Ref<engine::Light> _light;
};

COMPONENT(PulsingRangeLight, _minRange, _maxRange, _speed);
