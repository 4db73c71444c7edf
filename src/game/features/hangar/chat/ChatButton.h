#pragma once

#include "engine/Engine.h"

class ChatController;
class NumericIndicator;

/// The badges for open requests and unread messages: on the chat button, the friends tile and the window's tabs.
class ChatButton : public engine::Component {
public:
    /// Keeps the badges on this window's tabs up to date, too.
    void ShowAlsoOn(ChatController& window);

protected:
    void OnInjected() override;

private:
    void OnFriendsNumber(int value);
    void OnTeamNumber(int value);

    engine::Ref<NumericIndicator> _requestsIndicator, _requestsIndicatorOnFriendsTile;
    engine::Ref<ChatController> _window;
};
