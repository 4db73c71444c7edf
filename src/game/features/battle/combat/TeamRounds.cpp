#include "game/common/logging/Log.h"
#include "game/features/battle/core/BattleController.h"
#include "game/features/battle/units/VehicleController.h"
#include "game/features/events/Dispatcher.h"
#include "realtime/Client.h"

using engine::On;
using Novaru::Core::Analysis::Log;
using Target = Dispatcher::EventTargetType;

namespace {
constexpr float CHECK_INTERVAL = 1;
constexpr int NO_WINNER = -1;
/// Runs before all handlers that act on the event, so that it can cancel it.
constexpr int GUARD_PRIORITY = 0;
/// Every player orders the items off the map when he respawns, 3 s after the round's end; the rest allows for lag.
constexpr double CLEARING_SECONDS = 6;
constexpr float LONGEST_SILENCE = 10;

/// The line of its player is dead, or his phone is put away. Until he is back, nobody can hit the unit.
bool IsSilent(const VehicleController& unit) { return !unit.IsMine() && unit.InactivityTime() > LONGEST_SILENCE; }

/// The team that has outlived the other, or NO_WINNER if both are wiped out. None while the round goes on.
std::optional<int> FindWinner(bool countsSilent = true) {
    if (!BattleController::Instance->IsTeamMode()) return std::nullopt;
    std::set<int> teams, livingTeams;
    for (const auto& [playerId, unit] : *BattleController::allVehicles) {
        if (!unit) continue;
        teams.insert(unit->TeamId());
        if (unit->IsAlive() && (countsSilent || !IsSilent(*unit))) livingTeams.insert(unit->TeamId());
    }
    if (teams.size() < 2 || livingTeams.size() > 1) return std::nullopt;
    return livingTeams.empty() ? NO_WINNER : *livingTeams.begin();
}
}  // namespace

/// Ends the round of a team battle once a side is wiped out. Every client that has lost a unit checks for that, so the
/// end may be announced several times. Unless it comes from the master, it counts only if this client sees it too.
class TeamRounds : public engine::Component {
protected:
    void OnStart() override {
        BattleController::Instance->onRoundCheckDue.Add(On<&TeamRounds::BeginChecking>(this));
        Dispatcher::Subscribe(EventId::MyTankRespawned, On<&TeamRounds::StopChecking>(this));
        Dispatcher::Subscribe(EventId::MassRespawn, On<&TeamRounds::CheckMassRespawn>(this), GUARD_PRIORITY);
        Dispatcher::Subscribe(EventId::TeamWin, On<&TeamRounds::CheckTeamWin>(this), GUARD_PRIORITY);
        Dispatcher::Subscribe(EventId::DestroyAllConsumableObjects, On<&TeamRounds::CheckClearing>(this),
                              GUARD_PRIORITY);
        Dispatcher::Subscribe(EventId::TankKilled, On<&TeamRounds::NoteDeath>(this));
        engine::CallRepeatedly(On<&TeamRounds::GiveUpTheSilent>(this), CHECK_INTERVAL, CHECK_INTERVAL);
    }

private:
    /// The first check comes after the death has been announced.
    void BeginChecking() {
        StopChecking();
        engine::CallRepeatedly(On<&TeamRounds::AfterCountInTeam>(this), 0, CHECK_INTERVAL);
    }

    void StopChecking() { engine::StopCalling(On<&TeamRounds::AfterCountInTeam>(this)); }

    void AfterCountInTeam() {
        if (BattleController::IsBattleFinished()) return StopChecking();
        const std::optional<int> winner = FindWinner();
        if (!winner) return;
        StopChecking();
        Announce(*winner);
    }

    void NoteDeath() { _isAwaited = true; }

    /// The fallen do not wait for a side of which only silent players are left. The master alone decides that, so that
    /// all agree.
    void GiveUpTheSilent() {
        if (!_isAwaited || !_client->IsMasterClient() || _client->IsInterrupted()) return;
        if (BattleController::IsBattleFinished() || FindWinner()) return;
        if (const auto winner = FindWinner(false)) Announce(*winner);
    }

    static void Announce(int winner) {
        Dispatcher::Send(EventId::MassRespawn, EventInfo_SimpleEvent(), Target::ToAll);
        Dispatcher::Send(EventId::TeamWin, EventInfo_I(winner), Target::ToAll);
    }

    // ---- what other players announce

    void CheckMassRespawn(EventId, const EventInfo* event) {
        if (!Admit(event, FindWinner().has_value())) return;
        StopChecking();
        _clearingEnd = engine::Time().scaled + CLEARING_SECONDS;
        _isAwaited = false;
    }

    /// The last of the winners may have died since the sender counted.
    void CheckTeamWin(const EventInfo_I& team) {
        const std::optional<int> winner = FindWinner();
        Admit(&team, winner == team.int1 || (winner == NO_WINNER && (team.int1 == 0 || team.int1 == 1)));
    }

    void CheckClearing(EventId, const EventInfo* event) { Admit(event, engine::Time().scaled < _clearingEnd); }

    /// Cancels an untrue event from a player who is not the master.
    bool Admit(const EventInfo* event, bool isTrue) {
        const std::optional<int> sender = Dispatcher::RemoteSender();
        if (isTrue || !sender || sender == _client->CurrentRoom()->MasterClientId()) return true;
        event->CancelForNextPriority();
        if (!std::exchange(_hasLoggedRefusal, true))
            Log::Warning(this, fmt::format("Player {} has announced a round's end that has not come", *sender));
        return false;
    }

    engine::Inject<realtime::Client> _client;
    double _clearingEnd = 0;
    bool _isAwaited = false;  // a unit has fallen in this round
    bool _hasLoggedRefusal = false;
};

COMPONENT(TeamRounds);
