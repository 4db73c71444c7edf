#pragma once
#include "engine/Engine.h"

/// Whether a callback returns to the pool after its first answer.
NAMED_ENUM(CallbackType, int, UNKNOWN, DISPOSABLE, PERMANENT)

/// An action that the web page around the game calls by its number.
struct Callback {
    /// Receives what the page has sent, and the record itself.
    using Action = engine::Callback<const engine::Json&, Callback&>;

    /// Forgets all but the id.
    void Reset() {
        type = CallbackType::UNKNOWN;
        action = {};
        mailruEventId.reset();
    }

    const std::int64_t id = _nextId++;
    Action action;
    std::optional<std::int64_t> mailruEventId;
    CallbackType type = CallbackType::UNKNOWN;

private:
    static inline std::int64_t _nextId = 0;
};
