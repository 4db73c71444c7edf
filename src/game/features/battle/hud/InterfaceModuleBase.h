#pragma once
#include "game/features/events/EventId.h"
#include "game/ui/controls/AbstractClassForButtons.h"

class StateEventSender;

/// A part of the battle's interface that shows and hides its wrapper as a whole, on the battle events that the scene
/// lists. A module that overrides OnWake or OnStart calls the base's.
class InterfaceModuleBase : public AbstractClassForButtons {
public:
    void SetActive(bool isShown);
    bool IsActive() const;
    void Show() { SetActive(true); }
    void Hide() { SetActive(false); }
    void Toggle() { SetActive(!IsActive()); }

    /// The handler of a window's visibility event, for a module that shows only while that window is closed.
    void GiveWayToWindow(bool isWindowShown);

    ui::Rect Coord() const override { return {}; }
    bool NeedDeadzone() const override { return true; }

protected:
    void OnWake() override;
    void OnStart() override;
    /// Follows every SetActive.
    virtual void AfterStateChange() {}
    /// The wrapper has appeared or disappeared, also along with an object above it.
    virtual void OnWrapperStateChanged(engine::Ref<StateEventSender> /*sender*/, bool /*isShown*/) {}

    engine::OptionalRef<StateEventSender> _wrapper;
    bool _initialState = false;
    bool _setInitialStateOnAwake = true, _setInitialStateOnStart = false;

private:
    std::vector<EventId> _eventsToHide, _eventsToShow;
};
