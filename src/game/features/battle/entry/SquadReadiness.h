#pragma once

#include "engine/Engine.h"
#include "game/common/status/IStatusSource.h"

namespace realtime {
class Client;
class Player;
struct EventData;
}  // namespace realtime

/// Keeps a squad in step on its way into a battle: all report to the captain, who then names their team.
class SquadReadiness : public engine::Component, public IStatusSource {
public:
    /// Waits until every member of the squad has reported to the captain, or has left the room again. Returns at once
    /// outside a squad and in a squad of one. Once the battle has been paid for, nobody can hold the others up for
    /// long.
    engine::Task<> WaitSquadPlayersAsync();
    /// Whether all had come together once. From then on their battle is being paid for.
    bool HasSetOut() const { return _hasSetOut; }
    /// The names of those for whom the captain waits. Empty on the others, who wait for him.
    std::string MissingMembers() const;
    std::vector<std::string> StatusLines() const override;

protected:
    void OnWake() override;

private:
    void BeginBattle();
    void MarkRoom();
    void UnmarkRoom();
    void OnEvent(const realtime::EventData& event);
    void OnReady(int memberId);
    void ShowWhoIsMissing() const;
    void OnPlayerEntered(realtime::Player& player);
    void OnPlayerLeft(realtime::Player& player);

    engine::Inject<realtime::Client> _client;
    bool _allSquadPlayersAreReady = true, _hasMarkedRoom = false, _hasSetOut = false, _hasBegun = false;
    std::set<int> _awaitedMembers, _goneMembers;  // on the captain
};
