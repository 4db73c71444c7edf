#pragma once
#include "engine/Engine.h"

/// What the finger that swipes over a battle does.
class TouchReceiver {
public:
    /// The swipe's movement in this frame, in pixels of the reference screen.
    static inline engine::PerRun<glm::vec2> DeltaTouchPosition{glm::vec2(0)};
};
