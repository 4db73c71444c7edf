#include "engine/interface/controls/ScrollArea.h"
#include "game/features/sliding/SmoothTransformPosition.h"

/// Slides its object in from beyond the end of a list whenever that list's length changes. A longer way takes longer.
class SmoothTransformPositionWithScrollArea : public SmoothTransformPosition {
protected:
    void OnWake() override {
        SmoothTransformPosition::OnWake();
        _scrollArea->onLengthChange.Add(engine::On<&SmoothTransformPosition::StartMoving>(this));
    }
    void OnEnabled() override {}
    glm::vec3 GetStartPosition() override {
        const glm::vec3 way =
            deltaStartpos + engine::Normalized(_startPositionDirection) * _scrollArea->ContentLength();
        tweenDuration = _moveSpeed > 0 ? glm::length(way) / _moveSpeed : 0;
        return _endPosition + way;
    }

private:
    engine::Ref<ui::ScrollArea> _scrollArea;
    glm::vec3 _startPositionDirection{0};
    float _moveSpeed = 100;  // units a second
};

COMPONENT(SmoothTransformPositionWithScrollArea, _scrollArea, _startPositionDirection, _moveSpeed);
