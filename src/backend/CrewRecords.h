#pragma once
#include <cstdint>

#include "engine/data/Json.h"

/// The player's records of their crews, the profile's "Crews". A `crew` is an entry of the catalogue, and `now` is on
/// the game's own time scale.
namespace backend {

bool CrewFits(const engine::Json& crew, std::int64_t unitId);
/// The crew's record for this unit; null if it was never hired.
const engine::Json& FindCrewRecord(const engine::Json& profile, const engine::Json& crew, std::int64_t unitId);
/// The record itself, to change it in its place. Throws if there is none.
engine::Json& EditCrewRecord(engine::Json& profile, const engine::Json& crew, std::int64_t unitId);
/// False for null.
bool IsInService(const engine::Json& record, std::int64_t now);
bool IsTraining(const engine::Json& record);
/// Begins a crew's service. One that has served before keeps its level.
void HireCrew(engine::Json& profile, const engine::Json& crew, std::int64_t unitId, std::int64_t now);
/// Gives the crew the level that it trains for. The record keeps its "awaitedLevel".
void FinishTraining(engine::Json& record);
/// Gives an account its list of crews if it has none, and finishes the trainings that are due. Clients do the same by
/// their own clock, and never report it.
void SettleCrews(engine::Json& profile, std::int64_t now);

}  // namespace backend
