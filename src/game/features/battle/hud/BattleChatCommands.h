#pragma once

/// The menu of quick-chat messages.
class BattleChatCommands {
public:
    virtual bool OnScreen() const = 0;
    virtual void Hide() = 0;

protected:
    ~BattleChatCommands() = default;
};
