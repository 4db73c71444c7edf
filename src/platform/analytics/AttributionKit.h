#pragma once
#include "engine/Engine.h"

namespace platform {

/// Receives the attribution service's data about this installation: JSON, or an error text.
class IAttributionListener {
public:
    virtual void onConversionDataSuccess(const std::string& conversionData) = 0;
    virtual void onConversionDataFail(const std::string& error) = 0;
    virtual void onAppOpenAttribution(const std::string& attributionData) = 0;
    virtual void onAppOpenAttributionFailure(const std::string& error) = 0;
    virtual void didReceiveConversionData(const std::string& conversionData) = 0;

protected:
    ~IAttributionListener() = default;
};

/// The SDK of the attribution service, which finds out which advertisement has led to an installation.
class AttributionKit {
public:
    virtual void Initialize(const std::string& developerKey, const std::string& appId,
                            engine::Ref<IAttributionListener> listener) = 0;
    virtual void Start() = 0;
    virtual void SendEvent(std::string_view name, const std::map<std::string, std::string>& values) = 0;
    /// Writes to the kit's own log.
    virtual void Log(std::string_view name, std::string_view text) = 0;

protected:
    ~AttributionKit() = default;
};

}  // namespace platform
