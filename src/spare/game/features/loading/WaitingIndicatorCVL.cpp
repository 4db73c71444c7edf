#include "game/features/loading/WaitingIndicatorBase.h"

/// An indicator that turns in whole steps, as a clock's hand does.
class WaitingIndicatorCVL : public WaitingIndicatorBase {
protected:
    float Turn() override;

private:
    float _rotateSmoothlyPause = 0.1f, _rotateSmoothlyAngle = -18, _counter = 0;
};
COMPONENT(WaitingIndicatorCVL, _rotateSmoothlyPause, _rotateSmoothlyAngle);

float WaitingIndicatorCVL::Turn() {
    _counter += float(engine::Clock::PHYSICS_STEP);
    if (_counter < _rotateSmoothlyPause && !engine::Approximately(_counter, _rotateSmoothlyPause)) return 0;
    _counter = 0;
    return _rotateSmoothlyAngle;
}
