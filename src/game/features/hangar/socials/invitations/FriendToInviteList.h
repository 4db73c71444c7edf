#pragma once
#include "game/features/hangar/socials/invitations/FriendToInvite.h"

namespace ui {
class ScrollArea;
}

/// The scrolling list of friends to invite. It sits on the area's content.
class FriendToInviteList : public engine::Component {
public:
    void Clear();
    void Add(const VKUser& user) { CreateItem().Init(user); }
    void Reposition();

private:
    FriendToInvite& CreateItem();

    engine::Template _friendPrefab;
    engine::Ref<ui::ScrollArea> _scrollableArea;
    float _gap = 8;
    std::vector<engine::Ref<FriendToInvite>> _rows;
};
