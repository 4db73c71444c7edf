#pragma once
#include "engine/Engine.h"

/// Reports to the install attribution service.
class AppsFlyerImpl {
public:
    virtual void TrackRichEvent(std::string_view eventName, const std::map<std::string, std::string>& values) = 0;

protected:
    ~AppsFlyerImpl() = default;
};
