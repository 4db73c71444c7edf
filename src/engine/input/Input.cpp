#include "engine/input/Input.h"

#include "engine/graphics/Screen.h"
#include "engine/interface/Element.h"
#include "engine/interface/Interface.h"
#include "engine/interface/controls/TextInput.h"

namespace engine {

static std::optional<ui::EditKey> EditKeyOf(Key key) {
    switch (key) {
        case Key::LeftArrow: return ui::EditKey::Left;
        case Key::RightArrow: return ui::EditKey::Right;
        case Key::Home: return ui::EditKey::Home;
        case Key::End: return ui::EditKey::End;
        case Key::Backspace: return ui::EditKey::Backspace;
        case Key::Delete: return ui::EditKey::Delete;
        default: return std::nullopt;
    }
}

/// Taps the text field that lies so many places further on its page, and selects its text. Behind the last comes the
/// first. Fields that no finger could tap do not count.
static void GoToField(ui::Interface& interface, int step) {
    constexpr int KEYBOARD = -2;  // as a finger
    std::vector<const ui::TextInput*> fields;
    for (const ui::Seen& seen : interface.WhatIsSeen())
        if (const auto* field = seen.object->Get<ui::TextInput>();
            field && field->IsEnabled() && interface.Find(ui::RectOf(*seen.object).Middle()) == field)
            fields.push_back(field);
    const auto current = std::ranges::find_if(fields, &ui::TextInput::HasFocus);
    if (current == fields.end() || fields.size() < 2) return;
    const auto count = int(fields.size()), next = (int(current - fields.begin()) + step + count) % count;
    interface.Press(KEYBOARD, ui::RectOf(fields[std::size_t(next)]->Owner()).Middle());
    interface.Release(KEYBOARD);
    interface.Edit(ui::EditKey::SelectAll);
}

/// Keeps two clicks of each finger. On a slow machine more would pile up, and take effect long after the hand has gone.
static void DropLateClicks(std::vector<Touch>& waiting) {
    constexpr int MOST = 2;
    std::map<int, int> clicks;
    std::erase_if(waiting, [&](const Touch& touch) {
        return (clicks[touch.finger] += touch.phase == Touch::Phase::Began) > MOST;
    });
}

void Input::Initialize() {
    FrameLoop::Current().onInputSources.Add(On<&Input::TakeReports>(this));
    FrameLoop::Current().onInputStates.Add(On<&Input::UpdateActions>(this));
    // Fingers are cancelled with the focus, since their lifting may never be reported. None of them clicks.
    Runtime::Current().onFocus.Add(On(this, [this](bool hasFocus) {
        if (hasFocus) return;
        const bool wasEnabled = _interface->IsEnabled();
        _interface->SetEnabled(false);
        _interface->SetEnabled(wasEnabled);
        _hasLostFocus = true;
        _reportedFingers.clear();
        for (const Touch& touch : _touches) ReportFinger(touch.finger, Touch::Phase::Ended, touch.position);
    }));
}

void Input::ReportKey(Key key, bool isHeld) {
    if (OfferToTextField(key, isHeld)) return;
    if (key == Key::None || _reportedKeys[std::size_t(key)] == isHeld) return;
    _reportedKeys[std::size_t(key)] = isHeld;
    if (isHeld) _reportedPresses.set(std::size_t(key));
    if (isHeld && ControllerOf(key) != ControllerType::Keyboard) ui::Hand::Note();
    if (key != Key::MouseLeft || (isHeld && _screen->isCursorLocked)) return;
    ReportFinger(Touch::MOUSE, isHeld ? Touch::Phase::Began : Touch::Phase::Ended, _reportedMouse);
}

/// Offers a key to the text field; true if the game must not get it.
bool Input::OfferToTextField(Key key, bool isHeld) {
    const auto index = std::size_t(key);
    if (!isHeld) _takenByTextField.reset(index);
    if (!isHeld || _takenByTextField[index] || !_interface->IsTyping()) return _takenByTextField[index];

    if (const auto edit = EditKeyOf(key)) _interface->Edit(*edit);
    const bool goesBack = _reportedKeys[std::size_t(Key::LeftShift)] || _reportedKeys[std::size_t(Key::RightShift)];
    if (key == Key::Tab) GoToField(*_interface, goesBack ? -1 : 1);
    const bool endsTyping = key == Key::Escape || key == Key::Return || key == Key::KeypadEnter;
    if (!endsTyping || _reportedKeys[index]) return false;
    _takenByTextField.set(index);
    if (key == Key::Escape) _interface->ClearFocus();
    else _interface->Submit();
    return true;
}

void Input::ReportAxis(Axis axis, float value) {
    float& reported = _reportedAxes[std::size_t(axis)];
    reported = ControllerOf(axis) == ControllerType::Mouse ? reported + value : value;
}

void Input::ReportMouse(const glm::vec2& position) {
    _reportedMouse = position;
    ReportFinger(Touch::MOUSE, Touch::Phase::Held, position);
}

void Input::ReportFinger(int finger, Touch::Phase phase, const glm::vec2& position) {
    _reportedFingers.push_back({.finger = finger, .phase = phase, .position = position});
    if (phase == Touch::Phase::Began) _reportedFingers.back().press = ui::Hand::Note();
}

double Input::IdleSeconds() const { return Time().scaled - _lastUsedAt; }

void Input::TakeReports() {
    ui::Hand::BeginFrame();
    if (_reportedPresses.any() || !_reportedFingers.empty() || _reportedAxes != Axes{}) _lastUsedAt = Time().scaled;
    _heldBefore = std::exchange(_held, _reportedKeys | std::exchange(_reportedPresses, {}));
    _axes = _reportedAxes;
    for (Axis axis : ValuesOf<Axis>())
        if (ControllerOf(axis) == ControllerType::Mouse) _reportedAxes[std::size_t(axis)] = 0;

    const bool hasMouseMoved = std::exchange(_mousePosition, _reportedMouse) != _reportedMouse;
    if (hasMouseMoved) ui::Hand::MoveTo(_screen->ToInterface(_mousePosition));
    // What lies under a mouse at rest may have changed, too.
    if (_mousePosition != glm::vec2(0) && !_screen->isCursorLocked)
        _interface->Hover(_screen->ToInterface(_mousePosition));
    if (Value(Axis::MouseWheel) != 0) _interface->Wheel(_screen->ToInterface(_mousePosition), Value(Axis::MouseWheel));
    TakeFingers();
    onSourcesUpdate.Raise();
}

void Input::UpdateActions() {
    for (InputPlayer& player : _players) player.BeginFrame(*this);
}

/// A finger begins or ends at most once in a frame; what was reported after that waits for the next. A handler may
/// report more, or open a dialog that takes the focus: then the rest is dropped.
void Input::TakeFingers() {
    std::erase_if(_touches, [](const Touch& touch) { return touch.phase == Touch::Phase::Ended; });
    for (Touch& touch : _touches) touch = {touch.finger, Touch::Phase::Held, touch.position};

    _hasLostFocus = false;
    _takenFingers.swap(_reportedFingers);
    auto next = _takenFingers.begin();
    for (; next != _takenFingers.end() && !_hasLostFocus; ++next) {
        auto touch = std::ranges::find(_touches, next->finger, &Touch::finger);
        const bool isMove = next->phase == Touch::Phase::Held;
        if (touch == _touches.end()) {
            if (next->phase != Touch::Phase::Began) continue;
            _touches.push_back(*next);
        } else if (!isMove && touch->phase != Touch::Phase::Held) {
            break;
        } else {
            touch->moved += next->position - std::exchange(touch->position, next->position);
            if (!isMove) touch->phase = next->phase;
        }
        TellInterface(*next);
    }
    if (!_hasLostFocus) _reportedFingers.insert(_reportedFingers.begin(), next, _takenFingers.end());
    DropLateClicks(_reportedFingers);
    _takenFingers.clear();
}

void Input::TellInterface(const Touch& touch) {
    const glm::vec2 point = _screen->ToInterface(touch.position);
    switch (touch.phase) {
        case Touch::Phase::Began: return _interface->Press(touch.finger, point, touch.press);
        case Touch::Phase::Held: return _interface->Move(touch.finger, point);
        case Touch::Phase::Ended: return _interface->Release(touch.finger);
    }
}

}  // namespace engine
