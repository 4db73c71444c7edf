#include "game/state/network/requests/NetworkTools.h"

#include <istream>
#include <iterator>

#include "engine/crypto/Digest.h"
#include "game/state/network/requests/Error.h"
#include "game/state/project/Project.h"
#include "platform/Build.h"
#include "platform/Device.h"

namespace Novaru::Core::Network::ServerSystem::NetworkTools {

using namespace engine;

namespace {

constexpr int REDIRECT_LIMIT = 5;
constexpr double LEAST_CARRIER_TIMEOUT = 60;

HttpRequest WithCommonSettings(HttpRequest request) {
    DoForRequest(request);
    return request;
}

}  // namespace

std::string ComputeHash(std::string_view bytes) { return Sha512Hex(bytes); }

std::string ComputeHash(std::istream& stream) { return Sha512Hex(std::string(std::istreambuf_iterator(stream), {})); }

bool IsKnownServerErrorCode(int code) { return FromNumber<Novaru::Http::Error>(code).has_value(); }

HttpRequest GetRequest(std::string url) { return WithCommonSettings(HttpRequest::Get(std::move(url))); }

HttpRequest GetTextureRequest(std::string url) { return GetRequest(std::move(url)); }

HttpRequest PostRequest(std::string url, const WebForm& form) { return PostRequest(std::move(url), form.Encoded()); }

HttpRequest PostRequest(std::string url, const std::vector<MultipartSection>& sections) {
    return WithCommonSettings(HttpRequest::PostMultipart(std::move(url), sections));
}

HttpRequest PostRequest(std::string url, std::string encodedForm) {
    return WithCommonSettings(HttpRequest::PostEncoded(std::move(url), std::move(encodedForm)));
}

void ApplyCommonSettings(HttpRequest& request) {
    request.redirectLimit = REDIRECT_LIMIT;
    request.headers.Set("Accept", "*/*");
    request.headers.Set("Accept-Language", "en-US,en;q=0.9");
    if (platform::Device().reachability == platform::Reachability::Carrier)
        request.timeout = std::max(request.timeout, LEAST_CARRIER_TIMEOUT);
}

void DoForRequest(HttpRequest& request) {
    const platform::BuildFacts& build = platform::Build();
    if (build.target == platform::Target::Android && !build.isEditor) ApplyCommonSettings(request);
}

int GetSDKLevel() { return ProjectLayer::Project::GetSDKLevel(); }

}  // namespace Novaru::Core::Network::ServerSystem::NetworkTools
