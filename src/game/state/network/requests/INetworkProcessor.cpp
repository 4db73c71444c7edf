#include "game/state/network/requests/INetworkProcessor.h"

#include "game/state/network/requests/Exceptions.h"

namespace Novaru::Core::Network::ServerSystem {

engine::Task<INetworkProcessor::Outcome> INetworkProcessor::Judge(engine::Task<Answer> answer,
                                                                  engine::Ref<INetworkProcessor> self) {
    try {
        co_return co_await answer;
    } catch (const Exceptions::PlayerBannedException&) {
        if (self) self->OnBan();
        throw engine::Cancelled{};
    } catch (const Exceptions::ServerException& failure) {
        co_return std::unexpected(NetworkError(failure.ServerError()));
    } catch (const Exceptions::HttpException& failure) {
        co_return std::unexpected(NetworkError(failure.HttpCode()));
    } catch (const std::exception&) {
        co_return std::unexpected(NetworkError(NetworkError::NO_HTTP_CODE));
    }
}

}  // namespace Novaru::Core::Network::ServerSystem
