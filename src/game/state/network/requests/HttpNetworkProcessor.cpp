#include "game/state/network/requests/HttpNetworkProcessor.h"

#include "engine/async/Worker.h"
#include "engine/network/Uri.h"
#include "game/common/logging/Secrets.h"
#include "game/state/network/NetworkLog.h"
#include "game/state/network/proxies/NetworkProxy.h"
#include "game/state/network/requests/Exceptions.h"
#include "game/state/network/startup/NetworkEx.h"

namespace Novaru::Core::Network::ServerSystem {

using namespace engine;
using Analysis::Log;

namespace {

ui::ImagePointer BlankTexture(std::string name) {
    return ui::Image::FromPixels(std::move(name), 2, std::vector<std::uint32_t>(4, 0xFFFFFFFF));
}

}  // namespace

std::shared_ptr<IRequestContent> HttpNetworkProcessor::CreateContentForRequest() const {
    return std::make_shared<HttpRequestContent>();
}

void HttpNetworkProcessor::Initialize() {
    AbstractNetworkProcessor::Initialize();
    CreateHttpClient();
}

/// Renews the address and the client: if the kind of proxy has changed, the previous one must no longer be used.
void HttpNetworkProcessor::NetworkProxyHandler() {
    UpdateBaseUrl();
    CreateHttpClient();
}

void HttpNetworkProcessor::CreateHttpClient() {
    _httpClient = {.proxy = {}, .timeout = DefaultTimeout()};
    if (!_networkProxy->IsUseReverseProxies()) NetworkEx::ExTryApplyProxy(*_networkProxy, _httpClient.proxy);
    const auto proxy = Uri::Parse(_httpClient.proxy.address);
    Log::Debug(this, proxy ? "Proxy: " + proxy->Authority() : "No proxy", NETWORK);
}

Task<INetworkProcessor::Answer> HttpNetworkProcessor::ExecuteRequest(TaskPointer task, CancelToken token) {
    HttpRequest post = SignedPost(*task, *FilledContent<HttpRequestContent>(*task));
    if (Log::IsDebugEnabled()) Log::Debug(this, "url: " + ExcerptWithoutSecrets(post.url), NETWORK);
    std::string signature = SignatureOf(post.headers);

    HttpResponse response = co_await _httpClient.Send(std::move(post), token);
    if (!response.HasSuccessStatus())
        throw Exceptions::HttpException(response.status, response.reason,
                                        response.status == HttpStatus::BAD_REQUEST ? response.body : "");
    co_return co_await ProcessResponse(task, std::move(signature), std::move(response), token);
}

Task<ui::ImagePointer> HttpNetworkProcessor::DownloadTexture(std::string url, CancelToken token) {
    const std::string name = ExcerptWithoutSecrets(url);
    try {
        const std::string bytes = co_await _httpClient.GetBytes(url, token);
        auto texture = co_await OnWorker([name, bytes] { return ui::Image::FromBytes(name, bytes); });
        if (texture) co_return texture;
        Log::Warning(this, fmt::format("{}: {} bytes are no image", name, bytes.size()), NETWORK);
        co_return BlankTexture(name);
    } catch (const HttpRequestError& failure) {
        Log::Error(this, fmt::format("{}: Finish with result ({}): '{}'", name, failure.Code(), failure.what()),
                   NetworkLog::ALARM);
        throw;
    }
}

}  // namespace Novaru::Core::Network::ServerSystem
