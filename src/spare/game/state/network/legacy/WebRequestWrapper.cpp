/*
 * Builds GET and POST requests and passes each through the game's common settings before handing
 * it out. Nothing is sent here, so the caller can still change the request, for instance its
 * time-out.
 */
#include "game/state/network/legacy/WebRequestWrapper.h"

#include "game/state/network/requests/NetworkTools.h"
#include "game/state/project/Project.h"

namespace WebRequestWrapper {

using namespace engine;

namespace {

// Takes the request by value, so the settings go onto the very object that is returned.
HttpRequest Prepared(HttpRequest request) {
    DoForRequest(request);
    return request;
}

}  // namespace

HttpRequest GetRequest(std::string url) { return Prepared(HttpRequest::Get(std::move(url))); }

HttpRequest GetTextureRequest(std::string url) { return GetRequest(std::move(url)); }

// Leaves the settings to the overload for encoded text, so they are applied once.
HttpRequest PostRequest(std::string url, const WebForm& form) { return PostRequest(std::move(url), form.Encoded()); }

HttpRequest PostRequest(std::string url, const std::vector<MultipartSection>& sections) {
    return Prepared(HttpRequest::PostMultipart(std::move(url), sections));
}

HttpRequest PostRequest(std::string url, std::string encodedForm) {
    return Prepared(HttpRequest::PostEncoded(std::move(url), std::move(encodedForm)));
}

void DoForRequest(HttpRequest& request) {
    Novaru::Core::Network::ServerSystem::NetworkTools::ApplyCommonSettings(request);
}

int GetSDKLevel() { return Novaru::ProjectLayer::Project::GetSDKLevel(); }

}  // namespace WebRequestWrapper
