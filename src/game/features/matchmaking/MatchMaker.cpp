#include "game/features/matchmaking/MatchMaker.h"

#include "game/common/logging/Log.h"
#include "game/common/random/RandomTools.h"
#include "game/features/matchmaking/RoomProperties.h"
#include "game/features/squads/SquadFacade.h"
#include "game/state/config/GameData.h"
#include "game/state/config/rules/BotRules.h"
#include "game/state/config/rules/GameRules.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/state/profile/VehicleUpgrades.h"
#include "game/state/project/ProjectData.h"
#include "realtime/Client.h"

using namespace RoomProperties;
using Novaru::Core::Analysis::Log;
using Novaru::Core::Enums::GameMode;
using realtime::RoomInfo;

namespace Matchmaking {

namespace {
constexpr int EMPTY_ROOM_MILLISECONDS = 1;

bool Has(const RoomInfo& room, const char* key, int value) {
    const int* found = realtime::Find<int>(room.customProperties, key);
    return found && *found == value;
}

int CalcGroupPriority(const MatchmakerRule& rule, int ownGroup, int roomLevel) {
    switch (roomLevel - ownGroup) {
        case MatchMaker::BEFORE_PREVIOUS_GROUP_DELTA: return rule.beforeLastChance;
        case MatchMaker::PREVIOUS_GROUP_DELTA: return rule.lastChance;
        case MatchMaker::CURRENT_GROUP_DELTA: return rule.normalChance;
        case MatchMaker::NEXT_GROUP_DELTA: return rule.nextChance;
        case MatchMaker::AFTER_NEXT_GROUP_DELTA: return rule.afterNextChance;
        default: return 0;
    }
}

/// Returns `ownGroup` if all weights of the rule are 0.
int DrawLevel(const MatchmakerRule& rule, int ownGroup) {
    std::vector<int> weights;
    for (int level = 1; level <= ownGroup + MatchMaker::AFTER_NEXT_GROUP_DELTA; ++level)
        weights.push_back(CalcGroupPriority(rule, ownGroup, level));
    const bool hasWeight = std::ranges::any_of(weights, [](int weight) { return weight > 0; });
    return hasWeight ? MiscToolsCommon::GetRandomIndex(weights) + 1 : ownGroup;
}
}  // namespace

void MatchMaker::SetMatchmakerRules(const engine::Json& rules) {
    if (!rules.IsArray()) return Log::Error("No matchmaker rules loaded!");
    _matchmakerRules.clear();
    for (const engine::Json& rule : rules.Items()) _matchmakerRules.push_back(MatchmakerRule::FromDictionary(rule));
}

const MatchmakerRule& MatchMaker::SelectMatchmakerRule() const {
    const auto* upgrades = _profileInfo->vehicleUpgrades.Find(_profileInfo->CurrentVehicle());
    int battles = upgrades ? (*upgrades)->battlesCount : 0;
    if (SquadFacade::InSquad()) battles = std::max(battles, SquadFacade::GetMaxBattlesCountInSquad());
    const auto rule =
        std::ranges::find_if(_matchmakerRules, [&](const auto& each) { return each.battlesLimit > battles; });
    return rule != _matchmakerRules.end() ? *rule : _matchmakerRules.back();
}

int MatchMaker::GetMatchmakingGroup(int vehicleGroup) {
    const int squadGroup = SquadFacade::InSquad() ? SquadFacade::GetMaxGroupLevelInSquad() : 0;
    const int group = std::max(vehicleGroup, squadGroup);
    if (!_matchmakerRules.empty())
        _botTypeChances = _matchmakerRules.front().botTypeChances.at(BEFORE_PREVIOUS_GROUP_DELTA);
    if (group == SANDBOX_VEHICLE_GROUP && _profileInfo->Level() <= _gameData->rules.playerSandboxLevel)
        return SANDBOX_MATCHMAKING_GROUP;
    if (_matchmakerRules.empty()) return group;

    const MatchmakerRule& rule = SelectMatchmakerRule();
    const int level = DrawLevel(rule, group);
    _botTypeChances = rule.botTypeChances.at(group - level);
    return level;
}

int MatchMaker::TotalPlacesBusyInRoom(const RoomInfo& room) const {
    const BotRules& bots = _gameData->bots;
    return room.playerCount + Count(room.customProperties, RESERVED_PLACES) +
           (bots.isBotsEnabled ? bots.minBotCount : 0);
}

bool MatchMaker::HasPlacesForMe(const RoomInfo& room) const {
    const int mates = std::max(int(SquadFacade::PlayerIds().size()) - 1, 0);
    const auto avoided = _avoidedUntil.find(room.name);
    const bool isAvoided = avoided != _avoidedUntil.end() && engine::Time().real < avoided->second;
    return room.isOpen && !isAvoided && TotalPlacesBusyInRoom(room) + mates < _gameData->rules.maxPlayers;
}

void MatchMaker::AvoidRoom(const std::string& name, double seconds) {
    _avoidedUntil[name] = engine::Time().real + seconds;
}

bool MatchMaker::RoomIsOpenForMe(const RoomInfo& room) const {
    if (Has(room, GAME_MODE, int(GameMode::Deathmatch))) return true;
    return std::ranges::any_of(Teams(room.customProperties), [&](const RoomCountryInfo& team) {
        return team.DoesForCountry(_profileInfo->CountryCode()) && team.players < MaxPlayersPerTeam();
    });
}

bool MatchMaker::IsCandidate(const RoomInfo& room, MapId mapId) const {
    return Has(room, MAP, int(mapId)) && Has(room, GAME_MODE, int(_projectData->Mode())) && HasPlacesForMe(room) &&
           RoomIsOpenForMe(room);
}

/// The lower the result, the more the room needs the player.
int MatchMaker::CalcCountryMajorityForRoom(const RoomInfo& room, const std::string& countryCode) const {
    if (!_projectData->IsTeamMode()) return TotalPlacesBusyInRoom(room);
    const int most = _gameData->rules.maxPlayers;
    int smallestOwn = most, largestOther = 0;
    for (const RoomCountryInfo& team : Teams(room.customProperties)) {
        const int players = engine::Clamp(team.players, 0, most);
        if (team.DoesForCountry(countryCode)) smallestOwn = std::min(smallestOwn, players);
        else largestOther = std::max(largestOther, players);
    }
    return smallestOwn - largestOther;
}

MatchMaker::Selection MatchMaker::SelectRoom(const Rooms& rooms, MapId mapId,
                                             const std::optional<std::string>& lastSelectedRoom, int group) {
    if (!_client->InLobby()) return {std::nullopt, -1};
    const RoomInfo* last = lastSelectedRoom ? rooms.Find(*lastSelectedRoom) : nullptr;
    if (last && HasPlacesForMe(*last) && Has(*last, LEVEL, GetMatchmakingGroup(group)) &&
        Has(*last, GAME_MODE, int(_projectData->Mode())))
        return {last->name, last->playerCount};

    const int level = GetMatchmakingGroup(group);
    engine::LogInfo("Поиск комнат. Карта {0} Группа игрока: {1}", engine::NameOf(mapId), level);
    const std::string country = GetCorrectCountryForTeam(_profileInfo->CountryCode());
    const auto rank = [&](const RoomInfo& room) {
        return std::pair(CalcCountryMajorityForRoom(room, country), TotalPlacesBusyInRoom(room));
    };
    const RoomInfo* best = nullptr;
    for (const auto& [name, room] : rooms)
        if (Has(room, LEVEL, level) && IsCandidate(room, mapId) && (!best || rank(room) < rank(*best))) best = &room;
    return best ? Selection{best->name, best->playerCount} : Selection{};
}

realtime::RoomOptions MatchMaker::GetDefaultRoomOptions(MapId mapId, int selectedGroup) const {
    realtime::RoomOptions options;
    options.maxPlayers = std::uint8_t(_gameData->rules.maxPlayers);
    options.isVisible = false;  // until the game server has opened the creator's battle
    options.emptyRoomTtl = EMPTY_ROOM_MILLISECONDS;
    options.publishUserId = true;
    options.customRoomProperties = {
        {LEVEL, selectedGroup},
        {MAP, int(mapId)},
        {GAME_MODE, int(_projectData->Mode())},
        {RESERVED_PLACES, 0},
        {TEAMS, ToArray(std::vector<RoomCountryInfo>(2))},
        {BOT_COUNT, 0},
        {NEXT_BONUS_REFRESH, 0.0},
        {BONUS_COUNT, 0},
        {"eid", 1},
        {STAKE, 0},
        {GOLD_LEADER, 0},
        {AWARD_PERMISSION, false},
        {LEAVING_MASTER, -1},
    };
    options.customRoomPropertiesForLobby = {MAP, LEVEL, GAME_MODE, RESERVED_PLACES, TEAMS, BOT_COUNT, SQUAD_CAPTAIN};
    if (SquadFacade::IsCaptain()) options.customRoomProperties.Set(SQUAD_CAPTAIN, _profileInfo->profileId);
    return options;
}

bool MatchMaker::CreateRoom(MapId mapId, int selectedGroup) const {
    return _client->CreateRoom("", GetDefaultRoomOptions(mapId, selectedGroup));
}

}  // namespace Matchmaking
