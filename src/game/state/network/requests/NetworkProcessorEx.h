#pragma once
#include <exception>
#include <optional>
#include <source_location>
#include <string>
#include <utility>
#include <vector>

#include "game/state/network/requests/INetworkProcessor.h"

namespace Novaru::Core::Network::ServerSystem {

/// Further fields of a player log, in order. One without a value is left out.
using PlayerLogFields = std::vector<std::pair<std::string, std::optional<std::string>>>;

/// The request for the options, and the seconds that all its tries may take together.
struct OptionsLoadRequest {
    NetworkRequestWithContentAndHeaders request;
    float commonTimeout;
};

/// Makes requests with the processor's default tries and time-out, and sends those that many features need.
namespace NetworkProcessorEx {

NetworkRequest CreateRequest(const INetworkProcessor& processor, std::string endpoint);
NetworkRequest CreateRequestByUrl(const INetworkProcessor& processor, std::string url);
NetworkRequestWithContent CreateRequestWithContent(const INetworkProcessor& processor, std::string endpoint);
OptionsLoadRequest CreateRequestOptionsLoad(const INetworkProcessor& processor, std::string_view gameName,
                                            bool isFirstTry);

/// The description of this device that goes with the options load.
engine::Json CollectSystemInfo();
/// A failure as the player log carries it: "Message", "Source" and "StackTrace".
PlayerLogFields DescribeFailure(const std::exception& failure, std::source_location caughtAt);
/// The form of "/player/log". Calls `onMissingValue` with the name of each field that has no value.
engine::WebForm PlayerLogForm(std::string location, std::string action, const PlayerLogFields& extra,
                              void (*onMissingValue)(const std::string& name));

void EnqueueRequestFuelForInvite(INetworkProcessor& processor, engine::Callback<bool> onResult,
                                 engine::CancelToken token = {});
/// Sends a player log without waiting for it. The outcome is ignored.
void EnqueueRequestPlayerLog(INetworkProcessor& processor, std::string location, std::string action,
                             const PlayerLogFields& extra = {});
void EnqueueRequestException(INetworkProcessor& processor, std::string action, const std::exception& failure,
                             std::source_location caughtAt = std::source_location::current());

}  // namespace NetworkProcessorEx

}  // namespace Novaru::Core::Network::ServerSystem
