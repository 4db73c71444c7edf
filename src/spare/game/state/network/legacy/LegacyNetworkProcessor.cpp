/*
 * Turns a network request into one legacy form post or one texture download, and its result into a
 * typed answer or an exception. Enqueue settles the address and chooses the path: textures go to
 * Download, the rest becomes a legacy request that Send signs, sends and checks. Nothing is queued
 * or repeated here, so a failure reaches the awaiting caller as an exception.
 */
#include "game/state/network/legacy/LegacyNetworkProcessor.h"

#include "engine/network/Http.h"
#include "game/common/logging/Secrets.h"
#include "game/state/network/legacy/Manager.h"
#include "game/state/network/legacy/WebRequestWrapper.h"
#include "game/state/network/requests/Exceptions.h"
#include "game/state/project/ProjectData.h"

namespace Novaru::Core::Network::ServerSystem {

using namespace engine;
using ::Http::Manager;

namespace {

// The connection is checked first, since without one there is no HTTP status to report. A server
// that answers 500 leads to HttpException with that status, a lost connection to NetworkException.
void ThrowIfTransferFailed(const HttpResponse& transfer) {
    if (transfer.IsConnectionFailure()) throw Exceptions::NetworkException(transfer.error);
    if (!transfer.IsSuccess()) throw Exceptions::HttpException(transfer.status, transfer.error);
}

// A ban gets its own exception type, because its message, player id and token must be read from
// the body of the answer; other errors carry just the error text and code.
void ThrowIfRefused(const ::Http::Response& answer) {
    if (!answer.HaveErrors()) return;
    if (answer.ServerError() != Novaru::Http::Error::PLAYER_BANNED)
        throw Exceptions::ServerException(answer.Error(), answer.ServerError());
    const JsonPrefs& ban = answer.Prefs();
    throw Exceptions::PlayerBannedException(ban.ValueString("message"), ban.ValueInt("playerId"),
                                            ban.ValueString("token"));
}

}  // namespace

// Enqueue recognises this type by its cast; a content of another type would leave the posted form
// without the caller's fields.
std::shared_ptr<IRequestContent> LegacyNetworkProcessor::CreateContentForRequest() const {
    return std::make_shared<HttpRequestContent>();
}

void LegacyNetworkProcessor::OnBan(const std::string&, const std::exception&) { _projectData->QuitGame(); }

Task<INetworkProcessor::Answer> LegacyNetworkProcessor::Enqueue(const NetworkRequest& request, ResponseType type,
                                                                CancelToken token) {
    // A full address in the request wins over the endpoint, which is joined to the server current
    // at this moment.
    std::string url = request.Url().empty() ? Manager::CurrentServer() + request.Endpoint() : request.Url();
    // Textures leave before the form is built, so they carry no form fields, request headers or
    // signature.
    if (type == ResponseType::Texture) return Download(std::move(url), token);

    Owned<::Http::Request> post = _requestFactory->Create(std::move(url));
    const auto content = request.Content();
    // The form is copied, so the common fields added later do not end up in the caller's content.
    if (const auto* form = dynamic_cast<const HttpRequestContent*>(content.get())) post->Form() = *form;
    for (const auto& [name, value] : request.Headers()) post->Headers().Set(name, value);
    return Send(std::move(post), type, token);
}

// Takes ownership of the request, which keeps it alive across the wait. The web request must be
// created before it is sent.
Task<INetworkProcessor::Answer> LegacyNetworkProcessor::Send(Owned<::Http::Request> request, ResponseType type,
                                                             CancelToken token) {
    request->CreateEngineWebRequest();
    co_await request->Send(token);
    // Text is returned as the raw body, so just the transfer is checked and a server error inside
    // the body is not looked for.
    if (type == ResponseType::Text) {
        ThrowIfTransferFailed(request->Result());
        co_return std::make_shared<NetworkResponseText>(request->Result().body);
    }
    const ::Http::Response& answer = request->GetResponse();
    ThrowIfRefused(answer);
    // The success flag can be a plain true, since a refused answer has already thrown.
    co_return std::make_shared<NetworkResponse>(answer.Text(), true, answer.HttpStatusCode());
}

Task<INetworkProcessor::Answer> LegacyNetworkProcessor::Download(std::string url, CancelToken token) {
    // Taken before the address is moved into the request below.
    const std::string name = ExcerptWithoutSecrets(url);
    const HttpResponse transfer = co_await SendWebRequest(WebRequestWrapper::GetTextureRequest(std::move(url)), token);
    ThrowIfTransferFailed(transfer);
    co_return std::make_shared<NetworkResponseTexture>(ui::Image::FromBytes(name, transfer.body));
}

}  // namespace Novaru::Core::Network::ServerSystem
