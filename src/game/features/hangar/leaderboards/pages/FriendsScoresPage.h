#pragma once
#include "game/features/hangar/leaderboards/pages/ScoresPagePlayers.h"
#include "game/features/social/friends/FriendsViews.h"

/// The player and their friends. The friends manager fills this page.
class FriendsScoresPage : public ScoresPagePlayers, public IFriendsPage {
public:
    ScoresItem* Reposition() override;
    bool CheckIfAlreadyFriends(int playerId) const { return PageItems().contains(playerId); }
    void SetActiveInviteItem(bool isShown);
    /// Raised when the friends manager has filled the page.
    engine::Event<> onFilled;

protected:
    void OnInjected() override { IFriendsPage::Current = this; }
    void OnEnabled() override { SetActiveInviteItem(false); }

private:
    void ClearFriends() override { Clear(); }
    void AddFriend(const engine::Json& row) override { AddItem(row); }
    void RepositionFriends() override {
        Reposition();
        onFilled.Raise();
    }

    engine::Template _invitePrefab;
    engine::Ref<engine::SceneObject> _inviteItem;
};
