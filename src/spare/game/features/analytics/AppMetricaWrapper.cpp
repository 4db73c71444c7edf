#include "engine/Engine.h"

namespace NVAppMetrica {

/// What a device reports only once.
NAMED_ENUM(OneTimeEvents, int, FirstStart, DownloadedBundles, SelectedServer, Eula)

/// The account and the options of a second analytics service, which this build does not start.
class AppMetricaWrapper : public engine::Component {
public:
    std::string productName, apiKey;
    bool ExceptionsReporting = true;
    int SessionTimeoutSec = 10;
    bool LocationTracking = true, Logs = true;
    bool HandleFirstActivationAsUpdate = false;
    bool StatisticsSending = true;

private:
    std::string _debugAPIKey;
};

}  // namespace NVAppMetrica

COMPONENT(NVAppMetrica::AppMetricaWrapper, productName, apiKey, _debugAPIKey, ExceptionsReporting, SessionTimeoutSec,
          LocationTracking, Logs, HandleFirstActivationAsUpdate, StatisticsSending);
