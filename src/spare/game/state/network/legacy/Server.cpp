/*
 * Asks a game server for its realtime region over HTTP and stores the reply in the code that all
 * copies of the server share.
 */
#include "game/state/network/legacy/Server.h"

#include "engine/data/Json.h"
#include "engine/network/Http.h"
#include "game/state/network/legacy/WebRequestWrapper.h"

namespace Novaru::Http {

using namespace engine;

namespace {

constexpr double TIMEOUT = 30;

// Takes a copy, which lives as long as the coroutine; the shared code still reaches the original.
// A reply without a region stores "none", which counts as known.
Task<> Obtain(ServerBase server) {
    if (!server.RegionCode().empty()) co_return;
    HttpRequest request = WebRequestWrapper::GetRequest(server.Url() + std::string(ServerBase::URL_OPTIONS_PHOTON));
    request.timeout = TIMEOUT;
    request.maxAnswerSize = MAX_UNSIGNED_ANSWER_SIZE;
    const HttpResponse response = co_await SendWebRequest(std::move(request));
    if (!response.IsSuccess()) throw HttpRequestError(response.error, response.errorCode);
    server.SetRegionCode(Json::Parse(response.body)["region"].StringOr("none"));
}

}  // namespace

Task<> ServerBase::ObtainRegionCode() const { return Obtain(*this); }

}  // namespace Novaru::Http
