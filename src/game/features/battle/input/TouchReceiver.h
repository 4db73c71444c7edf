#pragma once
#include "engine/Engine.h"

namespace ui {
class Interface;
}

/// Reads the swipe that turns the view, and lets several fingers work at once while a battle lasts. In the scene its
/// object comes before the camera's, so that the view turns in the same frame in which the finger moves.
class TouchReceiver : public engine::Component {
public:
    /// The swipe's movement in this frame, in pixels of the reference screen.
    static inline engine::PerRun<glm::vec2> DeltaTouchPosition{glm::vec2(0)};

    /// Keeps a finger from turning the view until it is lifted.
    static void LockFinger(int finger) { *_lockedFingerId = finger; }
    static void ResetTouchReciever() { *DeltaTouchPosition = glm::vec2(0); }

protected:
    void OnWake() override;
    void OnLateFrame() override;
    void OnDestroyed() override;

private:
    void OnBattleBtnPressed() { _battleBtnPressed = true; }
    void CheckTouches() const;

    static inline engine::PerRun<std::optional<int>> _lockedFingerId;
    engine::Inject<ui::Interface> _interface;
    bool _battleBtnPressed = false;
};
