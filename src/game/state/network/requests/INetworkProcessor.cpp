#include "game/state/network/requests/INetworkProcessor.h"

#include "game/state/network/requests/Exceptions.h"

namespace Novaru::Core::Network::ServerSystem {

engine::Task<INetworkProcessor::Outcome> INetworkProcessor::Judge(engine::Task<Answer> answer, std::string endpoint,
                                                                  engine::Ref<INetworkProcessor> self,
                                                                  bool isCancellationError) {
    try {
        co_return co_await answer;
    } catch (const engine::Cancelled&) {
        if (self) self->OnCancelled(endpoint, isCancellationError);
        throw;
    } catch (const Exceptions::PlayerBannedException& ban) {
        if (self) self->OnBan(endpoint, ban);
        throw engine::Cancelled{};
    } catch (const Exceptions::ServerException& failure) {
        co_return std::unexpected(NetworkError(failure.ServerError()));
    } catch (const Exceptions::HttpException& failure) {
        co_return std::unexpected(NetworkError(failure.HttpCode()));
    } catch (const std::exception&) {
        co_return std::unexpected(NetworkError(NetworkError::NO_HTTP_CODE));
    }
}

engine::Flow INetworkProcessor::CallBack(engine::Task<Outcome> outcome, engine::Callback<bool> onResult) {
    onResult((co_await outcome).has_value());
}

}  // namespace Novaru::Core::Network::ServerSystem
