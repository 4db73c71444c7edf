#include "backend/videoads/VideoAdsDouble.h"

#include "backend/World.h"
#include "backend/site/PageCall.h"
#include "backend/videoads/StandInClip.h"
#include "backend/videoads/VideoViews.h"
#include "engine/crypto/Digest.h"

namespace backend {

using namespace engine;

namespace {

constexpr std::string_view SCHEME = "Bearer ";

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

}  // namespace

VideoAdsDouble::VideoAdsDouble(Visit visit) : _visit(std::move(visit)), _http(Listening()) {
    _http.Serve([this](Exchange& exchange) { Handle(exchange, std::bind_front(&VideoAdsDouble::Respond, this)); });
}

void VideoAdsDouble::Respond(Exchange& exchange, const Fault& fault) {
    if (fault.body) {
        exchange.response = StatusOf(fault.httpStatus);
        exchange.response.body = *fault.body;
    } else {
        exchange.response = Answer(exchange.request, exchange.query);
    }
    for (const auto& [name, value] : fault.headers) exchange.response.headers.Set(name, value);
}

HttpResponse VideoAdsDouble::Answer(const HttpRequest& request, std::string_view query) {
    if (request.method == "GET" && request.url == CLIP) return ServedFile("video/x-msvideo", StandInClip());
    if (request.method == "POST" && request.url == "/sdk/telemetry")
        return StatusOf(IsJsonObject(request.body) ? HttpStatus::OK : HttpStatus::BAD_REQUEST);
    HttpResponse response;
    _visit([&](World& world) { response = AnswerClient(world, request, query); });
    return response;
}

/// All that needs a token.
HttpResponse VideoAdsDouble::AnswerClient(World& world, const HttpRequest& request, std::string_view query) const {
    VideoViews views(world.database, world.calendar.UnixTime());
    const std::string authorization = request.headers.Find("Authorization").value_or("");
    const std::string_view token =
        std::string_view(authorization).substr(std::min(SCHEME.size(), authorization.size()));
    if (!authorization.starts_with(SCHEME) || !views.IsValid(token)) return StatusOf(HttpStatus::FORBIDDEN);

    if (request.method == "POST" && request.url == "/session")
        return StatusOf(IsJsonObject(request.body) ? HttpStatus::OK : HttpStatus::BAD_REQUEST);
    if (request.method == "POST" && request.url == "/opportunity") {
        if (!IsJsonObject(request.body)) return StatusOf(HttpStatus::BAD_REQUEST);
        const Json opportunity = Json::Object({{"creativeUrl", Address() + std::string(CLIP)},
                                               {"length", STAND_IN_CLIP_SECONDS},
                                               {"receipt", views.Offer(token)}});
        return AsResponse(Json::Object({{"opportunities", Json::Array({opportunity})}}));
    }
    for (const std::string_view kind : {"start", "progress", "complete", "abort"}) {
        const std::string path = fmt::format("/{}/", kind);
        if (request.method != "PUT" || !request.url.starts_with(path)) continue;
        if (!IsSameSecret(request.body, authorization)) return StatusOf(HttpStatus::BAD_REQUEST);
        const bool isKnown =
            views.Note(token, std::string_view(request.url).substr(path.size()), ReportOf(kind, query));
        return StatusOf(isKnown ? HttpStatus::OK : HttpStatus::NOT_FOUND);
    }
    return StatusOf(HttpStatus::NOT_FOUND);
}

}  // namespace backend
