#pragma once
#include "game/state/network/requests/AbstractNetworkProcessor.h"

namespace Novaru::Core::Network::ServerSystem {

/// The transport over the engine's plain web requests, as a browser needs it. It does not support a forward proxy.
class EngineWebNetworkProcessor : public AbstractNetworkProcessor {
public:
    std::shared_ptr<IRequestContent> CreateContentForRequest() const override;

protected:
    engine::Task<Answer> ExecuteRequest(TaskPointer task, engine::CancelToken token) override;
    engine::Task<ui::ImagePointer> DownloadTexture(std::string url, engine::CancelToken token) override;
};

}  // namespace Novaru::Core::Network::ServerSystem
