#pragma once

#include "engine/interface/Ui.h"

/// The button that marks the last messages of all friends as read. It shows only for a player who has a friend.
class ReadAllMessagesButton : public engine::Component {
public:
    /// Whether there is something to mark.
    void SetActiveButton(bool isActive) { _button->SetEnabled(isActive); }
    void SetVisibleButton(bool isVisible);
    void SubscribeOnClick(const engine::Callback<>& action);

private:
    void FollowFriends();

    engine::Ref<ui::Button> _button;
    engine::Subscription _observeFriends;
};
