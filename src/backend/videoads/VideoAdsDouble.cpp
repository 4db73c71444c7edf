#include "backend/videoads/VideoAdsDouble.h"

#include "backend/World.h"
#include "backend/site/PageCall.h"
#include "backend/videoads/StandInClip.h"
#include "backend/videoads/VideoViews.h"
#include "engine/crypto/Digest.h"

namespace backend {

using namespace engine;

namespace {

constexpr std::string_view SCHEME = "Bearer ", CLIP = "clips/stand-in.avi";

HttpResponse StatusOf(int status) {
    HttpResponse response;
    response.status = status;
    return response;
}

HttpResponse AsResponse(const Json& answer) { return ServedFile("application/json", answer.ToText()); }

bool IsJsonObject(const std::string& text) {
    const auto json = Json::TryParse(text);
    return json && json->IsObject();
}

/// What a report's path and query say: "progress 50", "abort Cancel 12".
std::string ReportOf(std::string_view kind, std::string_view query) {
    std::string report(kind);
    const WebForm fields = WebForm::Decode(query);
    for (const auto& [name, value] : fields.Fields()) report += " " + value;
    return report;
}

/// All that needs a token.
HttpResponse AnswerClient(World& world, const HttpRequest& request, std::string_view path, std::string_view query) {
    VideoViews views(world.database, world.calendar.UnixTime());
    const std::string authorization = request.headers.Find("Authorization").value_or("");
    const std::string_view token =
        std::string_view(authorization).substr(std::min(SCHEME.size(), authorization.size()));
    if (!authorization.starts_with(SCHEME) || !views.IsValid(token)) return StatusOf(HttpStatus::FORBIDDEN);

    if (request.method == "POST" && path == "session")
        return StatusOf(IsJsonObject(request.body) ? HttpStatus::OK : HttpStatus::BAD_REQUEST);
    if (request.method == "POST" && path == "opportunity") {
        if (!IsJsonObject(request.body)) return StatusOf(HttpStatus::BAD_REQUEST);
        const Json opportunity =
            Json::Object({{"creativeUrl", fmt::format("{}{}{}", world.address, VIDEO_ADS_ROOT, CLIP)},
                          {"length", STAND_IN_CLIP_SECONDS},
                          {"receipt", views.Offer(token)}});
        return AsResponse(Json::Object({{"opportunities", Json::Array({opportunity})}}));
    }
    for (const std::string_view kind : {"start/", "progress/", "complete/", "abort/"}) {
        if (request.method != "PUT" || !path.starts_with(kind)) continue;
        if (!IsSameSecret(request.body, authorization)) return StatusOf(HttpStatus::BAD_REQUEST);
        const std::string_view name = kind.substr(0, kind.size() - 1);
        const bool isKnown = views.Note(token, path.substr(kind.size()), ReportOf(name, query));
        return StatusOf(isKnown ? HttpStatus::OK : HttpStatus::NOT_FOUND);
    }
    return StatusOf(HttpStatus::NOT_FOUND);
}

}  // namespace

HttpResponse AnswerAsVideoProvider(World& world, const HttpRequest& request, std::string_view query) {
    const std::string_view path = std::string_view(request.url).substr(VIDEO_ADS_ROOT.size());
    if (request.method == "GET" && path == CLIP) return ServedFile("video/x-msvideo", StandInClip());
    if (request.method == "POST" && path == "sdk/telemetry")
        return StatusOf(IsJsonObject(request.body) ? HttpStatus::OK : HttpStatus::BAD_REQUEST);
    Database::Transaction transaction(world.database);
    HttpResponse response = AnswerClient(world, request, path, query);
    transaction.Commit();
    return response;
}

}  // namespace backend
