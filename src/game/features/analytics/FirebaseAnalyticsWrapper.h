#pragma once
#include "engine/Engine.h"

/// Reports to the analytics service.
class FirebaseAnalyticsWrapper {
public:
    virtual void LogTiming(std::string_view name, std::int64_t milliseconds) = 0;

protected:
    ~FirebaseAnalyticsWrapper() = default;
};
