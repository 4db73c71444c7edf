#pragma once
#include "engine/Engine.h"
#include "game/state/network/legacy/Request.h"
#include "game/state/network/requests/INetworkProcessor.h"

namespace Novaru::Core::Network::ServerSystem {

/// Sends every request at once and a single time, through the legacy request layer.
/// For a program that binds neither of the processors with a queue.
class LegacyNetworkProcessor : public engine::Service, public INetworkProcessor {
public:
    int DefaultRetryCount() const override { return 1; }
    /// 0: no time-out.
    float DefaultTimeout() const override { return 0; }
    std::shared_ptr<IRequestContent> CreateContentForRequest() const override;

protected:
    void OnBan(const std::string& endpoint, const std::exception& ban) override;
    engine::Task<Answer> Enqueue(const NetworkRequest& request, ResponseType type, engine::CancelToken token) override;

private:
    static engine::Task<Answer> Send(engine::Owned<::Http::Request> request, ResponseType type,
                                     engine::CancelToken token);
    static engine::Task<Answer> Download(std::string url, engine::CancelToken token);

    engine::Inject<::Http::Request::Factory> _requestFactory;
    engine::Inject<ProjectLayer::ProjectData> _projectData;
};

}  // namespace Novaru::Core::Network::ServerSystem
