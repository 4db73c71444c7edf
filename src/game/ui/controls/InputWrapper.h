#pragma once
#include "engine/Engine.h"

/// Detects double and triple presses of an action.
class InputWrapper : public engine::Component {
public:
    /// Counts the presses of one action that follow each other closely.
    class ButtonInteraction {
    public:
        void RegisterInteraction();
        int MultipleClicksCount() const { return _multipleClicksCount; }

    private:
        double _lastInteractedTime = 0;
        int _multipleClicksCount = 0;
    };

    /// Whether the action was pressed in this frame, for at least the `times`-th time in quick succession. Each call
    /// counts the press, so call it once per frame.
    static bool GetButtonDown(std::string_view action, int times);

protected:
    void OnWake() override { _instance = this; }
    void OnDestroyed() override { _instance = nullptr; }

private:
    static inline engine::Ref<InputWrapper> _instance;
    std::map<std::string, ButtonInteraction> _buttonInteractions;
};
