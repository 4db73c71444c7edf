#pragma once

#include "game/features/matchmaking/MatchmakerRule.h"
#include "game/features/matchmaking/RoomCountryInfo.h"
#include "game/state/config/loading/OptionsReceivers.h"
#include "game/state/project/MapId.h"
#include "realtime/RoomOptions.h"

class GameData;
class ProfileInfo;
struct TankData;
namespace realtime {
class Client;
}
namespace Novaru::ProjectLayer {
class ProjectData;
}

namespace Matchmaking {

/// Chooses the room that a player enters from the lobby's list and, on the master, the team of each joining player. The
/// second half lies in MatchMakerTeams.cpp.
class MatchMaker : public engine::Service, public IMatchmakerOptionsReceiver {
public:
    using Rooms = engine::OrderedMap<std::string, realtime::RoomInfo>;

    struct Selection {
        std::optional<std::string> room;  // empty: a new one must be created
        int playersCount = 0;             // the people in it; -1 outside the lobby
    };

    static constexpr int BEFORE_PREVIOUS_GROUP_DELTA = -2;
    static constexpr int PREVIOUS_GROUP_DELTA = -1;
    static constexpr int CURRENT_GROUP_DELTA = 0;
    static constexpr int NEXT_GROUP_DELTA = 1;
    static constexpr int AFTER_NEXT_GROUP_DELTA = 2;
    /// The country of a team whose players come from countries that are not special.
    static constexpr const char* REGULAR_TEAM_COUNTRY_SYMBOL = "**";
    /// The level of the beginners' rooms, and the unit group that is sent there.
    static constexpr int SANDBOX_MATCHMAKING_GROUP = 100;
    static constexpr int SANDBOX_VEHICLE_GROUP = 1;

    /// For `AvoidRoom`. The first is longer than a sleeping phone stays in its room.
    static constexpr double A_WHILE = 120, FOR_GOOD = std::numeric_limits<double>::infinity();

    static inline engine::Ref<MatchMaker> Instance;

    void SetMatchmakerRules(const engine::Json& rules) override;
    void SetSpecialCountries(std::set<std::string> countries) override { _specialCountries = std::move(countries); }

    // ---- the level of a room
    /// Draws a level around the unit's group, and with it the chances of the bots' behaviours.
    int GetMatchmakingGroup(int vehicleGroup);
    const MatchmakerRule::BotChances& BotTypeChances() const { return _botTypeChances; }

    // ---- the choice of a room
    /// Keeps the room that was chosen last while it fits; otherwise takes the best of the drawn level.
    Selection SelectRoom(const Rooms& rooms, MapId mapId, const std::optional<std::string>& lastSelectedRoom,
                         int group);
    /// Whether the room is open and not to be avoided, and has places for the player and his squad.
    bool HasPlacesForMe(const realtime::RoomInfo& room) const;
    /// Leaves a room out whose master has not answered the player, or has thrown him out.
    void AvoidRoom(const std::string& name, double seconds);
    /// If the next battle begins within a while, it does so in a new room, whatever rooms there are.
    void OpenOwnRoomNext() { _wantsOwnRoomUntil = engine::Time().real + A_WHILE; }
    bool TakeOwnRoomWish() { return engine::Time().real < std::exchange(_wantsOwnRoomUntil, 0); }
    realtime::RoomOptions GetDefaultRoomOptions(MapId mapId, int selectedGroup) const;
    bool CreateRoom(MapId mapId, int selectedGroup) const;

    // ---- teams
    /// On the master: the team of a joining player or bot, or -1 if there is no place. Bots may have to give way.
    int GetTeamForNewPlayer(const TankData& playerData, const std::vector<int>& playersWithoutCaptain);
    /// Registers the player and his squad mates as waiting for a team, so that GetTeamForNewPlayer counts them in the
    /// team that it gives them.
    void AwaitTeam(int playerId, const std::vector<int>& mates);
    /// Takes the player out of his team. False if he was in none.
    bool Forget(int playerId);
    /// The members of both teams, with the places that are held for disconnected players.
    std::array<int, 2> CountTeamMembers(bool livePlayers) const;
    int MaxPlayersPerTeam() const;
    /// The country of the team that a player of this country would found; empty outside team mode.
    std::string GetCorrectCountryForTeam(const std::string& countryCode) const;
    bool IfCountryIsSpecial(const std::string& countryCode) const { return _specialCountries.contains(countryCode); }

    /// The player ids of each team in the running battle; those under -1 wait for a team.
    std::map<int, std::vector<int>> PlayersCountByTeams;

protected:
    void OnInjected() override { Instance = this; }

private:
    const MatchmakerRule& SelectMatchmakerRule() const;
    int TotalPlacesBusyInRoom(const realtime::RoomInfo& room) const;
    bool IsCandidate(const realtime::RoomInfo& room, MapId mapId) const;
    bool RoomIsOpenForMe(const realtime::RoomInfo& room) const;
    int CalcCountryMajorityForRoom(const realtime::RoomInfo& room, const std::string& countryCode) const;

    int GetTeamIdForNewPlayer(const TankData& playerData, int playersWithoutCaptainCount) const;
    bool MakeRoomInTeam(int teamId, int places) const;
    bool KickBotFromTeam(int teamId, int count) const;
    void CreateTeamIfNeeded(const std::string& country, int teamId, bool forBot) const;

    engine::Inject<GameData> _gameData;
    engine::Inject<Novaru::ProjectLayer::ProjectData> _projectData;
    engine::Inject<ProfileInfo> _profileInfo;
    engine::Inject<realtime::Client> _client;

    std::vector<MatchmakerRule> _matchmakerRules;
    std::set<std::string> _specialCountries;
    std::map<std::string, double> _avoidedUntil;  // by the name of the room
    double _wantsOwnRoomUntil = 0;
    MatchmakerRule::BotChances _botTypeChances;
};

}  // namespace Matchmaking
