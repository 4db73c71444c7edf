#pragma once

#include "game/features/matchmaking/SquadFacade.h"

/// A squad whose members a test names. The first is the captain.
struct ScriptedSquad : SquadFacade {
    void HandleProfileInfoChanges(const engine::Json&, bool, const engine::Json&) override {}
    bool IsInSquad() const override { return !members.empty(); }
    bool ReadyToCreate() const override { return false; }
    void CreateSquad() override {}
    std::vector<int> MemberIds() const override { return members; }
    int CaptainId() const override { return members.at(0); }
    int GetMaxGroupLevelInSquad() const override { return group; }
    int GetMaxBattlesCountInSquad() const override { return battles; }
    int FuelOf(int playerId) const override { return fuel.at(playerId); }
    bool IsEverybodyReady() const override { return isReady; }
    bool IsInSquadRoom() const override { return true; }
    bool IsInvitePending(int playerId) const override { return std::ranges::count(invited, playerId) > 0; }
    void SendInviteTo(int playerId, const std::string&) override { invited.push_back(playerId); }
    void PlayerNotEnoughFuel(int playerId) override { namedForFuel.push_back(playerId); }
    void ErrorConnection() override { ++connectionErrors; }
    void StartBattle(int mapId, bool) override { startedMaps.push_back(mapId); }

    std::vector<int> members, startedMaps, namedForFuel, invited;
    std::map<int, int> fuel;
    bool isReady = true;
    int group = 0, battles = 0, connectionErrors = 0;
};
