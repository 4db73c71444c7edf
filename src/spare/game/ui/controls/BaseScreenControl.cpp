/*
 * Keeps the enabled and active flags of a touch control and turns their changes into a sprite
 * colour and an event. Enabling the component first runs Init, which subscribes to the touch item
 * and computes the touch area, and then sets the enabled flag. The two flags are stored
 * separately, so a control deactivated by the game stays unusable when its component is disabled
 * and enabled again.
 */
#include "game/ui/controls/BaseScreenControl.h"

#include "engine/graphics/Screen.h"
#include "engine/text/Format.h"
#include "game/common/logging/Log.h"

COMPONENT(Novaru::ScreenControls::BaseScreenControl, _uiItem, _controlSprite, _areaExtendQualifier, _colorNormalState,
          _colorDisabledState, _isDebugEnabled);

namespace Novaru::ScreenControls {

void BaseScreenControl::OnEnabled() {
    // The flag is set only at the end of Init, so a control with a missing reference tries again
    // the next time it is enabled.
    if (!_isInitialized) Init();
    Enabled();
}

void BaseScreenControl::Init() {
    Log("Init");
    // Both references are checked before the first subscription, so a failed attempt leaves no
    // handlers behind that a later one would double.
    if (!_uiItem) return Core::Analysis::Log::Error(engine::Format("{0}: uiItem is null!", Name()));
    if (!_controlSprite) return Core::Analysis::Log::Error(engine::Format("{0}: controlSprite is null!", Name()));
    _uiItem->onDown.Add(engine::On<&BaseScreenControl::OnDown>(this));
    _uiItem->onUp.Add(engine::On<&BaseScreenControl::OnUp>(this));
    _uiItem->onClick.Add(engine::On<&BaseScreenControl::OnClick>(this));
    _uiItem->onRelease.Add(engine::On<&BaseScreenControl::OnRelease>(this));
    CalcArea();
    // The area is held in pixels, so it has to be computed anew when the screen's size changes.
    _screen->onResize.Add(engine::On<&BaseScreenControl::CalcArea>(this));
    _isInitialized = true;
}

void BaseScreenControl::Destroyed() { Log("Destroyed"); }

/// The margin is a share of the sprite's own half size, whatever the screen's scale.
void BaseScreenControl::CalcArea() {
    const engine::SceneObject& sprite = _controlSprite->Owner();
    const glm::vec2 half = sprite.Size() * .5f, margin = _areaExtendQualifier * half;
    const glm::vec2 topLeft = _screen->ToPixels(sprite.ToWorld({-half.x, half.y, 0}));
    const glm::vec2 bottomRight = _screen->ToPixels(sprite.ToWorld({half.x, -half.y, 0}));
    // The rectangle takes its lowest corner first, hence left x with bottom y, then right x with
    // top y.
    _area = {glm::vec2(topLeft.x, bottomRight.y) - margin, glm::vec2(bottomRight.x, topLeft.y) + margin};
}

void BaseScreenControl::Enabled() {
    Log("Enabled");
    SetIsEnabled(true);
}

void BaseScreenControl::Disabled() {
    Log("Disabled");
    SetIsEnabled(false);
}

void BaseScreenControl::Activate() {
    Log("Activate");
    SetIsActive(true);
}

void BaseScreenControl::Deactivate() {
    Log("Deactivate");
    SetIsActive(false);
}

void BaseScreenControl::SetIsEnabled(bool isEnabled) {
    // The exchange stores the new value and returns the old one, so setting the same state twice
    // notifies nobody.
    if (std::exchange(_isEnabled, isEnabled) != isEnabled) OnStateChanged();
}

void BaseScreenControl::SetIsActive(bool isActive) {
    // While the control is disabled, the flag is only stored: IsActive() is false either way.
    // Enabling reports the result later.
    if (std::exchange(_isActive, isActive) != isActive && _isEnabled) OnStateChanged();
}

void BaseScreenControl::OnStateChanged() {
    Log(engine::Format("On state changed: enabled={0}, active={1}", _isEnabled, IsActive()));
    // The sprite can be absent here, since Enabled() also runs after a failed Init.
    if (_controlSprite) _controlSprite->SetColor(IsActive() ? _colorNormalState : _colorDisabledState);
    StateChangedAction.Raise(this, IsActive());
}

void BaseScreenControl::Log(std::string_view message) const {
    if (_isDebugEnabled) engine::LogInfo("{}: {}", Name(), message);
}

}  // namespace Novaru::ScreenControls
