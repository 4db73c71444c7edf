#pragma once
#include "engine/Engine.h"

/// The on-screen log that DT writes to when the server asks for it.
class ILogPanel {
public:
    /// Adds a line to the panel; logs an error if there is no panel.
    static void Log(std::string_view line) {
        if (_current) _current->AddLine(line);
        else engine::LogError("Instance = NULL. Cant Log to DebugPanel!");
    }

protected:
    ~ILogPanel() = default;
    virtual void AddLine(std::string_view line) = 0;

    static inline engine::Ref<ILogPanel> _current;
};
