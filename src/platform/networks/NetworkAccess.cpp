#include "platform/networks/NetworkAccess.h"

#include "engine/network/Http.h"

namespace platform {

using namespace engine;

namespace {

constexpr double LONGEST_WAIT = 30;
constexpr std::size_t MAX_ANSWER_SIZE = 4 << 20;

Task<> Receive(HttpRequest request, std::shared_ptr<HttpResponse> response, PartOfWait = {}) {
    *response = co_await SendWebRequest(std::move(request));
}

}  // namespace

std::string NetworkAddress(std::string_view key, std::string_view pathAtDouble) {
    const Json& networks = Settings::Current()["networks"];
    const std::string root = networks["double"].StringOr("");
    return networks[key].StringOr(root.empty() ? root : root + std::string(pathAtDouble));
}

std::optional<Json> LoadNetworkSettings(const std::string& name) {
    const auto text = Resources::Current().Read("resources/" + name + ".json");
    auto values = text ? Json::TryParse(*text) : std::nullopt;
    if (values && Settings::Current()[name].IsObject()) values->Merge(Settings::Current()[name]);
    return values;
}

Task<HttpResponse> AskNetwork(HttpRequest request) {
    const auto response = std::make_shared<HttpResponse>();
    response->result = HttpResult::Timeout;
    response->error = "The network did not answer in time";
    request.maxAnswerSize = MAX_ANSWER_SIZE;
    co_await AnyOf(Receive(std::move(request), response), RealSeconds(LONGEST_WAIT));
    co_return std::move(*response);
}

}  // namespace platform
