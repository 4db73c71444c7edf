#pragma once

#include "backend/paths/Paths.h"
#include "engine/data/Json.h"

namespace backend {
/// The handler of a path that ends in "/" finds the rest of the requested path in this field, such as an offer's id.
inline constexpr const char* PATH_REST_FIELD = "pathRest";

/// Messages, the rating, feedback and the offers of other games.
void AddNoticePaths(Paths& paths);
/// The options as this player gets them: the rating prompt is off until he has played enough.
engine::Json WithRatingRule(const engine::Json& options, const engine::Json& profile);
}  // namespace backend
