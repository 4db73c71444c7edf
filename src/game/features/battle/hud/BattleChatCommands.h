#pragma once

/// The menu of quick-chat messages.
class BattleChatCommands {
public:
    /// The seconds between two commands of one player.
    static constexpr float BATTLE_CHAT_MESSAGE_SEND_INTERVAL = 15;

    virtual bool OnScreen() const = 0;
    virtual void Hide() = 0;

protected:
    ~BattleChatCommands() = default;
};
