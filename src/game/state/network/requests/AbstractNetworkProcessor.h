#pragma once
#include <deque>
#include <memory>
#include <string>

#include "engine/Engine.h"
#include "engine/network/HttpRequest.h"
#include "engine/network/HttpResponse.h"
#include "game/state/network/Services.h"
#include "game/state/network/requests/INetworkProcessor.h"

class GameData;
namespace Novaru::ProjectLayer {
class ProjectData;
}

namespace Novaru::Core::Network::ServerSystem {

/// Runs the requests one after another, retries each up to its limit, and checks the answers.
/// A derived class provides the transport that sends one attempt.
class AbstractNetworkProcessor : public engine::Service, public INetworkProcessor {
public:
    int DefaultRetryCount() const override;
    float DefaultTimeout() const override;

protected:
    /// The state of one request, from being queued until it completes.
    struct RequestTask {
        RequestTask(const NetworkRequest& request, ResponseType type, std::initializer_list<engine::CancelToken> ends);
        bool IsCancelled() const { return token.IsCancelled(); }
        bool IsCanRetry() const { return retryCount > 0; }
        void DecrementRetry() { --retryCount; }

        NetworkRequest request;
        std::shared_ptr<IRequestContent> content;  ///< may be none
        RequestHeaders headers;
        ResponseType type;
        std::string sessionToken;  ///< that of the last try
        int playerId = 0;          ///< the account that made the request; 0 while unknown
        int retryCount;
        engine::CancelSource cts;
        engine::CancelToken token = cts.Token();
        engine::Completion<Answer> completion;
    };
    using TaskPointer = std::shared_ptr<RequestTask>;

    void Initialize() override;
    void Dispose() override;
    void OnBan(const std::string& endpoint, const std::exception& ban) override;
    void OnCancelled(const std::string& endpoint, bool isError) override;
    engine::Task<Answer> Enqueue(const NetworkRequest& request, ResponseType type, engine::CancelToken token) override;

    /// Sends one try, and passes the answer to ProcessResponse.
    virtual engine::Task<Answer> ExecuteRequest(TaskPointer task, engine::CancelToken token) = 0;
    virtual engine::Task<ui::ImagePointer> DownloadTexture(std::string url, engine::CancelToken token) = 0;
    /// Called when the proxy is switched on or off, and when a server is chosen.
    virtual void NetworkProxyHandler() { UpdateBaseUrl(); }

    void UpdateBaseUrl();
    std::string GetUrl(const RequestTask& task) const;
    /// The task's own form, which keeps the common fields of earlier tries, or a new one; with the common fields added.
    template <class Content> std::shared_ptr<Content> FilledContent(const RequestTask& task) {
        auto content = std::dynamic_pointer_cast<Content>(task.content);
        if (!content) content = std::make_shared<Content>();
        AddCommonFields(*content);
        return content;
    }
    /// The post of the form with its signature and the task's headers.
    engine::HttpRequest SignedPost(const RequestTask& task, const engine::WebForm& form) const;
    engine::Task<Answer> ProcessResponse(TaskPointer task, std::string requestSignature, engine::HttpResponse response,
                                         engine::CancelToken token);
    static std::string SignatureOf(const engine::HttpHeaders& headers);
    void LogError(const std::string& endpoint, const std::exception& failure, std::string_view extra = {}) const;

    engine::Inject<Proxy::NetworkProxy> _networkProxy;

private:
    std::string BaseUrl() const;
    void AddCommonFields(IRequestContent& content);
    engine::Flow ExecuteNextRequests();
    engine::Task<Answer> ProcessRequest(TaskPointer task, engine::CancelToken token);
    engine::Task<Answer> ExecuteRequestForTexture(TaskPointer task, engine::CancelToken token);
    void RefuseForOtherAccount(const RequestTask& task) const;
    void EndUnlessRetried(const RequestTask& task);
    bool IsSessionLost(const RequestTask& task, Http::Error refusal) const;
    void QuitWithoutSession();
    void WarnOfFullDisk();
    void TakeIdentity(const NetworkResponse& response);
    void ThrowIfRefused(const RequestTask& task, const NetworkResponse& response) const;
    engine::Task<> ProcessProfileChanges(engine::Json changes, engine::CancelToken token);
    static engine::Task<Answer> AnswerOf(TaskPointer task, engine::CancelToken token);

    engine::Inject<AppInitial> _appInitial;
    engine::Inject<Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Inject<NetworkData> _networkData;
    engine::Inject<GameData> _gameData;
    engine::Inject<ProfileInfo> _profileInfo;
    engine::Inject<ServersList> _serversList;
    engine::Inject<ProjectLayer::ProjectData> _projectData;
    engine::Inject<NetworkOptions> _options;

    float _retryDelay = 1;
    engine::CancelSource _globalCts;
    engine::CancelToken _globalToken = _globalCts.Token();
    std::deque<TaskPointer> _requestTaskQueue;
    bool _isBusy = false, _hasWarnedOfFullDisk = false;
    std::string _baseUrl;
};

}  // namespace Novaru::Core::Network::ServerSystem
