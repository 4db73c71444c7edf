#pragma once
#include "engine/Engine.h"
#include "game/state/network/Services.h"

class GameData;
class LoadDialogs;
class OptionsProcessor;
class OptionsReader;
namespace Http {
class Request;
class Response;
}  // namespace Http

/// The legacy options loader, for a project without a request processor: it retries by itself, pings between tries,
/// and falls back to the cache when the server does not answer.
class LegacyOptionsLoader : public engine::Service {
public:
    /// Loads the options; `tryAgain` is called when every attempt has failed and the player asks for a retry.
    engine::Task<> ReceiveServerDataLegacy_Async(engine::Callback<> tryAgain, engine::CancelToken token);
    static engine::Json CollectSystemInfo();

private:
    static constexpr int MAX_ATTEMPTS = 5;

    engine::Task<bool> EnsureServerAvailable(engine::Callback<> tryAgain, engine::CancelToken token);
    engine::Owned<Http::Request> CreateRequest(int attempt) const;
    engine::Task<bool> Send(engine::Ref<Http::Request> request, int attempt, engine::CancelToken token);
    engine::Task<> PrepareNextAttempt(int attempt, engine::CancelToken token);
    engine::Task<bool> PerformPingChecks(std::string address, int attempt, engine::CancelToken token);
    engine::Task<> FullReinitialization(engine::CancelToken token);
    void GiveUp(const std::string& error, const engine::Callback<>& tryAgain);

    bool CheckAnswer(const Http::Response& response);
    engine::Task<> Process(std::string body, engine::CancelToken token);
    bool FallBackToCache(std::string_view warning, std::string_view reason);

    engine::Inject<GameData> _gameData;
    engine::Inject<ProfileInfo> _profileInfo;
    engine::Inject<Novaru::Core::Network::NetworkData> _networkData;
    engine::Inject<OptionsProcessor> _processor;
    engine::Inject<OptionsReader> _reader;
    engine::Inject<LoadDialogs> _dialogs;
};
