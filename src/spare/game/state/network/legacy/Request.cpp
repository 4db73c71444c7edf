/*
 * Prepares, signs and sends one form post to the game server and reports its outcome.
 * CreateEngineWebRequest completes the form and builds the web request, Send transfers it and
 * stores the result, and GetResponse wraps that result; Call runs these steps in order and then
 * invokes a callback. The session token and request number are shared through Manager.
 */
#include "game/state/network/legacy/Request.h"

#include "engine/network/Http.h"
#include "engine/network/PercentEncoding.h"
#include "game/common/identity/IMailRuData.h"
#include "game/common/identity/SocialSettings.h"
#include "game/common/logging/Secrets.h"
#include "game/common/logging/legacy/ILogger.h"
#include "game/state/config/GameData.h"
#include "game/state/network/legacy/Manager.h"
#include "game/state/network/legacy/WebRequestWrapper.h"
#include "game/state/network/startup/NetworkData.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/state/project/ProjectData.h"

namespace Http {

using namespace engine;
using namespace Novaru::Core::Network;

HttpRequest& Request::CreateEngineWebRequest() {
    // Has to come before the hash, which covers the whole form: a field added afterwards would not
    // match the signature.
    AddCommonFields();
    const std::string& salt = _gameData->AuthenticationKey();
    if (salt.empty()) _logger->Warning("GameData.AuthenticationKey == null");
    _headers.Set(Manager::SIGNATURE_HEADER, computeRequestHash(salt, _form));
    LogForm();

    _webRequest = WebRequestWrapper::PostRequest(_url, _form);
    // Copied last, because the web request they belong to exists only from the line above.
    for (const auto& [name, value] : _headers) _webRequest->headers.Set(name, value);
    return *_webRequest;
}

void Request::AddCommonFields() {
    // Gathered in a map so that a later value replaces an earlier one of the same name: a social
    // parameter "device" would override the one above, while "platform" is set after the social
    // ones and wins.
    OrderedMap<std::string, std::string> fields;
    fields["application"] = _projectData->GetBundleId();
    fields["version"] = _projectData->GetBundleVersion();
    fields["device"] = _profileInfo->AppGuid();
    for (const auto& [name, value] : SocialSettings::GetSocialService().GetAuthParams()) fields[name] = value;
    fields["platform"] = NetworkData::Platform();
    if (_mailRuData) {
        fields["mailruGCId"] = _mailRuData->UserID();
        fields["mailruGCOTP"] = _mailRuData->Token();
        fields["currency"] = _mailRuData->Currency();
    }
    fields["market"] = NetworkData::Market();
    if (!Manager::SessionToken().empty()) fields["token"] = Manager::SessionToken();
    // Raised before it is read, so each prepared request gets a new number, even if it is never
    // sent.
    Manager::SetRequestNum(Manager::RequestNum() + 1);
    fields["requestNum"] = std::to_string(Manager::RequestNum());

    for (const auto& [name, value] : fields) _form.AddField(name, value);
}

std::string Request::computeRequestHash(const std::string& salt, const WebForm& form) {
    return Manager::computeHash(salt + form.Encoded());
}

void Request::LogForm() const {
    // Leaves early to spare the encoding work when logging is off.
    if (!_logger->IsLogEnabled()) return;
    std::vector<std::string> fields;
    // Each field is encoded before it is excerpted, so a "&" or "=" inside a value cannot be taken
    // for a separator.
    for (const auto& [name, value] : _form.Fields())
        fields.push_back(ExcerptWithoutSecrets(PercentEncode(name) + "=" + PercentEncode(value)));
    _logger->Log("Request {0}:\n{1}", _url, PercentDecode(Join(fields, "\n")));
    _logger->Verbose("Request {0}: {1}", _url, Join(fields, "&"));
}

// Needs CreateEngineWebRequest to have run, since that creates the web request sent here.
Task<> Request::Send(CancelToken token) { _result = co_await SendWebRequest(WebRequest(), token); }

Task<> Request::Call(ResponseCallback onSuccess, ResponseCallback onFailure) {
    const double startTime = Time().real;
    CreateEngineWebRequest();
    co_await Send();
    _logger->Log("Request {0} took {1:F3} s", _url, Time().real - startTime);

    const Response& response = GetResponse();
    // When the matching callback is empty, control falls through to the log lines; a failure then
    // writes both the error and the warning.
    if (const ResponseCallback& callback = response.HaveErrors() ? onFailure : onSuccess) co_return callback(response);
    if (response.HaveErrors()) _logger->Error("Request for {0} failed! Error: {1}", _url, response.Error());
    _logger->Warning("No callback called for {0}", _url);
}

const Response& Request::GetResponse() {
    // Created once and kept, so it should first be asked for after Send has stored the result.
    if (!_response) _response = _responseFactory->Create(this);
    return *_response;
}

}  // namespace Http
