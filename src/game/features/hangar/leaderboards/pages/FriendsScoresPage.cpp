#include "game/features/hangar/leaderboards/pages/FriendsScoresPage.h"

COMPONENT(FriendsScoresPage, _invitePrefab);

ScoresItem* FriendsScoresPage::Reposition() {
    ScoresItem* own = ScoresPagePlayers::Reposition();
    if (GetSocialPlatform() == Novaru::Social::SocialPlatform::Facebook) return own;

    if (!_inviteItem) _inviteItem = &_invitePrefab.CopyTo(Owner());
    Append(*_inviteItem);
    SetActiveInviteItem(false);
    return own;
}

void FriendsScoresPage::SetActiveInviteItem(bool isShown) {
    if (_inviteItem) _inviteItem->SetActive(isShown);
}
