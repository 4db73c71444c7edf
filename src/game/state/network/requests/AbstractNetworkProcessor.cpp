#include "game/state/network/requests/AbstractNetworkProcessor.h"

#include "engine/network/Http.h"
#include "engine/text/Strings.h"
#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/ServerMessages.h"
#include "game/common/localization/Localizer.h"
#include "game/common/logging/Secrets.h"
#include "game/state/config/GameData.h"
#include "game/state/network/NetworkLog.h"
#include "game/state/network/proxies/NetworkProxy.h"
#include "game/state/network/requests/Exceptions.h"
#include "game/state/network/requests/NetworkTools.h"
#include "game/state/network/servers/ServersList.h"
#include "game/state/network/startup/AppInitial.h"
#include "game/state/network/startup/NetworkData.h"
#include "game/state/network/startup/NetworkEx.h"
#include "game/state/network/startup/NetworkOptions.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/state/project/IAlerts.h"
#include "game/state/project/ProjectData.h"
#include "platform/Build.h"

namespace Novaru::Core::Network::ServerSystem {

using namespace engine;
using namespace Exceptions;
using namespace Global::Messages;
using Analysis::Log;
using Novaru::Http::Error;

namespace {

constexpr const char* WRONG_SIGNATURE = "Wrong check answer signature. May be HACK!";

std::string Highlighted(const std::string& endpoint) { return "<color=#FFB6C1>" + endpoint + "</color>"; }

std::string KindOfInnerFailure(const std::exception& failure) {
    const auto* outer = dynamic_cast<const Exception*>(&failure);
    if (!outer || !outer->Inner()) return "";
    try {
        std::rethrow_exception(outer->Inner());
    } catch (const std::exception& inner) {
        return engine::NameOf(typeid(inner));
    }
}

[[noreturn]] void ThrowServerError(const NetworkResponse& response) {
    switch (const Error code = response.ServerError()) {
        case Error::INTERNAL_SERVER_DEPLOYING: throw ServerDeploying(response.Message());
        case Error::PLAYER_BANNED:
            throw PlayerBannedException(response.Message(), response.PlayerId(), response.Token());
        case Error::PLAYER_EULA_NOT_ACCEPTED: throw EulaNotAccepted(response.Message());
        case Error::BATTLE_NOT_FOUND:
        case Error::BATTLE_CLOSED:
        case Error::BATTLE_ROOM_NOT_FOUND: throw BattleException(response.Message(), code);
        default: throw ServerException(response.Message(), code);
    }
}

}  // namespace

AbstractNetworkProcessor::RequestTask::RequestTask(const NetworkRequest& request, ResponseType type,
                                                   std::initializer_list<CancelToken> ends)
    : request(request),
      content(request.Content()),
      headers(request.Headers()),
      type(type),
      retryCount(request.RetryCount()),
      cts(ends) {}

int AbstractNetworkProcessor::DefaultRetryCount() const { return _options->RequestRetryCount; }

float AbstractNetworkProcessor::DefaultTimeout() const { return _options->RequestTimeout; }

void AbstractNetworkProcessor::Initialize() {
    _networkProxy->IsEnabledRX().Subscribe(On<&AbstractNetworkProcessor::NetworkProxyHandler>(this));
    // The servers list may have changed the proxy's address or kind since the proxy came on.
    _appInitial->ChangeFlagsRX(AppInitialFlags::ServerSelectionSuccess)
        .Subscribe(On<&AbstractNetworkProcessor::NetworkProxyHandler>(this));
}

void AbstractNetworkProcessor::Dispose() { _globalCts.Cancel(); }

void AbstractNetworkProcessor::OnBan(const std::string& endpoint, const std::exception& ban) {
    LogError(endpoint, ban);
    _projectData->QuitGame();
}

void AbstractNetworkProcessor::OnCancelled(const std::string& endpoint, bool isError) {
    const char* cause = _globalToken.IsCancelled() ? "globalToken cancel" : "token cancel";
    if (isError) Log::Error(this, fmt::format("{} {}", Highlighted(endpoint), cause), NETWORK);
    else Log::Debug(this, fmt::format("'{}' {}", endpoint, cause), NETWORK);
}

// ---- where a request goes

void AbstractNetworkProcessor::UpdateBaseUrl() {
    const auto& server = _serversList->Current();
    _baseUrl = server ? server->EndPoint() : "";
    if (server && (_networkProxy->IsUseReverseProxies() || platform::Build().target == platform::Target::Web))
        _baseUrl = NetworkEx::ExTryGetReverseProxyUrl(*_networkProxy, server->Short()).value_or(_baseUrl);
}

std::string AbstractNetworkProcessor::BaseUrl() const {
    const auto& server = _serversList->Current();
    return _baseUrl.empty() && server ? server->EndPoint() : _baseUrl;
}

std::string AbstractNetworkProcessor::GetUrl(const RequestTask& task) const {
    return task.request.Url().empty() ? BaseUrl() + task.request.Endpoint() : task.request.Url();
}

// ---- the queue

Task<INetworkProcessor::Answer> AbstractNetworkProcessor::Enqueue(const NetworkRequest& request, ResponseType type,
                                                                  CancelToken token) {
    const auto task = std::make_shared<RequestTask>(request, type, std::initializer_list{_globalToken, token});
    task->playerId = _profileInfo->profileId;
    _requestTaskQueue.push_back(task);
    if (!_isBusy) ExecuteNextRequests();
    return AnswerOf(task, task->token);
}

/// The token ends the wait at once, even while the request is still queued or on the wire.
Task<INetworkProcessor::Answer> AbstractNetworkProcessor::AnswerOf(TaskPointer task, CancelToken) {
    co_return co_await task->completion;
}

Flow AbstractNetworkProcessor::ExecuteNextRequests() {
    _isBusy = true;
    while (!_requestTaskQueue.empty()) {
        const TaskPointer task = std::move(_requestTaskQueue.front());
        _requestTaskQueue.pop_front();
        if (task->IsCancelled()) continue;
        try {
            RefuseForOtherAccount(*task);
            task->completion.Set(co_await ProcessRequest(task, task->token));
        } catch (const std::exception&) {
            task->completion.Fail(std::current_exception());
        } catch (const Cancelled&) {
            if (!task->IsCancelled()) throw;
        }
        co_await NextFrame();  // the caller handles the answer first, which may change the account
    }
    _isBusy = false;
}

/// Rejects a request, such as a purchase, that was queued before the player changed to another account.
void AbstractNetworkProcessor::RefuseForOtherAccount(const RequestTask& task) const {
    if (task.playerId != 0 && task.playerId != _profileInfo->profileId)
        throw Exception("The account has changed before the request to " + task.request.Endpoint());
}

// ---- the tries

Task<INetworkProcessor::Answer> AbstractNetworkProcessor::ProcessRequest(TaskPointer task, CancelToken token) {
    if (Log::IsDebugEnabled())
        Log::Debug(this,
                   fmt::format("'{}' / '{}'", task->request.Endpoint(), ExcerptWithoutSecrets(task->request.Url())),
                   NETWORK);
    while (true) {
        task->DecrementRetry();
        task->sessionToken = _networkData->SessionToken();
        try {
            if (task->type == ResponseType::Texture) co_return co_await ExecuteRequestForTexture(task, token);
            co_return co_await ExecuteRequest(task, token);
        } catch (const std::exception&) {
            EndUnlessRetried(*task);
        }
        co_await Seconds(_retryDelay);
    }
}

/// Called in the catch block of a failed try. Logs the failure, and rethrows it unless another try follows.
void AbstractNetworkProcessor::EndUnlessRetried(const RequestTask& task) {
    const std::string& endpoint = task.request.Endpoint();
    try {
        throw;
    } catch (const HttpTransferAborted& failure) {
        LogError(endpoint, failure, failure.IsTimeout() ? "" : "(56)");
        if (task.IsCanRetry()) return;
        if (failure.IsTimeout()) throw;
        throw Exception("Соединение было сброшено при запросе к " + endpoint, std::current_exception());
    } catch (const PlayerBannedException&) {
        throw;
    } catch (const BattleException& failure) {
        LogError(endpoint, failure);
        throw;
    } catch (const EulaNotAccepted&) {
        _messageBrokerGlobal->Publish(FromResponseMessage{FromRM_PlayerEulaNotAccepted{}});
        throw;
    } catch (const ServerException& failure) {
        LogError(endpoint, failure);
        const bool isSessionLost = IsSessionLost(task, failure.ServerError());
        if (isSessionLost) QuitWithoutSession();
        if (isSessionLost || !task.IsCanRetry()) throw;
    } catch (const MissingObject& failure) {
        LogError(endpoint, failure);
        throw;
    } catch (const HttpException& failure) {
        const std::string details = ExcerptWithoutSecrets(failure.ErrorDetails());
        LogError(endpoint, failure, fmt::format("; HttpCode: {}; ErrorDetails: {}; ", failure.HttpCode(), details));
        if (failure.HttpCode() == HttpStatus::INSUFFICIENT_STORAGE) WarnOfFullDisk();
        throw;
    } catch (const std::exception& failure) {
        LogError(endpoint, failure);
        if (!task.IsCanRetry()) throw;
    }
}

/// Whether the server has rejected the current session, not one that was replaced since the request was sent.
bool AbstractNetworkProcessor::IsSessionLost(const RequestTask& task, Error refusal) const {
    return refusal == Error::PLAYER_UNKNOWN_TOKEN && !task.sessionToken.empty() &&
           task.sessionToken == _networkData->SessionToken();
}

/// Ends the game after a message, since without a session the server stores no further progress.
void AbstractNetworkProcessor::QuitWithoutSession() {
    const auto quit = [this, lostToken = _networkData->SessionToken()] {
        if (_networkData->SessionToken() == lostToken)
            _messageBrokerGlobal->Publish(FromResponseMessage{FromRM_PlayerUnknownToken{}});
    };
    IAlerts::Current().ShowMessage(MessageBox::MessageBoxType::Info, Localizer::Instance->GetText("lblSessionLost"),
                                   On(this, quit));
}

/// Once in a run, and never in the middle of a battle: the requests after it fail, too.
void AbstractNetworkProcessor::WarnOfFullDisk() {
    if (_gameData->InBattle() || std::exchange(_hasWarnedOfFullDisk, true)) return;
    IAlerts::Current().ShowMessage(MessageBox::MessageBoxType::Info, Localizer::Instance->GetText("lblAccountNotKept"));
}

void AbstractNetworkProcessor::LogError(const std::string& endpoint, const std::exception& failure,
                                        std::string_view extra) const {
    Log::Error(this,
               fmt::format("Request to {} failed ({} / {}): {} {}", Highlighted(endpoint),
                           engine::NameOf(typeid(failure)), KindOfInnerFailure(failure), failure.what(), extra),
               NetworkLog::FAILED_TRY);
}

Task<INetworkProcessor::Answer> AbstractNetworkProcessor::ExecuteRequestForTexture(TaskPointer task,
                                                                                   CancelToken token) {
    co_return std::make_shared<NetworkResponseTexture>(co_await DownloadTexture(GetUrl(*task), token));
}

// ---- the envelope

void AbstractNetworkProcessor::AddCommonFields(IRequestContent& content) { _networkData->FillRequestContent(content); }

HttpRequest AbstractNetworkProcessor::SignedPost(const RequestTask& task, const WebForm& form) const {
    constexpr std::size_t LONGEST_ANSWER = 4 << 20;  // in memory, JSON takes up to forty times as much
    HttpRequest post = HttpRequest::Post(GetUrl(task), form);
    post.maxAnswerSize = LONGEST_ANSWER;
    post.headers.Set(std::string(NetworkData::SIGNATURE_HEADER),
                     NetworkTools::ComputeHash(_gameData->AuthenticationKey() + post.body));
    for (const auto& [name, value] : task.headers) post.headers.Add(name, value);
    return post;
}

std::string AbstractNetworkProcessor::SignatureOf(const HttpHeaders& headers) {
    return headers.Find(NetworkData::SIGNATURE_HEADER).value_or("");
}

// ---- the answer

Task<INetworkProcessor::Answer> AbstractNetworkProcessor::ProcessResponse(TaskPointer task,
                                                                          std::string requestSignature,
                                                                          HttpResponse response, CancelToken token) {
    co_await NextFrame();
    if (task->type == ResponseType::Text) co_return std::make_shared<NetworkResponseText>(std::move(response.body));

    const std::string signature = SignatureOf(response.headers);
    const auto [answer, expectedSignature] = co_await OnWorker(
        [signedStart = _gameData->AuthenticationKey() + requestSignature, signature, response = std::move(response)] {
            const std::string expected = NetworkTools::ComputeHash(signedStart + response.body);
            // An unsigned answer is parsed only if it is short enough to be a refusal.
            const bool isParsed = signature == expected || response.body.size() <= MAX_UNSIGNED_ANSWER_SIZE;
            return std::pair(
                isParsed ? std::make_shared<NetworkResponse>(response.body, true, response.status) : nullptr, expected);
        });

    // An unsigned refusal is accepted, but the session token and device id are taken only from a signed answer.
    if (signature == expectedSignature) TakeIdentity(*answer);
    if (answer) ThrowIfRefused(*task, *answer);
    if (signature != expectedSignature) {
        Log::Error(this, WRONG_SIGNATURE, NetworkLog::ALARM);
        Log::Error(
            this,
            fmt::format("Signatures: responseSignature='{}', computedSignature='{}'", signature, expectedSignature),
            NetworkLog::ALARM);
        throw Exception(WRONG_SIGNATURE);
    }
    co_await ProcessProfileChanges(answer->ProfileChanges(), token);
    co_return answer;
}

void AbstractNetworkProcessor::TakeIdentity(const NetworkResponse& response) {
    if (const std::string token = response.Token(); !Trim(token).empty()) _networkData->SetSessionToken(token);
    if (const std::string device = response.Device(); !Trim(device).empty())
        _messageBrokerGlobal->Publish(FromResponseMessage{FromRM_SetDeviceId{device}});
}

void AbstractNetworkProcessor::ThrowIfRefused(const RequestTask& task, const NetworkResponse& response) const {
    if (response.Data().Has("banned")) throw PlayerBannedException("", 0, "");
    if (response.Status() == 1) return;
    Log::Error(this,
               fmt::format("Request to {}  networkResponse.Status: {}; {}", Highlighted(task.request.Endpoint()),
                           response.Status(), engine::NameOf(response.ServerError())),
               NetworkLog::REFUSAL);
    ThrowServerError(response);
}

Task<> AbstractNetworkProcessor::ProcessProfileChanges(Json changes, CancelToken) {
    co_await NextFrame();
    if (changes.IsNull()) co_return;
    try {
        _profileInfo->ApplyProfileChanges(changes);
    } catch (const std::exception&) {
        LogFailure("ProfileInfo::ApplyProfileChanges");  // not rethrown: another try would repeat a purchase
    }
    co_await NextFrame();
}

}  // namespace Novaru::Core::Network::ServerSystem
