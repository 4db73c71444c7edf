#pragma once
#include <optional>
#include <string>

#include "engine/Engine.h"
#include "engine/network/HttpRequest.h"
#include "game/state/network/legacy/Response.h"

class GameData;
class ProfileInfo;
namespace NV {
class ILogger;
class IMailRuData;
}  // namespace NV
namespace Novaru::ProjectLayer {
class ProjectData;
}

namespace Http {

using ResponseCallback = engine::Callback<const Response&>;

/// One signed form post of the older request layer: sent once, with no queue and no further try.
class Request : public engine::Service {
public:
    using Factory = engine::Factory<Request, std::string>;

    explicit Request(std::string url) : _url(std::move(url)) {}

    const std::string& Url() const { return _url; }
    engine::WebForm& Form() { return _form; }
    engine::HttpHeaders& Headers() { return _headers; }

    /// Adds the common fields and signs. The caller may still set a time-out or headers on what it gets.
    engine::HttpRequest& CreateEngineWebRequest();
    /// Sends what CreateEngineWebRequest has built; Result tells how it went.
    engine::Task<> Send(engine::CancelToken token = {});
    /// Builds and sends the request, checks the answer, and calls the success or the failure callback.
    engine::Task<> Call(ResponseCallback onSuccess, ResponseCallback onFailure);

    /// These throw before the request is built, and before its transfer has ended.
    const engine::HttpRequest& WebRequest() const { return _webRequest.value(); }
    const engine::HttpResponse& Result() const { return _result.value(); }
    /// The answer, which is checked when it is first asked for.
    const Response& GetResponse();

    static std::string computeRequestHash(const std::string& salt, const engine::WebForm& form);

private:
    void AddCommonFields();
    void LogForm() const;

    engine::Inject<NV::ILogger, "http"> _logger;
    engine::InjectIfBound<NV::IMailRuData> _mailRuData;
    engine::Inject<GameData> _gameData;
    engine::Inject<Novaru::ProjectLayer::ProjectData> _projectData;
    engine::Inject<ProfileInfo> _profileInfo;
    engine::Inject<Response::Factory> _responseFactory;

    std::string _url;
    engine::WebForm _form;
    engine::HttpHeaders _headers;
    std::optional<engine::HttpRequest> _webRequest;
    std::optional<engine::HttpResponse> _result;
    engine::Owned<Response> _response;
};

}  // namespace Http
