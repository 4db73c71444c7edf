#include "backend/CrewRecords.h"

#include <algorithm>
#include <cmath>

#include "backend/Days.h"

namespace backend {

using engine::Json;

namespace {

bool IsForAllUnits(const Json& crew) { return crew["forAllUnits"].BoolOr(crew["forAllUnits"].IntegerOr(1) > 0); }

/// Beyond the list if the crew was never hired.
std::size_t IndexOfRecord(const Json& profile, const Json& crew, std::int64_t unitId) {
    const Json owner = IsForAllUnits(crew) ? Json() : Json(unitId);
    const Json& records = profile["Crews"];
    for (std::size_t i = records.Size(); i-- > 0;)  // the last one counts
        if (records[i]["crewId"] == crew["id"] && records[i]["tankId"] == owner) return i;
    return records.Size();
}

}  // namespace

bool CrewFits(const Json& crew, std::int64_t unitId) {
    const auto& targets = crew["targetIds"].Items();
    return IsForAllUnits(crew) || targets.empty() ||
           std::ranges::any_of(targets, [unitId](const Json& id) { return id == unitId; });
}

const Json& FindCrewRecord(const Json& profile, const Json& crew, std::int64_t unitId) {
    return profile["Crews"][IndexOfRecord(profile, crew, unitId)];
}

Json& EditCrewRecord(Json& profile, const Json& crew, std::int64_t unitId) {
    return profile.Edit("Crews").Edit(IndexOfRecord(profile, crew, unitId));
}

bool IsInService(const Json& record, std::int64_t now) {
    const double end = record["deathTime"].DoubleOr(0);
    return !record.IsNull() && (end <= 0 || end > double(now));
}

bool IsTraining(const Json& record) { return record["levelUpTime"].DoubleOr(0) > 0; }

void HireCrew(Json& profile, const Json& crew, std::int64_t unitId, std::int64_t now) {
    if (FindCrewRecord(profile, crew, unitId).IsNull()) {
        Json record = Json::Object({{"crewId", crew["id"]},
                                    {"level", 1},
                                    {"awaitedLevel", 0},
                                    {"levelUpTime", 0},
                                    {"ownedDecorations", Json::Array()}});
        if (!IsForAllUnits(crew)) record.Set("tankId", unitId);
        profile.Edit("Crews").Add(record);
    }
    const double hours = crew["lifetime"].DoubleOr(0);
    EditCrewRecord(profile, crew, unitId)
        .Set("deathTime", hours > 0 ? now + std::int64_t(std::llround(hours * SECONDS_PER_HOUR)) : 0);
}

void FinishTraining(Json& record) {
    record.Set("level", record["awaitedLevel"].IntegerOr(1));
    record.Set("levelUpTime", 0);
}

void SettleCrews(Json& profile, std::int64_t now) {
    if (!profile["Crews"].IsArray()) profile.Set("Crews", Json::Array());
    for (Json& record : profile.Edit("Crews").EditItems())
        if (IsTraining(record) && HasArrived(record["levelUpTime"].DoubleOr(0), double(now))) FinishTraining(record);
}

}  // namespace backend
