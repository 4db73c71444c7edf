/*
 * Ties a module's visibility to its wrapper and to two lists of battle events. Waking may set the
 * initial state and then subscribes; each change made through SetActive ends in AfterStateChange,
 * the hook for derived modules.
 */
#include "game/features/battle/hud/InterfaceModuleBase.h"

#include "game/common/logging/Log.h"
#include "game/features/events/Dispatcher.h"
#include "game/ui/elements/StateEventSender.h"

using engine::On;

COMPONENT(InterfaceModuleBase, _wrapper, _initialState, _setInitialStateOnAwake, _setInitialStateOnStart, _eventsToHide,
          _eventsToShow);

void InterfaceModuleBase::OnWake() {
    // Set before the handler below is added, so this first change does not reach
    // OnWrapperStateChanged.
    if (_setInitialStateOnAwake) SetActive(_initialState);
    if (_wrapper) _wrapper->StateChanged.Add(On<&InterfaceModuleBase::OnWrapperStateChanged>(this));
    // The set drops duplicates: an event listed twice still calls Show once.
    for (const EventId id : std::set(_eventsToShow.begin(), _eventsToShow.end()))
        Dispatcher::Subscribe(id, On<&InterfaceModuleBase::Show>(this));
    for (const EventId id : std::set(_eventsToHide.begin(), _eventsToHide.end()))
        Dispatcher::Subscribe(id, On<&InterfaceModuleBase::Hide>(this));
}

void InterfaceModuleBase::OnStart() {
    if (_setInitialStateOnStart) SetActive(_initialState);
}

void InterfaceModuleBase::SetActive(bool isShown) {
    if (_wrapper) _wrapper->Owner().SetActive(isShown);
    else Novaru::Core::Analysis::Log::Error("SetActive on null wrapper!");
    AfterStateChange();
}

bool InterfaceModuleBase::IsActive() const { return _wrapper && _wrapper->Owner().IsActive(); }

void InterfaceModuleBase::GiveWayToWindow(bool isWindowShown) { SetActive(!isWindowShown); }
