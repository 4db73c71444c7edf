#pragma once
#include "game/features/hangar/playermenus/PlayerMenuBehaviour.h"

/// The menu on a player's row of a leaderboard.
class ScoresMenuBehaviourPlayer : public PlayerMenuBehaviour {
protected:
    void SetUpSpecialButtons() override;

private:
    void OnSendMessageToFriend();
};
