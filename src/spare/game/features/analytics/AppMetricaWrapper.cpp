#include "game/features/analytics/AppMetricaWrapper.h"

COMPONENT(NVAppMetrica::AppMetricaWrapper, productName, apiKey, _debugAPIKey, ExceptionsReporting, SessionTimeoutSec,
          LocationTracking, Logs, HandleFirstActivationAsUpdate, StatisticsSending);
