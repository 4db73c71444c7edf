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
    void ErrorConnection() override { ++connectionErrors; }
    void StartBattle(int mapId, bool) override { startedMaps.push_back(mapId); }

    std::vector<int> members, startedMaps;
    int group = 0, battles = 0, connectionErrors = 0;
};
