#include "game/features/battle/input/JoystickController.h"

#include "engine/graphics/Screen.h"
#include "engine/input/CustomController.h"
#include "engine/input/Input.h"
#include "engine/interface/Ui.h"
#include "game/common/logging/Log.h"
#include "game/common/math/HelpTools.h"
#include "game/features/battle/controls/ScreenRect.h"
#include "game/features/battle/hud/BattleSettings.h"
#include "game/features/battle/hud/StatTable.h"
#include "game/features/battle/input/CursorManager.h"
#include "game/features/battle/input/TouchReceiver.h"
#include "game/state/project/GameIdentity.h"
#include "game/state/project/input/Input.h"
#include "game/state/project/input/InputSettingsSaveLoad.h"

using namespace engine;
using Stored = InputSettingsSaveLoad;

COMPONENT(JoystickController, _boundingSprite, _sprJoystickLevel, _horizontalAxisKey, _verticalAxisKey, _trimmedBorder,
          _joystickAreaIncreaseKoef);

namespace {
constexpr float SPRINT_AMLITUDE = .6f, SPRINT_FROM = .9f;
constexpr float LARGEST_DEAD_ZONE = .9f;  // a larger one would leave the stick no way
constexpr float EDGE_MARGIN = 110;        // from the screen's edge to the floating stick's middle

bool IsVantorra() { return GameIdentity::IsGame(GameIdentity::Game::Vantorra); }
bool HidesAtRest() { return IsVantorra() && JoystickController::IsFloating(); }
glm::vec3 PointOf(const Touch& touch) { return {Screen::Current().ToInterface(touch.position), 0}; }

/// Where the stick comes to for a finger. It keeps off the edge, so that it can be pushed all the way to each side.
glm::vec3 PlaceFor(const Touch& touch) {
    const glm::vec2 corner = Screen::Current().ToInterface(Screen::Current().Size()) - EDGE_MARGIN;
    return {glm::clamp(glm::vec2(PointOf(touch)), -corner, corner), 0};
}
}  // namespace

/// A battle that is played by touch has no cursor manager, so the two windows are checked as well.
bool JoystickController::CanAct() {
    if (BattleSettings::OnScreen() || StatTable::OnScreen()) return false;
    return !CursorManager::IsGUIOnScreen() || CursorManager::IsOnlyChatOnScreen();
}

bool JoystickController::IsFloating() { return Preferences::Current().GetInt(Stored::TURRET_TYPE_KEY) == 0; }

void JoystickController::OnWake() {
    auto* item = Owner().Get<ui::TouchItem>();
    if (!item || !_boundingSprite) {
        Novaru::Core::Analysis::Log::Error("No UIItem or no sprite specified in joystick. Disabled.");
        return Owner().SetActive(false);
    }
    _deadZone = {DeviceSettings::DEAD_ZONE_X.Value(), DeviceSettings::DEAD_ZONE_Y.Value()};
    _deadZone = glm::min(_deadZone, LARGEST_DEAD_ZONE);
    _sensitivity = {DeviceSettings::SENSITIVITY_X.Value(), DeviceSettings::SENSITIVITY_Y.Value()};
    _joystickExtents = _boundingSprite->Owner().Size() * .5f - _trimmedBorder;
    _touchController = Novaru::Input::TouchController();
    _isOn = true;
    SetVisible(!HidesAtRest());
    item->onDown.Add(On<&JoystickController::OnJoystickDown>(this));
    Input::Current().onSourcesUpdate.Add(On<&JoystickController::OnInputSourceUpdate>(this));
}

// ---- the finger

void JoystickController::OnJoystickDown(Ref<ui::TouchItem> item) {
    const std::vector<Touch>& touches = Input::Current().Touches();
    if (!CanAct() || _fingerId || touches.empty() || !item->Covers(PointOf(touches.back()))) return;
    _fingerId = touches.back().finger;
    TouchReceiver::LockFinger(*_fingerId);
    SetVisible(true);
    if (IsFloating()) _boundingSprite->Owner().SetWorldPosition(PlaceFor(touches.back()));
}

void JoystickController::OnJoystickRelease() {
    if (!std::exchange(_fingerId, std::nullopt)) return;
    _relativeDelta = glm::vec2(0);
    Feed();
    if (!_boundingSprite || !_sprJoystickLevel) return;  // the scene is being unloaded
    _sprJoystickLevel->Owner().SetPosition({});
    _boundingSprite->Owner().SetPosition({});
    if (HidesAtRest()) SetVisible(false);
}

/// Runs before the frame's actions are worked out, so that a push moves the soldier in the same frame.
void JoystickController::OnInputSourceUpdate() {
    if (!_fingerId) return;
    const std::vector<Touch>& touches = Input::Current().Touches();
    const auto touch = std::ranges::find(touches, *_fingerId, &Touch::finger);
    if (touch == touches.end() || touch->phase == Touch::Phase::Ended || !CanAct()) return OnJoystickRelease();
    CalcJoystickPosition(PointOf(*touch));
    Feed();
}

void JoystickController::CalcJoystickPosition(const glm::vec2& finger) {
    glm::vec2 push = glm::vec2(_boundingSprite->Owner().ToLocal({finger, 0})) / _joystickExtents;
    push /= std::max(glm::length(push), 1.f);
    for (int axis : {0, 1})
        _relativeDelta[axis] =
            std::abs(push[axis]) > _deadZone[axis] ? HelpTools::ApplySensitivity(push[axis], _sensitivity[axis]) : 0;
    _sprJoystickLevel->Owner().SetPosition({_relativeDelta * _joystickExtents, 0});
}

/// In Vantorra a nearly straight push forward is a pure sprint.
void JoystickController::Feed() const {
    if (!_touchController || !_isOn) return;
    const bool isSprint = IsVantorra() && GetYAxis() > SPRINT_FROM && std::abs(GetXAxis()) < SPRINT_AMLITUDE;
    _touchController->SetAxis(_horizontalAxisKey, isSprint ? 0 : GetXAxis());
    _touchController->SetAxis(_verticalAxisKey, GetYAxis());
}

// ---- how it lies on the screen

bool JoystickController::Visible() const {
    return _boundingSprite->Owner().IsActive() && _sprJoystickLevel->Owner().IsActive();
}

void JoystickController::SetVisible(bool isVisible) {
    _boundingSprite->Owner().SetActive(isVisible);
    _sprJoystickLevel->Owner().SetActive(isVisible);
}

ui::Rect JoystickController::Coord() const { return ScreenRect(_boundingSprite->Owner()); }

ui::Rect JoystickController::Area() const {
    return ScreenRect(_boundingSprite->Owner(), _joystickAreaIncreaseKoef * _boundingSprite->Owner().Size().y);
}

bool JoystickController::NeedDeadzone() const { return _boundingSprite->IsWorking(); }
