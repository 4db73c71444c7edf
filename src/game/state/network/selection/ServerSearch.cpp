// The half of ServerSelectionService that contacts the servers: probes, pings and replacements.
#include "engine/async/UnixTime.h"
#include "game/state/network/NetworkLog.h"
#include "game/state/network/selection/ServerSelectionService.h"
#include "game/state/network/selection/ServerTester.h"
#include "game/state/network/servers/ServersList.h"
#include "game/state/network/startup/AppInitial.h"
#include "game/state/network/sync/PhotonPingManager.h"

namespace Novaru::Core::Network {

using engine::CancelToken;
using engine::Task;

namespace {
constexpr double TIME_LIMIT_SECONDS = ServerSelectionService::FIND_BEST_SERVER_TIME_LIMIT_IN_MILLISECONDS / 1000.;
/// After this time, a server that is silent no longer holds up those that have answered.
constexpr double PROBING_SECONDS = TIME_LIMIT_SECONDS / 2;
}  // namespace

Task<TestServerResult> ServerSelectionService::TestServer(std::string serverId, CancelToken token) {
    const auto server = FindServer(_serverInfos, serverId);
    if (!server)
        co_return TestServerResult::TestFailedCauseCommonError("Server: " + serverId + " not found in server list.");
    const TestServerResult result = co_await _serverTester->TestServerInternal(server, token);
    Log::Debug(this, serverId + ": " + result.ToString(), NETWORK);
    co_return result;
}

Task<std::optional<std::string>> ServerSelectionService::FindBestServer(CancelToken token) {
    Answers answers = (co_await MeasureInTime("FindBestServer cancelled by time limiter", token)).value_or(Answers());
    std::erase_if(answers, [this](const Answer& answer) { return !PingOf(*answer.server); });
    if (answers.empty()) co_return std::nullopt;

    const auto rank = [this](const Answer& answer) {
        return std::pair(*PingOf(*answer.server), answer.elapsedMilliSeconds);
    };
    const Answer& best = *std::ranges::min_element(answers, {}, rank);
    Log::Info(this,
              engine::Format("Best server is {0} Ping: {1} Test elapsed time: {2} ms.", best.server->Short(),
                             PingOf(*best.server), best.elapsedMilliSeconds),
              NETWORK);
    co_return best.server->Short();
}

engine::Flow ServerSelectionService::UpdateServersDataAsync(CancelToken token) {
    try {
        if (co_await MeasureInTime("The servers' data was not refreshed in time.", token)) UpdatePing();
    } catch (const engine::Cancelled&) {
        Log::Debug(typeid(ServerSelectionService), "The refresh of the servers' data was cancelled.", NETWORK);
        co_return;
    } catch (const std::exception& failure) {
        Log::Exception(failure, "The servers' data could not be refreshed.");
    }
    _appInitial->AddFlags(AppInitialFlags::PingsUpdated);  // also without pings: the chooser's buttons wait for it
}

Task<std::optional<ServerSelectionService::Answers>> ServerSelectionService::MeasureInTime(std::string timeLimitWarning,
                                                                                           CancelToken token) {
    engine::CancelSource limit = CreateLinkedTokenSource(token);
    limit.CancelAfter(TIME_LIMIT_SECONDS);
    try {
        co_return co_await Measure(limit.Token());
    } catch (const engine::Cancelled&) {
        token.ThrowIfCancelled();
        Token().ThrowIfCancelled();
        Log::Warning(this, timeLimitWarning, NETWORK);
        co_return std::nullopt;
    }
}

/// The servers that answered, in the order of their answers; none if no region could be measured.
Task<std::optional<ServerSelectionService::Answers>> ServerSelectionService::Measure(CancelToken token) {
    co_await _photonPingManager->Disable();
    const auto answers = std::make_shared<Answers>();
    std::vector<Task<>> probes;
    for (const auto& server : _serverInfos) probes.push_back(Probe(server, answers, token));
    const auto isEnough = [answers, end = engine::Time().real + PROBING_SECONDS] {
        return !answers->empty() && engine::Time().real >= end;
    };
    co_await engine::AnyOf(engine::AllOf(std::move(probes)), engine::Until(isEnough));

    _photonPingManager->Enable();
    const engine::Finally disconnect([this] {
        if (_photonPingManager) static_cast<void>(_photonPingManager->Disable());
    });
    const auto pings = co_await _photonPingManager->GetPingsOfRegions(token);
    if (!pings) co_return std::nullopt;

    std::vector<RegionPingInfo> regions;
    for (const NetworkRegionRealtime& region : *pings) regions.push_back({region.Code, region.Ping});
    _serversList->SetRegions(std::move(regions));
    co_return *answers;
}

Task<> ServerSelectionService::Probe(std::shared_ptr<ServerInfo> server, std::shared_ptr<Answers> answers,
                                     CancelToken token) {
    const TestServerResult result = co_await TestServer(server->Short(), token);
    if (!result.IsSuccess) co_return;
    server->SetSettings(result.NetSettings);
    answers->push_back({server, result.ElapsedMilliSeconds});
}

/// The ping of the server's nearest region; none if no region was measured.
std::optional<int> ServerSelectionService::PingOf(const ServerInfo& server) const {
    if (!server.Settings()) return {};
    const auto& ownRegions = server.Settings()->Regions;
    std::optional<int> best;
    for (const auto& [region, ping] : _serversList->Regions())
        if (std::ranges::find(ownRegions, region) != ownRegions.end()) best = std::min(ping, best.value_or(ping));
    return best;
}

void ServerSelectionService::UpdatePing() {
    for (const auto& server : _serversList->Servers()) server->SetPing(PingOf(*server).value_or(server->Ping()));
}

Task<std::optional<std::string>> ServerSelectionService::TryGetServerReplacement(std::string serverId,
                                                                                 CancelToken token) {
    const auto replaced = FindServer(_serverInfos, serverId);
    if (!replaced) co_return std::nullopt;
    ServerInfos chain{replaced};
    CollectReplacers(serverId, GetServerDeviceId(serverId), chain);

    const auto now = engine::UnixTime();
    for (const auto& replacer : chain | std::views::drop(1)) {
        if (replacer->ReplacementValidUntil() < now) continue;
        const TestServerResult result = co_await TestServer(replacer->Short(), token);
        if (result.IsSuccess || result.IsDeploying) co_return replacer->Short();
    }
    co_return std::nullopt;
}

/// Depth first, each server once. Skips servers on which the player has another account, and their replacements.
void ServerSelectionService::CollectReplacers(const std::string& serverId, const std::string& deviceId,
                                              ServerInfos& replacers) const {
    for (const auto& server : _serverInfos) {
        if (server->ReplacesServerId() != serverId || FindServer(replacers, server->Short())) continue;
        const std::string deviceIdThere = GetServerDeviceId(server->Short());
        if (!deviceId.empty() && !deviceIdThere.empty() && deviceIdThere != deviceId) continue;
        replacers.push_back(server);
        CollectReplacers(server->Short(), deviceId, replacers);
    }
}

}  // namespace Novaru::Core::Network
