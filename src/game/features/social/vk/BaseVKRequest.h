#pragma once
#include "engine/Engine.h"
#include "engine/network/HttpRequest.h"
#include "engine/network/HttpResponse.h"

namespace NV::VK {

/// One call of VK's web interface, executed once. A destroyed request ignores its answer, so a request is usually a
/// local variable of a coroutine: `co_await request.Yield(); if (request.Result) ...`.
class BaseVKRequest {
public:
    BaseVKRequest() = default;
    BaseVKRequest(const BaseVKRequest&) = delete;
    virtual ~BaseVKRequest() = default;

    virtual std::string_view Method() const = 0;
    /// Reads an answer, and raises the success or the failure event.
    virtual void ParseResponse(const std::string& answer) = 0;
    /// Sends the request. Throws without an access token.
    virtual void Execute();
    /// Executes the request. The returned wait ends when it is answered, or at once if nothing was sent.
    engine::Completion<> Yield();

    bool IsExecuting() const { return _isExecuting; }
    /// Why there is no result: the answer, or the transfer's error. It may hold a token.
    const std::string& Failure() const { return _failure; }
    static std::string GetEnumerationString(const std::vector<std::string>& items);

    /// Raised for each request that was sent. After a transfer error it is the only event.
    engine::Event<> OnComplete;

protected:
    void Send(engine::HttpRequest request);
    virtual void TakeTransfer(const engine::HttpResponse& response);

    engine::WebForm _parameters;
    std::string _failure = "The request was not sent";

private:
    static engine::Flow Transfer(std::weak_ptr<BaseVKRequest*> sender, engine::HttpRequest request);

    std::shared_ptr<BaseVKRequest*> _self = std::make_shared<BaseVKRequest*>(this);
    bool _isExecuting = false;
};

/// A request whose "response" is read as a T.
template <class T> class VKRequestOf : public BaseVKRequest {
public:
    using FailureEvent = engine::Event<const std::string&>;

    void ParseResponse(const std::string& answer) override {
        try {
            Result.emplace(Read(Unwrap(answer)));
        } catch (const engine::JsonError&) {
            _failure = answer;
            return OnFailed.Raise(answer);
        }
        OnSuccess.Raise(*Result);
    }

    std::optional<T> Result;
    engine::Event<const T&> OnSuccess;
    /// Carries the whole answer, which is an error or cannot be read.
    FailureEvent OnFailed;

protected:
    /// Both throw a JsonError if the answer is not a success.
    virtual T Read(const engine::Json& response) const = 0;
    virtual engine::Json Unwrap(const std::string& answer) const {
        const engine::Json parsed = engine::Json::Parse(answer);
        if (!parsed.Has("response")) throw engine::JsonError("the answer is a refusal");
        return parsed["response"];
    }
};

}  // namespace NV::VK
