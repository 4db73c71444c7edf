#pragma once
#include "engine/graphics/Screen.h"

namespace Novaru::Exchange {
class IMessageBrokerGlobal;
}

/// Watches the screen: announces a new size or window mode, and narrows a phone's screen that is wider than 16:9.
class ScreenExtensions : public engine::Component {
public:
    static constexpr float THE_MOST_NARROW_RESOLUTION = 1.7777778f;
    enum class AspectRatio { SixteenToNine, FourToThree, SixteenToTen };

    /// The aspect ratio of the main camera.
    static AspectRatio Aspect();
    bool IsNarrowScreen() const {
        return float(_screen->Width()) / float(_screen->Height()) > THE_MOST_NARROW_RESOLUTION;
    }

protected:
    void OnWake() override;
    void OnFrame() override;

private:
    enum class State { Fullscreen, Window };
    State StateNow() const { return _screen->IsFullScreen() ? State::Fullscreen : State::Window; }
    bool NeedsNarrowing() const;
    void Narrow();
    engine::Routine FixForNarrowScreen();
    engine::Routine OnResolutionChange();
    void OnWindowModeChange();
    void Describe(std::string_view occasion) const;

    engine::Inject<engine::Screen> _screen;
    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    glm::ivec2 _size{0};
    State _state = State::Window;
    engine::Routine _narrowScreenFix, _resolutionChangingRoutine;
};
