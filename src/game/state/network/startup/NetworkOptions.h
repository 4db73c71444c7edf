#pragma once
#include "engine/Engine.h"
#include "platform/Build.h"

namespace Novaru::Core::Network {

/// The transport, retries and time-out of requests, from the settings' "requests".
class NetworkOptions : public engine::Service {
public:
    explicit NetworkOptions(const engine::Json& settings)
        : RequestRetryCount(int(settings["retryCount"].IntegerOr(0))),
          IsForcedUseEngineWebRequests(settings["isForcedUseEngineWebRequests"].BoolOr(false)),
          RequestTimeout(float(settings["timeout"].DoubleOr(30))) {}

    /// Whether requests use the engine's web transport: when the settings force it, and in a browser.
    bool UsesEngineWebRequests() const {
        return IsForcedUseEngineWebRequests || platform::Build().target == platform::Target::Web;
    }

    int RequestRetryCount;
    bool IsForcedUseEngineWebRequests;
    float RequestTimeout;  ///< seconds
};

}  // namespace Novaru::Core::Network
