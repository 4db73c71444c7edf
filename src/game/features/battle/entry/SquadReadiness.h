#pragma once

#include "game/features/wire/SendData.h"

class ProfileInfo;
namespace realtime {
class Client;
struct EventData;
}  // namespace realtime

/// Keeps a squad in step on its way into a battle: all report to the captain, who then names their team.
class SquadReadiness : public engine::Component {
public:
    /// Until the captain has heard from every member; at once outside a squad or in a squad of one.
    engine::Task<> WaitSquadPlayersAsync();

protected:
    void OnWake() override;

private:
    void OnEvent(const realtime::EventData& event);
    void OnReady(int memberId);
    void Send(PhotonSquad::Command command, bool isForMeToo, realtime::Value data = {});

    engine::Inject<realtime::Client> _client;
    engine::Inject<ProfileInfo> _profileInfo;
    bool _allSquadPlayersAreReady = true;
    std::set<int> _awaitedMembers;  // on the captain
};
