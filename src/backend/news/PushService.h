#pragma once

#include <string_view>

#include "engine/network/HttpRequest.h"
#include "engine/network/HttpResponse.h"

/// The stand-in for the push service's JSON API. It keeps tags and messages, and delivers nothing.
namespace backend {
class Database;
class World;

inline constexpr std::string_view PUSH_API_ROOT = "/json/1.3/";

void CreatePushTables(Database& database);
/// Answers an unsigned request below the API's root.
engine::HttpResponse AnswerPushApi(World& world, const engine::HttpRequest& request, std::string_view query);
}  // namespace backend
