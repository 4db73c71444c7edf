#pragma once
#include "game/common/exchange/MessageBrokers.h"
#include "game/features/wire/RealtimeTypes.h"
#include "game/state/config/GameData.h"
#include "game/state/network/requests/INetworkProcessor.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/state/project/ProjectData.h"
#include "support/Stage.h"

/// A game server that never answers.
class SilentServer : public engine::Service, public Novaru::Core::Network::ServerSystem::INetworkProcessor {
public:
    using Request = Novaru::Core::Network::ServerSystem::NetworkRequest;
    using Type = Novaru::Core::Network::ServerSystem::ResponseType;

    int DefaultRetryCount() const override { return 1; }
    float DefaultTimeout() const override { return 1; }
    std::shared_ptr<Novaru::Core::Network::ServerSystem::IRequestContent> CreateContentForRequest() const override {
        return nullptr;
    }

protected:
    engine::Task<Answer> Enqueue(const Request&, Type, engine::CancelToken) override { return Silence(); }

private:
    static engine::Task<Answer> Silence() { co_return co_await engine::Completion<Answer>(); }
};

/// Binds the player's profile with the little that reading one needs. It starts quicker than the whole game, so a fuzz
/// target can do it for each input.
inline void BindBareProfile(Stage& stage) {
    stage.services.Bind<Novaru::Exchange::MessageBrokerGlobal, Novaru::Exchange::IMessageBrokerGlobal>();
    stage.services.Bind<SilentServer, Novaru::Core::Network::ServerSystem::INetworkProcessor>();
    stage.services.Bind<RealtimeTypes, IRealtimeTypes>();
    stage.services.Bind<Novaru::ProjectLayer::ProjectData>();
    stage.services.Bind<ProfileInfo>();
    stage.services.BindTemplate<GameData>("Common/GameData");
}
