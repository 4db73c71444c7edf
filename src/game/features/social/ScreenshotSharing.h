#pragma once
#include "engine/Engine.h"

namespace ui {
class TouchItem;
}

/// Sits beside a `SocialButton`: posts a picture of the screen on the player's social network.
class ScreenshotSharing : public engine::Component {
public:
    bool IsPosting() const { return _postingInProgress; }
    /// Does nothing during another post, or without a social network. The button is disabled until the post has ended.
    void Share(std::string text);

private:
    engine::Flow Post(std::string text);
    void Release();

    engine::Ref<ui::TouchItem> _button;
    bool _postingInProgress = false;
};
