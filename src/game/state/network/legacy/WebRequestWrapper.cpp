#include "game/state/network/legacy/WebRequestWrapper.h"

#include "game/state/project/Project.h"
#include "platform/Device.h"

namespace WebRequestWrapper {

using namespace engine;

namespace {

constexpr int REDIRECT_LIMIT = 5;
constexpr double LEAST_CARRIER_TIMEOUT = 60;

HttpRequest Prepared(HttpRequest request) {
    DoForRequest(request);
    return request;
}

}  // namespace

HttpRequest GetRequest(std::string url) { return Prepared(HttpRequest::Get(std::move(url))); }

HttpRequest GetTextureRequest(std::string url) { return GetRequest(std::move(url)); }

HttpRequest PostRequest(std::string url, const WebForm& form) { return PostRequest(std::move(url), form.Encoded()); }

HttpRequest PostRequest(std::string url, const std::vector<MultipartSection>& sections) {
    return Prepared(HttpRequest::PostMultipart(std::move(url), sections));
}

HttpRequest PostRequest(std::string url, std::string encodedForm) {
    return Prepared(HttpRequest::PostEncoded(std::move(url), std::move(encodedForm)));
}

void DoForRequest(HttpRequest& request) {
    request.redirectLimit = REDIRECT_LIMIT;
    request.usesExpectContinue = false;
    request.headers.Set("Accept", "*/*");
    request.headers.Set("Accept-Language", "en-US,en;q=0.9");
    if (platform::Device().reachability == platform::Reachability::Carrier)
        request.timeout = std::max(request.timeout, LEAST_CARRIER_TIMEOUT);
}

int GetSDKLevel() { return Novaru::ProjectLayer::Project::GetSDKLevel(); }

}  // namespace WebRequestWrapper
