/*
 * Starts the attribution kit once, and forwards events to it through a static method that any code
 * can call after OnWake has set the instance.
 */
#include "game/features/analytics/AppsFlyerImpl.h"

#include "game/common/logging/Log.h"
#include "game/features/analytics/AppsFlyerTrackerCallbacks.h"
#include "platform/Build.h"
#include "platform/analytics/AttributionKit.h"

using Novaru::Core::Analysis::Log;

COMPONENT(AppsFlyerImpl, _appId);

void AppsFlyerImpl::OnWake() {
    // A second component leaves the first in charge and does not start the kit again.
    if (Instance) return;
    Instance = this;
    if (platform::Build().isDebug) Log::Info(this, "The application's id is " + _appId);
    const std::string key = engine::Settings::Current()["attribution"]["developerKey"].StringOr("");
    _kit->Initialize(key, _appId, Owner().Get<AppsFlyerTrackerCallbacks>());
    _kit->Start();
}

void AppsFlyerImpl::TrackRichEvent(std::string_view eventName, const std::map<std::string, std::string>& values) {
    // The event is lost here, not kept for later.
    if (!Instance)
        return Log::Error(
            fmt::format("AppsFlyerImpl.TrackRichEvent(). Instance == NULL!!! The event {0} cant be sent.", eventName));
    // This JSON is only for the log; the kit gets the map itself.
    engine::Json object = engine::Json::Object();
    for (const auto& [name, value] : values) object.Set(name, value);
    Log::Info(Instance.Get(), fmt::format("TrackRichEvent, {0}\neventValues = {1}", eventName, object.ToText()));
    Instance->_kit->SendEvent(eventName, values);
}
