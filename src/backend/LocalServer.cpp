#include "backend/LocalServer.h"

#include "engine/async/Clock.h"
#include "engine/async/UnderWay.h"
#include "engine/core/Log.h"
#include "engine/crypto/Digest.h"
#include "engine/storage/Resources.h"

namespace backend {

using namespace engine;

namespace {

constexpr const char* SIGNATURE_HEADER = "X-SIGNATURE";
/// A decoded field takes far more memory than its two bytes on the wire.
constexpr int MAX_FIELDS = 1000;

std::filesystem::path DatabaseIn(const std::filesystem::path& data) {
    const auto folder = data / "server";
    std::filesystem::create_directories(folder);
    std::filesystem::permissions(folder, std::filesystem::perms::owner_all);
    return folder / "server.sqlite";
}

HttpResponse ResponseOf(int status, std::string body = {}) {
    HttpResponse response;
    response.status = status;
    response.body = std::move(body);
    return response;
}

/// Waits by the game's clock, and says whether the client is still there.
bool Linger(const Exchange& exchange, double seconds) {
    const Date end = Now() + std::chrono::duration_cast<Date::duration>(std::chrono::duration<double>(seconds));
    const Excused excused([&] { return Now() < end && exchange.WaitWhileConnected({}); });
    while (Now() < end)
        if (!exchange.WaitWhileConnected(std::chrono::milliseconds(1))) return false;
    return true;
}

std::string Amended(const std::string& body, const Json& amendment) {
    Json answer = Json::TryParse(body).value_or(Json::Object());
    answer.Merge(amendment);
    return answer.ToText();
}

}  // namespace

LocalServer::LocalServer(const std::filesystem::path& dataFolder, int port, const Json& settings,
                         std::int64_t daysAhead)
    : _world(Resources::FindFolder() / "server", DatabaseIn(dataFolder)), _http(port) {
    Configure(settings);
    SetDaysAhead(daysAhead);
    _serversList.emplace(_world.database, Address(), UnixTime());
    _http.Serve([this](Exchange& exchange) { Handle(exchange); });
}

Json LocalServer::ClientSettings() const {
    const JsonWebKey key = _serversList->PublicKey();
    const Json publicKey =
        Json::Object({{"kty", "EC"}, {"crv", key.curve}, {"x", key.x}, {"y", key.y}, {"use", "sig"}});
    Json list = Json::Parse(_serversList->Text());
    list.Set("commandServerListUris", Json::Array({Address() + std::string(SignedServersList::PATH)}));
    list.Set("listCacheDurationHours", 0);
    list.Set("usesCache", false);  // a cached list would name the port of an earlier start
    list.Set("publicKey", publicKey);
    return Json::Object({{"serversList", list}, {"requests", Json::Object({{"salt", _world.salt}})}});
}

void LocalServer::Configure(const Json& settings) {
    const std::lock_guard lock(_worldMutex);
    _world.Configure(settings);
}

void LocalServer::Visit(const std::function<void(World&)>& visitor) {
    const std::lock_guard lock(_worldMutex);
    Database::Transaction transaction(_world.database);
    visitor(_world);
    transaction.Commit();
}

Json LocalServer::ProfileOf(std::int64_t playerId) {
    const std::lock_guard lock(_worldMutex);
    return _world.accounts.FindById(playerId).value().profile;
}

void LocalServer::Handle(Exchange& exchange) {
    const Fault fault = Note(exchange.request);
    if (fault.delay > 0) exchange.slowWork = [this, &exchange, fault] { Respond(exchange, fault); };
    else Respond(exchange, fault);
}

void LocalServer::Respond(Exchange& exchange, const Fault& fault) {
    const HttpRequest& request = exchange.request;
    exchange.dropsConnection = fault.dropsConnection;
    if (fault.delay > 0 && !Linger(exchange, fault.delay)) {
        exchange.response.status = HttpStatus::SERVICE_UNAVAILABLE;
        exchange.dropsConnection = true;
        return;
    }

    HttpResponse& response = exchange.response =
        fault.body ? ResponseOf(fault.httpStatus, *fault.body) : Answer(request);
    if (!fault.amendment.IsNull()) response.body = Amended(response.body, fault.amendment);
    response.headers.Set("Content-Type", "application/json");
    response.headers.Set(SIGNATURE_HEADER, SignatureOf(request, fault.signsWrongly ? "forged" : response.body));
    for (const auto& [name, value] : fault.headers) response.headers.Set(name, value);
}

HttpResponse LocalServer::Answer(const HttpRequest& request) {
    if (request.method == "POST") return AnswerCall(request);
    if (request.url == SignedServersList::PATH) return _serversList->Answer(request);
    if (request.url == "/options/photon")
        return ResponseOf(HttpStatus::OK, R"({"region":"eu","additionalRegions":[],"protocol":1})");
    if (request.url == "/") return ResponseOf(HttpStatus::OK, R"({"status":1})");
    return ResponseOf(_paths.contains(request.url) ? HttpStatus::METHOD_NOT_ALLOWED : HttpStatus::NOT_FOUND);
}

/// The answer leaves only after all that the call changed is stored.
HttpResponse LocalServer::AnswerCall(const HttpRequest& request) {
    if (!IsSameSecret(request.headers.Find(SIGNATURE_HEADER).value_or(""), Sha512Hex(_world.salt + request.body)))
        return ResponseOf(HttpStatus::FORBIDDEN);
    const auto path = _paths.find(request.url);
    if (path == _paths.end()) return ResponseOf(HttpStatus::NOT_FOUND);
    if (std::ranges::count(request.body, '&') >= MAX_FIELDS) return ResponseOf(HttpStatus::BAD_REQUEST);

    try {
        std::string answer;
        Visit(
            [&](World& world) { answer = Call(world, WebForm::Decode(request.body)).Run(path->first, path->second); });
        return ResponseOf(HttpStatus::OK, std::move(answer));
    } catch (const Refusal& refusal) {
        return ResponseOf(HttpStatus::OK, refusal.Answer().ToText());
    } catch (const std::exception&) {
        LogFailure(path->first);
        return ResponseOf(HttpStatus::INTERNAL_SERVER_ERROR);
    }
}

std::string LocalServer::SignatureOf(const HttpRequest& request, std::string_view answer) const {
    if (request.url == SignedServersList::PATH) return _serversList->SignatureOf(answer);
    return Sha512Hex(_world.salt + request.headers.Find(SIGNATURE_HEADER).value_or("") + std::string(answer));
}

}  // namespace backend
