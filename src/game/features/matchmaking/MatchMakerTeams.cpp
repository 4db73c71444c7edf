#include "game/common/logging/Log.h"
#include "game/features/matchmaking/IBotRoster.h"
#include "game/features/matchmaking/MatchMaker.h"
#include "game/features/matchmaking/RoomProperties.h"
#include "game/features/report/IRunningBattle.h"
#include "game/features/wire/TankData.h"
#include "game/state/config/GameData.h"
#include "game/state/config/rules/BotRules.h"
#include "game/state/config/rules/GameRules.h"
#include "game/state/project/GameManager.h"
#include "game/state/project/ProjectData.h"
#include "realtime/Client.h"

using namespace RoomProperties;
using Novaru::Core::Analysis::Log;

namespace Matchmaking {

namespace {
constexpr int NO_TEAM = GameManager::NO_TEAM;

/// Empty outside a room.
const realtime::Table& PropertiesOf(const realtime::Client& client) {
    static const realtime::Table NONE;
    return client.CurrentRoom() ? client.CurrentRoom()->CustomProperties() : NONE;
}

int TeamOf(const Disconnect::PlayerDisconnectInfo& held) { return held.TeamId == 0 ? 0 : 1; }
}  // namespace

int MatchMaker::MaxPlayersPerTeam() const { return _gameData->rules.maxPlayers / 2; }

std::string MatchMaker::GetCorrectCountryForTeam(const std::string& countryCode) const {
    if (!_projectData->IsTeamMode()) return "";
    return IfCountryIsSpecial(countryCode) ? countryCode : REGULAR_TEAM_COUNTRY_SYMBOL;
}

std::array<int, 2> MatchMaker::CountTeamMembers(bool livePlayers) const {
    std::array<int, 2> counts{};
    for (const auto& [team, ids] : PlayersCountByTeams)
        if (team == 0 || team == 1)
            counts[team] = int(std::ssize(ids) - (livePlayers ? std::ranges::count_if(ids, IBotRoster::IsBotId) : 0));
    for (const auto& held : BusyList(PropertiesOf(*_client))) ++counts[TeamOf(held)];
    return counts;
}

void MatchMaker::AwaitTeam(int playerId, const std::vector<int>& mates) {
    std::vector<int> waiting = mates;
    waiting.push_back(playerId);
    for (const int id : waiting) Forget(id);
    PlayersCountByTeams[NO_TEAM] = std::move(waiting);
}

bool MatchMaker::Forget(int playerId) {
    std::size_t found = 0;
    for (std::vector<int>& ids : PlayersCountByTeams | std::views::values) found += std::erase(ids, playerId);
    return found > 0;
}

int MatchMaker::GetTeamForNewPlayer(const TankData& playerData, const std::vector<int>& playersWithoutCaptain) {
    const int team = GetTeamIdForNewPlayer(playerData, int(playersWithoutCaptain.size()));
    if (team == NO_TEAM) return NO_TEAM;
    CreateTeamIfNeeded(GetCorrectCountryForTeam(playerData.country), team, IBotRoster::IsBotId(playerData.playerId));

    std::vector<int>& waiting = PlayersCountByTeams[NO_TEAM];
    if (std::erase(waiting, playerData.playerId) == 0) return team;
    for (const int mate : playersWithoutCaptain)
        if (std::erase(waiting, mate) > 0) PlayersCountByTeams[team].push_back(mate);
    PlayersCountByTeams[team].push_back(playerData.playerId);
    return team;
}

int MatchMaker::GetTeamIdForNewPlayer(const TankData& playerData, int playersWithoutCaptainCount) const {
    if (!_projectData->IsTeamMode()) return 0;
    for (const auto& held : BusyList(PropertiesOf(*_client)))
        if (held.InnerId == playerData.profileId) return TeamOf(held);

    const std::vector<RoomCountryInfo> teams = Teams(PropertiesOf(*_client));
    if (teams.empty()) return 0;
    if (teams.size() < 2) {
        Log::Error("Incorrect RoomCountryInfo[] length");
        return NO_TEAM;
    }

    const bool isBot = IBotRoster::IsBotId(playerData.playerId);
    const std::array<int, 2> counts = CountTeamMembers(!isBot);
    const int smaller = counts[1] < counts[0] ? 1 : 0;
    if (isBot) return smaller;

    // A player of a special country tries only the first team that takes his country; any other tries both.
    const bool isSpecial = IfCountryIsSpecial(playerData.country);
    const int first = isSpecial ? 0 : smaller;
    for (const int team : {first, 1 - first}) {
        if (!teams[team].DoesForCountry(playerData.country)) continue;
        if (MakeRoomInTeam(team, playersWithoutCaptainCount + 1)) return team;
        if (isSpecial) break;
    }
    return NO_TEAM;
}

bool MatchMaker::MakeRoomInTeam(int teamId, int places) const {
    const int free = MaxPlayersPerTeam() - CountTeamMembers(false)[teamId];
    return free >= places || KickBotFromTeam(teamId, places - free);
}

/// Removes that many bots of the team, or none.
bool MatchMaker::KickBotFromTeam(int teamId, int count) const {
    if (!IBotRoster::Current || !IRunningBattle::Current) return false;
    if (Count(PropertiesOf(*_client), BOT_COUNT) <= _gameData->bots.minBotCount) return false;
    std::vector<int> bots;
    for (const PlayerStat& unit : IRunningBattle::Current->Rows())
        if (unit.isBot && unit.teamId == teamId && std::ssize(bots) < count) bots.push_back(unit.playerId);
    if (std::ssize(bots) < count) return false;
    for (const int bot : bots) IBotRoster::Current->KickBot(bot);
    return true;
}

void MatchMaker::CreateTeamIfNeeded(const std::string& country, int teamId, bool forBot) const {
    std::vector<RoomCountryInfo> teams = Teams(PropertiesOf(*_client));
    if (forBot || teamId >= std::ssize(teams) || !teams[teamId].IsShared()) return;
    teams[teamId].countryName = country;
    _client->CurrentRoom()->SetCustomProperties({{TEAMS, ToArray(teams)}});
}

}  // namespace Matchmaking
