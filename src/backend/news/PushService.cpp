#include "backend/news/PushService.h"

#include <string>
#include <utility>

#include "backend/World.h"
#include "engine/crypto/Digest.h"
#include "engine/data/Json.h"
#include "engine/network/HttpStatus.h"

namespace backend {
using namespace engine;

namespace {
constexpr std::size_t CODE_BYTES = 8;
constexpr std::int64_t MOST_DEVICES = 1000, MOST_MESSAGES = 100;

HttpResponse Answer(int status, Json result = {}) {
    HttpResponse response;
    response.status = status;
    response.body = Json::Object({{"status_code", status}, {"response", std::move(result)}}).ToText();
    return response;
}

/// Stores a device's tags. Beyond MOST_DEVICES, the device that was updated longest ago is deleted.
HttpResponse SetTags(Database& database, const Json& request) {
    const std::string device = request["hwid"].StringOr("");
    if (device.empty() || !request["tags"].IsObject()) return Answer(HttpStatus::BAD_REQUEST);
    database.Run("INSERT OR REPLACE INTO pushTags (device, tags) VALUES (?, ?)", {device, request["tags"].ToText()});
    database.Run("DELETE FROM pushTags WHERE rowid NOT IN (SELECT rowid FROM pushTags ORDER BY rowid DESC LIMIT ?)",
                 {MOST_DEVICES});
    return Answer(HttpStatus::OK);
}

HttpResponse CreateMessage(Database& database, const Json& request) {
    if (!request["notifications"].IsArray()) return Answer(HttpStatus::BAD_REQUEST);
    const std::string code = RandomSecretHex(CODE_BYTES);
    database.Run("INSERT INTO pushMessages (code, notifications) VALUES (?, ?)",
                 {code, request["notifications"].ToText()});
    database.Run(
        "DELETE FROM pushMessages WHERE rowid NOT IN (SELECT rowid FROM pushMessages ORDER BY rowid DESC LIMIT ?)",
        {MOST_MESSAGES});
    return Answer(HttpStatus::OK, Json::Object({{"Messages", Json::Array({code})}}));
}

HttpResponse DeleteMessage(Database& database, const Json& request) {
    const auto deleted =
        database.Run("DELETE FROM pushMessages WHERE code = ? RETURNING code", {request["message"].StringOr("")});
    return Answer(deleted.empty() ? HttpStatus::NOT_FOUND : HttpStatus::OK);
}

bool IsAuthorized(const World& world, const Json& request) {
    const std::string token = world.options["PushwooshSettings"]["authToken"].StringOr("");
    return !token.empty() && IsSameSecret(request["auth"].StringOr(""), token);
}
}  // namespace

void CreatePushTables(Database& database) {
    database.Run("CREATE TABLE IF NOT EXISTS pushTags (device TEXT PRIMARY KEY, tags TEXT)");
    database.Run("CREATE TABLE IF NOT EXISTS pushMessages (code TEXT PRIMARY KEY, notifications TEXT)");
}

HttpResponse AnswerPushApi(World& world, const HttpRequest& request, std::string_view /*query*/) {
    const std::string method = request.url.substr(PUSH_API_ROOT.size());
    if (method != "setTags" && method != "createMessage" && method != "deleteMessage")
        return Answer(HttpStatus::NOT_FOUND);
    if (request.method != "POST") return Answer(HttpStatus::METHOD_NOT_ALLOWED);
    const Json fields = Json::TryParse(request.body).value_or(Json())["request"];
    if (!fields.IsObject()) return Answer(HttpStatus::BAD_REQUEST);
    if (method != "setTags" && !IsAuthorized(world, fields)) return Answer(HttpStatus::FORBIDDEN);

    Database::Transaction transaction(world.database);
    HttpResponse response = method == "setTags"         ? SetTags(world.database, fields)
                            : method == "createMessage" ? CreateMessage(world.database, fields)
                                                        : DeleteMessage(world.database, fields);
    transaction.Commit();
    return response;
}
}  // namespace backend
