#pragma once
#include "engine/network/Http.h"
#include "game/state/network/requests/AbstractNetworkProcessor.h"

namespace Novaru::Core::Network::ServerSystem {

/// The usual transport: an HTTP client, which goes through the country's forward proxy while that is in use.
class HttpNetworkProcessor : public AbstractNetworkProcessor {
public:
    std::shared_ptr<IRequestContent> CreateContentForRequest() const override;

protected:
    void Initialize() override;
    void NetworkProxyHandler() override;
    engine::Task<Answer> ExecuteRequest(TaskPointer task, engine::CancelToken token) override;
    engine::Task<ui::ImagePointer> DownloadTexture(std::string url, engine::CancelToken token) override;

private:
    void CreateHttpClient();

    engine::HttpClient _httpClient;
};

}  // namespace Novaru::Core::Network::ServerSystem
