#pragma once
#include "game/state/config/GameDataItem.h"
#include "game/state/config/sections/contests/WeeklyAwardCommon.h"

/// When the weekly tournament ends, and what each place wins.
class TournamentAwardsGroup : public Novaru::Core::Engine::GameDataItemOf<TournamentAwardsGroup> {
public:
    TournamentAwardsGroup() : GameDataItemOf("TournamentAwards") {}
    bool TakePrefs(JsonPrefs& options) override;

    using AwardsByArea = std::map<Novaru::Core::WeeklyAwards::Common::WeeklyAwardsArea,
                                  std::vector<Novaru::Core::WeeklyAwards::Common::WeeklyAwardCommon>>;

    std::optional<JsonPrefs> TournamentAwardsJSONPrefs;
    std::int64_t WeeklyTournamentEndTime = 0;
    AwardsByArea WeeklyAwards;  // an area without awards is not there
};
