#pragma once

/// Registers the battle's own types with the realtime client, so that events can carry them.
class IRealtimeTypes {
public:
    /// Types that are registered already stay as they are.
    virtual void Register() = 0;

protected:
    ~IRealtimeTypes() = default;
};
