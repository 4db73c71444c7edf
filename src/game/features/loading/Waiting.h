#pragma once
#include "game/features/loading/NovaruSplashScreen.h"

/// Shows the waiting indicator while it exists: `const Waiting waiting;` before a `co_await`.
class Waiting {
public:
    /// Centred on the object, if one is given.
    explicit Waiting(engine::Ref<engine::SceneObject> over = {}) {
        NovaruSplashScreen::SetActiveWaitingIndicator(true, over);
    }
    Waiting(const Waiting&) = delete;
    ~Waiting() {
        if (NovaruSplashScreen::Instance) NovaruSplashScreen::SetActiveWaitingIndicator(false);
    }
};
