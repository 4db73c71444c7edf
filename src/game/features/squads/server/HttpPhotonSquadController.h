#pragma once
#include "game/features/squads/room/PhotonSquadController.h"
#include "game/features/squads/server/PlatoonRequests.h"

class HttpInviteController;

/// Registers the squad's actions with the game server, which has the last word on who belongs to it.
class HttpPhotonSquadController : public PhotonSquad::PhotonSquadController {
public:
    HttpPhotonSquadController(Player myPlayer, HttpInviteController& inviteController,
                              PlatoonRequests::Processor& networkProcessor);

    void KickPlayer(int id) override { Kick(id); }
    void CreateSquad() override { CreateSquadWithAction({}); }
    /// The action runs when the server has answered, whatever it said.
    engine::Flow CreateSquadWithAction(engine::Callback<> action);
    /// The player is declined unless the server's last report lists him, and if he has left for a battle meanwhile.
    void JoinSquad(engine::Owned<Model> squad) override;
    void LeaveSquad() override;
    /// Takes the "Platoons" of a profile update, of which only the first counts.
    void HandleSquadInfoUpdate(const engine::Json& platoons);

    /// The server's id of the current squad, or of the one that it reported last.
    int CurrentSquadID = 0;

private:
    engine::Flow Kick(int id);
    std::string GetRoomName(const PhotonPlayerModel& captain) const override;
    bool IsListed(int playerId) const { return std::ranges::count(_serverList, playerId) > 0; }
    engine::Flow Withdraw(bool isOwner);

    engine::Ref<HttpInviteController> _inviteController;
    PlatoonRequests _requests;
    std::vector<int> _serverList;
    bool _requestInProgress = false;  // a creation, or a withdrawal from a platoon that the server still reports
    bool _needRemoveSquad = true;     // the client has no squad that the server may keep
};
