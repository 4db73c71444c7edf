#include "engine/scene/Component.h"

#include "engine/async/FrameLoop.h"
#include "engine/core/Log.h"
#include "engine/scene/SceneObject.h"

namespace engine {

const std::string& Component::Name() const { return _owner->Name(); }

void Component::SetEnabled(bool enabled) {
    _isEnabled = enabled;
    SceneObject::NoteChange();
    Refresh();
}

CancelToken Component::UntilSwitchedOff() const {
    return _owner->IsActiveInScene() ? _owner->_untilSwitchedOff.Token() : CancelSource().Token();
}

void Component::TellReshaped() {
    if (_isInjected && !IsLeaving()) Guard(*this, "OnReshaped", [this] { OnReshaped(); });
}

void Component::Refresh() {
    if (_isWaking) return;  // the rest comes when it is awake
    auto isActive = [this] { return _isFilled && !IsLeaving() && _owner->IsActiveInScene(); };
    if (isActive() && !std::exchange(_hasWoken, true)) {
        _isWaking = true;
        Guard(*this, "OnWake", [this] { OnWake(); });
        _isWaking = false;
    }
    bool isOn = isActive() && _isEnabled;  // OnWake may have switched it off
    if (std::exchange(_isOn, isOn) == isOn) return;
    if (!isOn) {
        _whileEnabled.Clear();
        return Guard(*this, "OnDisabled", [this] { OnDisabled(); });
    }
    if (!_isStarted) FrameLoop::Current().Start(*this);
    Guard(*this, "OnEnabled", [this] { OnEnabled(); });
}

void Component::SayGoodbye() {
    Refresh();
    if (std::exchange(_hasWoken, false)) Guard(*this, "OnDestroyed", [this] { OnDestroyed(); });
}

void Component::TakeApart() {
    Service::TakeApart();
    SayGoodbye();
    SceneObject::NoteChange();
    if (_owner) std::erase(_owner->_components, this);  // its goodbye may have destroyed the owner
}

}  // namespace engine
