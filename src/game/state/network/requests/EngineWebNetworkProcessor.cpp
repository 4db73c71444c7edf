#include "game/state/network/requests/EngineWebNetworkProcessor.h"

#include "engine/async/Worker.h"
#include "engine/network/Http.h"
#include "game/common/logging/Secrets.h"
#include "game/state/network/NetworkLog.h"
#include "game/state/network/requests/Exceptions.h"

namespace Novaru::Core::Network::ServerSystem {

using namespace engine;
using Analysis::Log;

namespace {

void ThrowIfFailed(const HttpResponse& response, std::string_view target, const Analysis::LogStyle& style) {
    if (response.IsSuccess()) return;
    Log::Error(typeid(EngineWebNetworkProcessor),
               fmt::format("{}: Finish with result {} / {}", target, response.status, NameOf(response.result)), style);
    const auto cause = std::make_exception_ptr(HttpRequestError(response.error, response.errorCode));
    if (response.IsConnectionFailure()) throw Exceptions::NetworkException(response.error, cause);
    throw Exceptions::HttpException(response.status, response.error, "", cause);
}

}  // namespace

std::shared_ptr<IRequestContent> EngineWebNetworkProcessor::CreateContentForRequest() const {
    return std::make_shared<EngineWebRequestContent>();
}

Task<INetworkProcessor::Answer> EngineWebNetworkProcessor::ExecuteRequest(TaskPointer task, CancelToken token) {
    HttpRequest post = SignedPost(*task, FilledContent<EngineWebRequestContent>(*task)->Data());
    post.timeout = std::trunc(DefaultTimeout());
    std::string signature = SignatureOf(post.headers);

    HttpResponse response = co_await SendWebRequest(std::move(post), token);
    ThrowIfFailed(response, task->request.Endpoint(), NetworkLog::WEB_RESULT);
    co_return co_await ProcessResponse(task, std::move(signature), std::move(response), token);
}

Task<ui::ImagePointer> EngineWebNetworkProcessor::DownloadTexture(std::string url, CancelToken token) {
    const std::string name = ExcerptWithoutSecrets(url);
    HttpRequest get = HttpRequest::Get(url);
    get.timeout = DefaultTimeout();
    const HttpResponse response = co_await SendWebRequest(std::move(get), token);
    ThrowIfFailed(response, name, NetworkLog::ALARM);

    auto texture = co_await OnWorker([name, bytes = response.body] { return ui::Image::FromBytes(name, bytes); });
    if (!texture) Log::Error(this, fmt::format("Ошибка загрузки: {} is no image", name), NetworkLog::ALARM);
    co_return texture;
}

}  // namespace Novaru::Core::Network::ServerSystem
