#include "backend/LocalServer.h"

#include "backend/Credentials.h"
#include "backend/HostSettings.h"
#include "backend/Kits.h"
#include "backend/SignedServersList.h"
#include "backend/World.h"
#include "backend/battle/RoomAccess.h"
#include "backend/community/PlatoonRules.h"
#include "backend/http/FormLimit.h"
#include "backend/http/HttpServer.h"
#include "backend/http/RequestReader.h"
#include "backend/http/Sender.h"
#include "backend/identity/Passwords.h"
#include "backend/networks/NetworksDouble.h"
#include "backend/news/News.h"
#include "backend/news/PushService.h"
#include "backend/paths/Paths.h"
#include "backend/rooms/RoomServer.h"
#include "backend/site/Site.h"
#include "backend/storage/DiskFailure.h"
#include "backend/videoads/VideoAdsDouble.h"
#include "engine/core/Log.h"
#include "engine/crypto/Digest.h"
#include "engine/storage/Resources.h"

namespace backend {

using namespace engine;

namespace {

constexpr const char* SIGNATURE_HEADER = "X-SIGNATURE";
/// Reading a longer one may take as long as hashing a password.
constexpr std::size_t LONG_BODY = 64 << 10;
/// How often all platoons are looked through for those whose time is up.
constexpr std::int64_t PLATOON_SECONDS = 5;

std::filesystem::path ContentFolder() { return Resources::FindFolder() / "server"; }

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

/// A stand-in for a service from outside, which answers everything below its path, unsigned.
struct StandInService {
    std::string_view root;
    std::size_t largestBody;
    HttpResponse (*answer)(World& world, const HttpRequest& request, std::string_view query);
};
constexpr StandInService STAND_IN_SERVICES[] = {{NETWORKS_ROOT, RequestReader::MAX_BODY_SIZE, AnswerAsNetwork},
                                                {PUSH_API_ROOT, 4 << 10, AnswerPushApi},
                                                {VIDEO_ADS_ROOT, 4 << 10, AnswerAsVideoProvider}};

/// What gives a stranger a name there. On a server for friends it must be signed.
constexpr std::string_view SIGN_IN_AT_NETWORKS = "/networks/signIn";

const Paths& KnownPaths() {
    static const Paths PATHS = AllPaths();
    return PATHS;
}

/// The row for this path, or null. One that ends in "/" takes every path that begins with it.
const Paths::value_type* FindPath(const std::string& url) {
    const Paths& paths = KnownPaths();
    auto row = paths.find(url);
    if (row == paths.end())
        row = std::ranges::find_if(
            paths, [&](const auto& row) { return row.first.ends_with('/') && url.starts_with(row.first); });
    return row == paths.end() ? nullptr : &*row;
}

/// Who has seen a signature can make that of a longer text, but only with bytes in it that an encoded form never has.
bool IsSigned(const HttpRequest& request, const std::string& salt) {
    const auto isOfForm = [](char byte) { return byte >= ' ' && byte <= '~'; };
    return std::ranges::all_of(request.body, isOfForm) &&
           IsSameSecret(request.headers.Find(SIGNATURE_HEADER).value_or(""), Sha512Hex(salt + request.body));
}

std::string Amended(const std::string& body, const Json& amendment) {
    Json answer = Json::TryParse(body).value_or(Json::Object());
    answer.Merge(amendment);
    return answer.ToText();
}

}  // namespace

LocalServer::LocalServer(const std::filesystem::path& dataFolder, const ServerPlace& place, const Json& settings,
                         std::int64_t daysAhead)
    : _world(std::make_unique<World>(ContentFolder(), DatabaseIn(dataFolder))),
      _credentials(std::make_unique<Credentials>(place.host.empty()
                                                     ? Credentials::ForLoopback(_world->database)
                                                     : Credentials::ForFriends(_world->database, place.host))),
      _host(place.host.empty() ? Listening::LOOPBACK : place.host),
      _roomAccess(std::make_unique<RoomAccess>(_world->database, _world->roomStays, _world->calendar)),
      _rooms(std::make_unique<RoomServer>(Listening{place.roomsPort, _host, _credentials->tls}, _credentials->serverKey,
                                          std::bind_front(&RoomAccess::IsSessionOf, _roomAccess.get()),
                                          ServerLimits::Read(settings["rooms"]), _roomAccess->Rules())),
      _http(std::make_unique<HttpServer>(Listening{place.port, _host, _credentials->tls})) {
    _world->isForFriends = !place.host.empty();
    _world->address = Address();
    Configure(settings);
    SetDaysAhead(daysAhead);
    _world->calendar.GoOnFrom(_world->players.LatestActivity());
    const std::string name = place.host.empty() ? std::string(SignedServersList::NAME_ON_LOOPBACK) : place.host;
    _serversList =
        std::make_unique<SignedServersList>(_world->database, name, Address(), RealtimeSettings(), UnixTime());
    _http->Serve([this](Exchange& exchange) { Handle(exchange, std::bind_front(&LocalServer::Respond, this)); });
}

LocalServer::~LocalServer() = default;

const std::string& LocalServer::Address() const { return _http->Address(); }

/// The room server's part of the servers list. The list is public, so it names no key.
Json LocalServer::RealtimeSettings() const {
    const Json region = Json::Object({{"id", RoomServer::REGION},
                                      {"host", _host},
                                      {"port", _rooms->Port()},
                                      {"secure", _credentials->tls.has_value()}});
    return Json::Object(
        {{"networkBackend", "nakama"}, {"nakamaConfig", Json::Object({{"regions", Json::Array({region})}})}});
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
    Json realtime = RealtimeSettings();
    realtime.Set("serverKey", _credentials->serverKey);
    Json settings = Json::Object(
        {{"serversList", list}, {"requests", Json::Object({{"salt", _credentials->salt}})}, {"realtime", realtime}});
    settings.Set("store", Json::Object({{"acceptStandIn", _world->acceptsStandInStore}}));
    settings.Set("networks", Json::Object({{"double", Address() + std::string(NETWORKS_ROOT)}}));
    settings.Set("videoAds", Json::Object({{"double", Address() + std::string(VIDEO_ADS_ROOT)}}));
    settings.Set("push", Json::Object({{"localApiRoot", Address() + std::string(PUSH_API_ROOT)}}));
    if (_credentials->tls) settings.Set("http", Json::Object({{"trustedCertificates", _credentials->certificate}}));
    settings.Set("signature", _serversList->SignatureOf(TextToSign(settings)));
    return settings;
}

void LocalServer::Configure(const Json& settings) {
    const std::lock_guard lock(_worldMutex);
    _world->Configure(settings);
    _roomAccess->Configure(_world->options);
    CompleteKitPictureAddresses(_world->options, Address());
}

void LocalServer::SetDaysAhead(std::int64_t days) { _world->calendar.SetDaysAhead(days); }

std::int64_t LocalServer::UnixTime() const { return _world->calendar.UnixTime(); }

void LocalServer::Visit(const std::function<void(World&)>& visitor) {
    const std::lock_guard lock(_worldMutex);
    Database::Transaction transaction(_world->database);
    visitor(*_world);
    transaction.Commit();
}

Json LocalServer::ProfileOf(std::int64_t playerId) {
    const std::lock_guard lock(_worldMutex);
    return _world->accounts.FindById(playerId).value().profile;
}

void LocalServer::Respond(Exchange& exchange, const Fault& fault) {
    const HttpRequest& request = exchange.request;
    const auto wouldHoldOthersUp = [&] {
        if (request.body.size() > LONG_BODY) return true;
        const bool mayHash =
            CarriesPassword(request) && (request.url.starts_with(Site::ROOT) || IsSigned(request, _credentials->salt));
        return mayHash && FindPassword(request, exchange.query, std::bind_front(&LocalServer::Visit, this)).has_value();
    };
    if (!exchange.slowWork && wouldHoldOthersUp()) {
        exchange.slowWork = [this, &exchange, fault] { Respond(exchange, fault); };
        return;
    }
    HttpResponse& response = exchange.response =
        fault.body ? ResponseOf(fault.httpStatus, *fault.body) : Answer(request, exchange.query);
    if (!fault.amendment.IsNull()) response.body = Amended(response.body, fault.amendment);
    if (!response.headers.Find("Content-Type")) response.headers.Set("Content-Type", "application/json");
    // Without the salt nobody gets a signature: he could send its text as a request of his own.
    if (request.url == SignedServersList::PATH || IsSigned(request, _credentials->salt))
        response.headers.Set(SIGNATURE_HEADER, SignatureOf(request, fault.signsWrongly ? "forged" : response.body));
    for (const auto& [name, value] : fault.headers) response.headers.Set(name, value);
}

HttpResponse LocalServer::Answer(const HttpRequest& request, std::string_view query) {
    if (request.method == "PUT" && !request.url.starts_with(VIDEO_ADS_ROOT))
        return ResponseOf(HttpStatus::METHOD_NOT_ALLOWED);
    if (request.url.starts_with(Site::ROOT)) return AnswerBrowser(request, query);
    for (const StandInService& service : STAND_IN_SERVICES) {
        if (!request.url.starts_with(service.root)) continue;
        if (request.body.size() > service.largestBody) return ResponseOf(HttpStatus::PAYLOAD_TOO_LARGE);
        const std::lock_guard lock(_worldMutex);
        const bool isForAll = !_world->isForFriends || request.url != SIGN_IN_AT_NETWORKS;
        if (!isForAll && !IsSigned(request, _credentials->salt)) return ResponseOf(HttpStatus::FORBIDDEN);
        return service.answer(*_world, request, query);
    }
    if (request.method == "POST") return AnswerCall(request);
    if (request.url == SignedServersList::PATH) return _serversList->Answer(request);
    if (request.url == "/options/photon")
        return ResponseOf(HttpStatus::OK, R"({"region":"local","additionalRegions":[],"protocol":1})");
    if (request.url == "/") return ResponseOf(HttpStatus::OK, R"({"status":1})");
    return ResponseOf(KnownPaths().contains(request.url) ? HttpStatus::METHOD_NOT_ALLOWED : HttpStatus::NOT_FOUND);
}

/// Ends the week and the platoons whose time is up. It has a transaction of its own, which a refused request does not
/// undo, and its failure refuses no request.
void LocalServer::EndWhatIsOver() {
    if (Clock::now() < _nextEnding.load()) return;
    try {
        Visit([this](World& world) {
            world.tournament.CloseWeekIfOver();
            const std::int64_t now = world.calendar.UnixTime();
            if (std::abs(now - _platoonsEndedAt) < PLATOON_SECONDS) return;
            EndIdlePlatoons(world);
            _platoonsEndedAt = now;
        });
    } catch (const std::exception&) {
        LogFailure("ending what is over");
        _nextEnding = Clock::now() + std::chrono::minutes(1);
    }
}

HttpResponse LocalServer::AnswerBrowser(const HttpRequest& request, std::string_view query) {
    EndWhatIsOver();
    HttpRequest hashed = request;
    hashed.body = BodyWithPasswordHash(request, query, std::bind_front(&LocalServer::Visit, this));
    const std::lock_guard lock(_worldMutex);
    static const Site SITE;
    return SITE.Answer(*_world, hashed, query);
}

/// The answer leaves only after all that the call changed is stored.
HttpResponse LocalServer::AnswerCall(const HttpRequest& request) {
    if (!IsSigned(request, _credentials->salt)) return ResponseOf(HttpStatus::FORBIDDEN);
    const auto* path = FindPath(request.url);
    if (!path) return ResponseOf(HttpStatus::NOT_FOUND);
    if (IsFormTooLarge(request.body)) return ResponseOf(HttpStatus::BAD_REQUEST);

    try {
        EndWhatIsOver();
        WebForm form = WebForm::Decode(BodyWithPasswordHash(request, {}, std::bind_front(&LocalServer::Visit, this)));
        form.AddField(SENDER_FIELD, request.headers.Find(SENDER_HEADER).value_or(""));
        if (path->first.ends_with('/')) form.AddField(PATH_REST_FIELD, request.url.substr(path->first.size()));
        Call call(*_world, std::move(form));
        call.ReadAhead();
        std::string answer;
        Visit([&](World&) { answer = call.Run(request.url, path->second); });
        HttpResponse response = ResponseOf(HttpStatus::OK, std::move(answer));
        if (!response.body.starts_with('{')) response.headers.Set("Content-Type", "text/plain; charset=utf-8");
        return response;
    } catch (const Refusal& refusal) {
        return ResponseOf(HttpStatus::OK, refusal.Answer().ToText());
    } catch (const OverShare& refusal) {
        return ResponseOf(HttpStatus::TOO_MANY_REQUESTS, Json::Object({{"message", refusal.what()}}).ToText());
    } catch (const DiskFailure&) {
        LogFailure(path->first);
        const bool isPlayersOwnDisk = _host == Listening::LOOPBACK;
        return ResponseOf(isPlayersOwnDisk ? HttpStatus::INSUFFICIENT_STORAGE : HttpStatus::INTERNAL_SERVER_ERROR);
    } catch (const std::exception&) {
        LogFailure(path->first);
        return ResponseOf(HttpStatus::INTERNAL_SERVER_ERROR);
    }
}

std::string LocalServer::SignatureOf(const HttpRequest& request, std::string_view answer) const {
    if (request.url == SignedServersList::PATH) return _serversList->SignatureOf(answer);
    return Sha512Hex(_credentials->salt + request.headers.Find(SIGNATURE_HEADER).value_or("") + std::string(answer));
}

}  // namespace backend
