#pragma once
#include "engine/Engine.h"
#include "game/common/scene/MiscTools.h"

/// Objects that are shown while a state holds all of these flags.
template <class T> struct VisualState {
    std::vector<T> states;
    std::vector<engine::Ref<engine::SceneObject>> objectsToSetActive;
};

/// The base of the components that display a set of flags by showing and hiding objects.
class StateVisualizer : public engine::Component {
public:
    /// Shows the objects of the entries that match the state and hides the rest. If an object is in several entries,
    /// the last one decides.
    template <class T> static void SetState(T state, const std::vector<VisualState<T>>& entries) {
        auto isMissing = [state](T flags) { return NotEqual(And(state, flags), flags); };
        for (const VisualState<T>& entry : entries)
            MiscTools::SetObjectsActivity(entry.objectsToSetActive, std::ranges::none_of(entry.states, isMissing));
    }
    template <class T> static T And(T a, T b) { return T(std::to_underlying(a) & std::to_underlying(b)); }
    template <class T> static bool NotEqual(T a, T b) { return a != b; }
};
