#pragma once
#include "game/ui/controls/AbstractClassForButtons.h"

namespace engine {
class CustomController;
}
namespace ui {
class Sprite;
class TouchItem;
}  // namespace ui

/// The on-screen stick. It follows one finger, and feeds that finger's offset into two axes of the touch controller.
/// A floating stick comes to the finger; a fixed one stays in its place.
class JoystickController : public AbstractClassForButtons {
public:
    /// The rule that all of the player's controls obey: false while a window other than the quick chat is shown.
    static bool CanAct();
    /// Whether the player has chosen the floating stick.
    static bool IsFloating();

    float GetXAxis() const { return _relativeDelta.x; }
    float GetYAxis() const { return _relativeDelta.y; }
    /// While it is off, the stick steers nothing.
    bool IsOn() const { return _isOn; }
    void SetIsOn(bool isOn) { _isOn = isOn; }
    bool JoystickPressed() const { return _fingerId.has_value(); }
    std::optional<int> Finger() const { return _fingerId; }
    bool Visible() const;
    void SetVisible(bool isVisible);

    ui::Rect Coord() const override;
    /// The base's rectangle in pixels, with a margin.
    ui::Rect Area() const;
    bool NeedDeadzone() const override;

    /// Follows the finger that has just come down on the item, unless it follows one already.
    void OnJoystickDown(engine::Ref<ui::TouchItem> item);
    void OnJoystickRelease();

protected:
    void OnWake() override;
    void OnDisabled() override { OnJoystickRelease(); }

private:
    void OnInputSourceUpdate();
    void CalcJoystickPosition(const glm::vec2& finger);
    void Feed() const;

    engine::OptionalRef<ui::Sprite> _boundingSprite;
    engine::Ref<ui::Sprite> _sprJoystickLevel;
    std::string _horizontalAxisKey = "Left Stick X", _verticalAxisKey = "Left Stick Y";
    float _trimmedBorder = 0, _joystickAreaIncreaseKoef = .15f;

    engine::Ref<engine::CustomController> _touchController;
    glm::vec2 _deadZone{0}, _sensitivity{0}, _joystickExtents{1}, _relativeDelta{0};
    std::optional<int> _fingerId;
    bool _isOn = false;
};
