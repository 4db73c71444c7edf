/*
 * Judges an answer as soon as it is made and keeps the verdict in fields for the caller. A
 * transport error ends the checks; otherwise the signature must match before the body is parsed,
 * and the parsed "status" then decides between success and refusal. _haveErrors starts as true and
 * is cleared in one place, so an early exit leaves a failure behind. Body and headers stay in the
 * request's result, and news for the rest of the game goes out through the global broker.
 */
#include "game/state/network/legacy/Response.h"

#include "engine/text/Strings.h"
#include "game/common/exchange/MessageBrokers.h"
#include "game/common/logging/Log.h"
#include "game/common/logging/Secrets.h"
#include "game/common/logging/legacy/ILogger.h"
#include "game/state/config/GameData.h"
#include "game/state/network/legacy/Manager.h"

namespace Http {

using namespace engine;
using namespace Novaru::Global::Messages;
using Novaru::Core::Analysis::Log;
using Code = Novaru::Http::Error;

namespace {

// The words must be given in lower case, as only the text is lowered.
bool Mentions(std::string_view text, std::initializer_list<std::string_view> words) {
    const std::string lowerText = ToLowerAscii(text);
    return std::ranges::any_of(words, [&](std::string_view word) { return lowerText.contains(word); });
}

std::string_view KindOfFailure(const HttpResponse& transfer) {
    if (transfer.IsConnectionFailure()) return "Network";
    return transfer.result == HttpResult::ProtocolError ? "HTTP" : "Unknown";
}

}  // namespace

// Works only once the transfer has ended, since Result throws before that; Text and Headers rest
// on it too.
const HttpResponse& Response::Transfer() const { return _request->Result(); }

// The checks need the injected logger, broker and game data, so they run here and not in the
// constructor. The HTTP status is read first because the transport branch tests it.
// ServerResponseMessage goes out before the verdict, so its receivers hear of failed answers as
// well.
void Response::OnInjected() {
    LogBody();
    ReadHttpStatus();
    _messageBrokerGlobal->Publish(ServerResponseMessage{});
    if (!Transfer().error.empty()) TakeTransportFailure();
    else if (CheckSignature() && ParseBody()) ExamineData();
}

bool Response::IsNetworkError() const {
    // The error text is searched too, so a time-out or certificate problem counts even if the
    // transfer is not marked as a connection failure.
    return _haveErrors && (Transfer().IsConnectionFailure() ||
                           Mentions(Transfer().error,
                                    {"timeout", "connection", "network", "unable to resolve", "ssl", "certificate"}));
}

void Response::LogBody() const {
    if (_logger->IsLogEnabled()) _logger->Log("Response body: {0}", ExcerptWithoutSecrets(Text()));
}

/// Some transports hand the status line over as a header: "HTTP/1.1 404 Not Found".
void Response::ReadHttpStatus() {
    // The transfer's own status stands unless the header line has three parts and a readable
    // number.
    _httpStatusCode = Transfer().status;
    const std::string line = Headers().Find("STATUS").value_or(Headers().Find("NULL").value_or(""));
    const auto parts = Split(line, ' ');
    if (parts.size() < 3) return;

    const auto code = ParseInteger(parts[1]);
    if (!code) return _logger->Warning("Can't parse HTTP status code: {0}", parts[1]);
    _httpStatusCode = *code;
    // Skips the first two parts and their two spaces: for "HTTP/1.1 404 Not Found" that is 8 + 3 +
    // 2 = 13, which leaves "Not Found" whole.
    _httpStatusMessage = line.substr(parts[0].size() + parts[1].size() + 2);
}

void Response::TakeTransportFailure() {
    const std::string& url = _request->Url();
    _error = Transfer().error;
    _serverError = Code::INTERNAL_SERVER_ERROR;
    _logger->Warning("Request '{0}' error: {1}", url, _error);
    Log::Error(fmt::format("Request '{}' {} error: {}", url, KindOfFailure(Transfer()), _error));
    if (Mentions(_error, {"timeout"}))
        Log::Error(fmt::format("Request timeout detected for {}. Timeout: {}s", url, _request->WebRequest().timeout));
    if (Mentions(_error, {"ssl", "certificate"}))
        Log::Error("SSL/Certificate error detected for " + url + ". This might be related to Android API level.");
    // Comes last, so that a code from the notice replaces INTERNAL_SERVER_ERROR; _error keeps the
    // transport's text.
    if (_httpStatusCode == HttpStatus::SERVICE_UNAVAILABLE) ReadMaintenanceNotice();
}

// No signature is checked on this path, so the size is limited and the notice sets nothing but the
// error code. A body with "status" 0, "error" 7 and some "message" gives Code(7); one that is not
// JSON, or lacks any of the three, falls back to defaults that end the method.
void Response::ReadMaintenanceNotice() {
    if (Text().size() > MAX_UNSIGNED_ANSWER_SIZE) return;
    const JsonPrefs notice(Json::TryParse(Text()).value_or(Json()));
    const int code = notice.ValueInt("error", -1);
    const std::string message = notice.ValueString("message");
    if (notice.ValueInt("status", -1) != 0 || code < 1 || message.empty()) return;
    _serverError = Code(code);
    _logger->Error("{0}", message);
}

bool Response::CheckSignature() {
    const auto received = Headers().Find(Manager::SIGNATURE_HEADER);
    if (!received) {
        Fail("Request doesn't contain header 'X-SIGNATURE'");
        return false;
    }
    const std::string sent = _request->Headers().Find(Manager::SIGNATURE_HEADER).value_or("");
    // The hash covers the signature that the request sent as well as the body, which ties the
    // answer to that request.
    const std::string computed = Manager::computeHash(_gameData->AuthenticationKey() + sent + Text());
    if (*received == computed) return true;

    Fail("Wrong check answer signature. May be HACK!");
    _logger->Log("Signatures: in='{0}', computed='{1}'", *received, computed);
    LogBody();
    return false;
}

bool Response::ParseBody() {
    try {
        // A root that is no object, such as [1, 2], leaves _data null yet returns true;
        // ExamineData then reports it.
        if (const Json root = Json::Parse(Text()); root.IsObject()) _data = root;
        _prefs = JsonPrefs(_data);
        return true;
    } catch (const JsonError& failure) {
        Fail(fmt::format("JSON parse error: {}, text: ({} bytes)", failure.what(), Text().size()));
        return false;
    }
}

void Response::ExamineData() {
    if (_data.IsNull()) return Fail("JSON parse result is NULL, text: " + ExcerptWithoutSecrets(Text()));
    if (!_data.Has("status")) return Fail("JSON result doesn't contain key 'status'");

    // The smallest int64 marks a status that could not be read; _status keeps its -1 in that case.
    constexpr auto UNREADABLE = std::numeric_limits<std::int64_t>::min();
    const std::int64_t status = _prefs.ValueLong("status", UNREADABLE);
    if (status == UNREADABLE) {
        _error = "Can't convert 'status' value to int64 value, error: it is no number";
        _serverError = Code::INTERNAL_SERVER_ERROR;
        return _logger->Error("{0}", _error);
    }
    _status = status;
    if (_status != 0) TakeSuccess();
    else TakeRefusal();
}

void Response::TakeSuccess() {
    LogBody();
    _haveErrors = false;
    if (const std::string device = _data["device"].StringOr(""); !device.empty()) Publish(FromRM_SetDeviceId{device});
    // Unreadable changes cost a warning only, and the answer still counts as a success.
    if (_data["profileChanges"].IsObject()) Publish(FromRM_ApplyProfileChanges{_data["profileChanges"]});
    else if (_data.Has("profileChanges")) _logger->Warning("Can't read profile changes from server answer");
}

// _haveErrors is still true here. Without an "error" key _serverError stays NO_ERROR. The two
// codes with messages of their own return early, so "banned" is not looked at for them.
void Response::TakeRefusal() {
    _error = "JSON result 'status' equals to 0";
    if (_data.Has("error")) {
        _serverError = Code(_prefs.ValueInt("error", int(Code::UNKNOWN_ERROR)));
        _error += Format(", error: {0} ({1})", int(_serverError), _serverError);
    }
    if (_serverError == Code::PLAYER_EULA_NOT_ACCEPTED) return Publish(FromRM_PlayerEulaNotAccepted{});
    if (_serverError == Code::PLAYER_UNKNOWN_TOKEN) {
        _logger->Error("Error! PlayerUnknownToken : {0}", _error);
        return Publish(FromRM_PlayerUnknownToken{});
    }
    _logger->Warning("{0}", _error);
    if (_data.Has("banned")) Publish(FromRM_DataContainsKeyBanned{});
}

void Response::Fail(std::string error) {
    _error = std::move(error);
    _serverError = Code::INTERNAL_SERVER_ERROR;
    _logger->Warning("{0}", _error);
}

void Response::Publish(IFromResponseMessageData data) const {
    _messageBrokerGlobal->Publish(FromResponseMessage{std::move(data)});
}

}  // namespace Http
