#pragma once
#include "engine/Engine.h"
#include "game/features/hangar/wheel/WheelOfFortuneData.h"

/// The base of the components that follow the wheel's data object. It waits up to five seconds for that object.
class WheelView : public engine::Component {
protected:
    /// The name begins the view's log lines.
    explicit WheelView(std::string_view name) : _name(name) {}

    /// Called at the start, whether or not there is a data object yet.
    virtual void Prepare() {}
    /// Called once the data object exists.
    virtual void Subscribe(WheelOfFortuneData& data) = 0;

    /// Runs a step of the view. A failure is logged with the step's name and goes no further.
    void Guarded(std::string_view step, const std::function<void()>& action) const;
    /// Whether the data object and the field are there; if not, it logs a warning.
    bool Has(bool isFieldSet, std::string_view field, std::string_view step) const;

    void OnStart() final;

private:
    engine::Flow WaitForData();

    std::string_view _name;
};
