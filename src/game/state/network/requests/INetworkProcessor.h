#pragma once
#include <concepts>
#include <expected>
#include <functional>
#include <memory>

#include "engine/async/Task.h"
#include "engine/core/Event.h"
#include "game/state/network/requests/NetworkError.h"
#include "game/state/network/requests/NetworkRequest.h"
#include "game/state/network/requests/NetworkResponse.h"

namespace Novaru::Core::Network::ServerSystem {

/// The client of the game server: requests wait in one queue, and are signed, retried and checked.
///
///     auto request = NetworkProcessorEx::CreateRequestWithContent(*_processor, "/shop/buyTank");
///     request.AddField("tankId", id);
///     if (const auto answer = co_await _processor->Ask(request)) ShowNewUnit(*answer);
///     else Explain(answer.error());
class INetworkProcessor {
public:
    template <class T> using SuccessCallback = std::type_identity_t<engine::Callback<const T&>>;
    using FailureCallback = engine::Callback<const NetworkError&>;

    virtual int DefaultRetryCount() const = 0;
    virtual float DefaultTimeout() const = 0;
    virtual std::shared_ptr<IRequestContent> CreateContentForRequest() const = 0;

    /// Returns the answer, or throws the last try's failure: one of Exceptions.h or of the engine's HTTP client.
    template <std::derived_from<ResponseAbstract> T = NetworkResponse>
    engine::Task<T> EnqueueRequestBase(const NetworkRequest& request, engine::CancelToken token = {}) {
        return As<T>(Enqueue(request, T::TYPE, token));
    }

    /// Returns the answer, or the reason why there is none. Ends the caller's wait when the request was cancelled. A
    /// ban quits the game.
    template <std::derived_from<ResponseAbstract> T = NetworkResponse>
    engine::Task<std::expected<T, NetworkError>> Ask(const NetworkRequest& request, engine::CancelToken token = {}) {
        return AsExpected<T>(Judge(Enqueue(request, T::TYPE, token), request.Endpoint(), this));
    }

    /// Calls the success or the failure callback; neither if the request was cancelled. A ban quits the game.
    template <std::derived_from<ResponseAbstract> T = NetworkResponse>
    void EnqueueRequest(const NetworkRequest& request, SuccessCallback<T> onSuccess, FailureCallback onFailure,
                        engine::CancelToken token = {}) {
        CallBack<T>(Ask<T>(request, token), onSuccess, onFailure);
    }

    /// An overload for callers that only need to know whether the request succeeded.
    template <std::derived_from<ResponseAbstract> T = NetworkResponse>
    void EnqueueRequest(const NetworkRequest& request, engine::Callback<bool> onResult = {},
                        engine::CancelToken token = {}) {
        CallBack(Judge(Enqueue(request, T::TYPE, token), request.Endpoint(), this, true), onResult);
    }

protected:
    using Answer = std::shared_ptr<ResponseAbstract>;

    ~INetworkProcessor() = default;
    virtual engine::Task<Answer> Enqueue(const NetworkRequest& request, ResponseType type,
                                         engine::CancelToken token) = 0;
    virtual void OnBan(const std::string& /*endpoint*/, const std::exception& /*ban*/) {}
    virtual void OnCancelled(const std::string& /*endpoint*/, bool /*isError*/) {}

private:
    using Outcome = std::expected<Answer, NetworkError>;

    /// Turns a failure into the error that callers see.
    static engine::Task<Outcome> Judge(engine::Task<Answer> answer, std::string endpoint,
                                       engine::Ref<INetworkProcessor> self, bool isCancellationError = false);
    static engine::Flow CallBack(engine::Task<Outcome> outcome, engine::Callback<bool> onResult);
    template <class T> static engine::Flow CallBack(engine::Task<std::expected<T, NetworkError>> answer,
                                                    SuccessCallback<T> onSuccess, FailureCallback onFailure) {
        const auto result = co_await answer;
        if (result) onSuccess(*result);
        else onFailure(result.error());
    }
    template <class T> static engine::Task<std::expected<T, NetworkError>> AsExpected(engine::Task<Outcome> outcome) {
        Outcome result = co_await outcome;
        if (!result) co_return std::unexpected(result.error());
        co_return std::move(static_cast<T&>(**result));
    }
    template <class T> static engine::Task<T> As(engine::Task<Answer> answer) {
        co_return std::move(static_cast<T&>(*co_await answer));
    }
};

}  // namespace Novaru::Core::Network::ServerSystem
