#pragma once
#include "engine/Engine.h"

namespace platform {
class AttributionKit;
}

/// Starts the install attribution service, and sends it events.
class AppsFlyerImpl : public engine::Component {
public:
    static inline engine::Ref<AppsFlyerImpl> Instance;

    static void TrackRichEvent(std::string_view eventName, const std::map<std::string, std::string>& values = {});

protected:
    void OnWake() override;

private:
    engine::Inject<platform::AttributionKit> _kit;
    std::string _appId;
};
