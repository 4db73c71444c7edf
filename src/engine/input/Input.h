#pragma once
#include <bitset>
#include <glm/vec2.hpp>

#include "engine/Engine.h"
#include "engine/input/InputPlayer.h"
#include "engine/interface/Hand.h"

namespace ui {
class Interface;
}

namespace engine {

class Screen;

/// A finger on the screen, in pixels from the lower left corner. The mouse with its left button held is one, too.
struct Touch {
    static constexpr int MOUSE = -1;
    enum class Phase { Began, Held, Ended };

    int finger = 0;
    Phase phase = Phase::Began;
    glm::vec2 position{0}, moved{0};  // since the last frame
    ui::PressTime press;              // with which it began
};

/// Keys, mouse, fingers and gamepads. Input that a window or a test reports takes effect with the next frame, and never
/// changes within a frame; even the shortest press lasts for one.
class Input : public Service, public Single<Input> {
public:
    /// The named actions and axes of a player. There is only number 0.
    InputPlayer& Player(int id = 0) { return _players.at(std::size_t(id)); }
    /// Raised at a frame's start, before the actions are evaluated. Handlers set the values of custom controllers.
    Event<> onSourcesUpdate;

    bool IsHeld(Key key) const { return _held[std::size_t(key)]; }
    bool WentDown(Key key) const { return IsHeld(key) && !_heldBefore[std::size_t(key)]; }
    bool WentUp(Key key) const { return !IsHeld(key) && _heldBefore[std::size_t(key)]; }
    float Value(Axis axis) const { return _axes[std::size_t(axis)]; }
    const std::vector<Touch>& Touches() const { return _touches; }
    /// Since a key, the mouse, a finger or a gamepad was last used.
    double IdleSeconds() const;
    /// The names of those that are plugged in.
    std::vector<std::string> gamepads;
    /// What the tilt sensor feels, in g; zero without one.
    glm::vec3 acceleration{0};

    // ---- for a window or a test; pointers go on to the interface
    /// A held key may be reported again as it repeats. Return and Escape in a text field never reach the game.
    void ReportKey(Key key, bool isHeld);
    void ReportAxis(Axis axis, float value);
    void ReportMouse(const glm::vec2& position);
    void ReportFinger(int finger, Touch::Phase phase, const glm::vec2& position);

protected:
    void Initialize() override;

private:
    using Keys = std::bitset<ValuesOf<Key>().size()>;
    using Axes = std::array<float, ValuesOf<Axis>().size()>;
    void TakeReports();
    void UpdateActions();
    void TakeFingers();
    bool OfferToTextField(Key key, bool isHeld);
    void TellInterface(const Touch& touch);

    Inject<Screen> _screen;
    Inject<ui::Interface> _interface;
    std::array<InputPlayer, 1> _players;
    Keys _held, _heldBefore;
    Axes _axes{};
    glm::vec2 _mousePosition{0};
    std::vector<Touch> _touches;

    Keys _reportedKeys, _reportedPresses;
    Keys _takenByTextField;  // hidden from the game until they are released
    Axes _reportedAxes{};
    glm::vec2 _reportedMouse{0};
    std::vector<Touch> _reportedFingers;
    std::vector<Touch> _takenFingers;  // empty between frames; it only keeps its memory
    bool _hasLostFocus = false;        // since the fingers were last taken
    double _lastUsedAt = 0;
};

}  // namespace engine
