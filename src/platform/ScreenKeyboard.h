#pragma once

#include <string>

namespace platform {

/// The keyboard that a phone draws on its screen. It edits a text of its own. A desktop binds none.
class ScreenKeyboard {
public:
    enum class State { Open, Done, Cancelled };

    virtual ~ScreenKeyboard() = default;

    virtual void Open(const std::string& text) = 0;
    /// Open until the player has pressed "done" or put the keyboard away.
    virtual State CurrentState() const = 0;
    virtual std::string Text() const = 0;
    virtual void SetText(const std::string& text) = 0;
};

}  // namespace platform
