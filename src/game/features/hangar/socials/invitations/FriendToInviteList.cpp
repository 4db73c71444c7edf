#include "game/features/hangar/socials/invitations/FriendToInviteList.h"

#include "engine/interface/controls/ScrollArea.h"

COMPONENT(FriendToInviteList, _friendPrefab, _scrollableArea, _gap);

void FriendToInviteList::Clear() {
    for (const auto& row : std::exchange(_rows, {})) row->Owner().Destroy();
}

FriendToInvite& FriendToInviteList::CreateItem() {
    return *_rows.emplace_back(_friendPrefab.CopyTo(Owner()).Get<FriendToInvite>());
}

void FriendToInviteList::Reposition() {
    float length = 0;
    for (const auto& row : _rows) {
        row->Owner().SetPosition({0, -length, 0});
        length += row->ItemHeight() + _gap;
    }
    _scrollableArea->SetContentLength(length);
}
