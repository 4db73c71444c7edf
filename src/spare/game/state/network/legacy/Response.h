#pragma once
#include <cstdint>
#include <string>

#include "engine/Engine.h"
#include "engine/network/HttpResponse.h"
#include "game/common/data/JsonPrefs.h"
#include "game/common/exchange/messages/ServerMessages.h"
#include "game/state/network/requests/Error.h"

class GameData;
namespace NV {
class ILogger;
}
namespace Novaru::Exchange {
class IMessageBrokerGlobal;
}

namespace Http {

class Request;

/// The answer to a request of the older layer. It is checked as it is made: first the signature, then the JSON.
class Response : public engine::Service {
public:
    using Factory = engine::Factory<Response, engine::Ref<Request>>;

    explicit Response(engine::Ref<Request> request) : _request(request) {}

    /// False only for a verified answer whose "status" is not 0.
    bool HaveErrors() const { return _haveErrors; }
    /// Whether the failure lies with the network, not with the server.
    bool IsNetworkError() const;
    /// What went wrong, in words.
    const std::string& Error() const { return _error; }
    /// The server's own code; INTERNAL_SERVER_ERROR for what went wrong on the way.
    Novaru::Http::Error ServerError() const { return _serverError; }
    std::int64_t Status() const { return _status; }
    int HttpStatusCode() const { return _httpStatusCode; }
    const std::string& HttpStatusMessage() const { return _httpStatusMessage; }

    const std::string& Text() const { return Transfer().body; }
    const engine::HttpHeaders& Headers() const { return Transfer().headers; }
    /// Null unless the answer is a verified JSON object.
    const engine::Json& Data() const { return _data; }
    JsonPrefs& Prefs() const { return _prefs; }

protected:
    void OnInjected() override;

private:
    const engine::HttpResponse& Transfer() const;
    void LogBody() const;
    void ReadHttpStatus();
    void TakeTransportFailure();
    void ReadMaintenanceNotice();
    bool CheckSignature();
    bool ParseBody();
    void ExamineData();
    void TakeSuccess();
    void TakeRefusal();
    void Fail(std::string error);
    void Publish(Novaru::Global::Messages::IFromResponseMessageData data) const;

    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Inject<GameData> _gameData;
    engine::Inject<NV::ILogger, "http"> _logger;

    engine::Ref<Request> _request;
    engine::Json _data;
    mutable JsonPrefs _prefs;
    bool _haveErrors = true;
    std::string _error;
    std::int64_t _status = -1;
    int _httpStatusCode = 0;
    std::string _httpStatusMessage;
    Novaru::Http::Error _serverError = Novaru::Http::Error::NO_ERROR;
};

}  // namespace Http
