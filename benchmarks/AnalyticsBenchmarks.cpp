/*
 * Measures what it costs the calling thread to hand one event to Firebase and one to AppsFlyer.
 * Both benchmarks first build a Reporting, a game on its own device with a local server, whose
 * constructor starts the services and announces the hangar. That setup stays outside the timed
 * loop, so the figure covers building the event and logging it.
 */
#include "Aim.h"
#include "backend/LocalServer.h"
#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/HangarMessages.h"
#include "game/features/analytics/AnalyticsEventParameters.h"
#include "game/features/analytics/AppsFlyerImpl.h"
#include "game/features/analytics/FirebaseAnalyticsWrapper.h"

namespace {

/// A run in which both services have started.
struct Reporting : Bench {
    Reporting() {
        settings.LayOver(server.ClientSettings());
        InstallProject();
        services.Start();
        for (int frame = 0; frame < 5; ++frame) loop.RunFrameAhead(0.02);
        services.Get<Novaru::Exchange::IMessageBrokerGlobal>().Publish(
            Novaru::Global::Messages::AfterHangarInitMessage{});
    }
    // Members are built after the base and before the constructor's body, so the server exists
    // when the body asks for its settings.
    backend::LocalServer server{DataFolder()};
};

}  // namespace

/// What the purchase of a soldier costs the main thread.
static void AnalyticsEvent(benchmark::State& state) {
    const Reporting game;
    for (auto _ : state)
        FirebaseAnalyticsWrapper::LogEvent(AnalyticsEventParameters()
                                               .SetCategory(AnalyticsEnums::Category::VehicleBuying)
                                               .SetAction(AnalyticsEnums::Action::Bought)
                                               .SetLabel(AnalyticsEnums::Subject::VehicleID, "4")
                                               .SetValue(12));
}
// The aim is in milliseconds for one event: 0.02 ms are 20 microseconds.
AIM(AnalyticsEvent, Under, 0.02);

static void AttributionEvent(benchmark::State& state) {
    const Reporting game;
    for (auto _ : state) AppsFlyerImpl::TrackRichEvent("af_vehicle_bought", {{"af_vehicle_id", "4"}});
}
AIM(AttributionEvent, Under, 0.02);
