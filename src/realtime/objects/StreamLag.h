#pragma once

namespace realtime {

/// How far behind the clock the objects of one player have to be shown so that they move without a stop. Follows the
/// line of that player: it grows within seconds when his updates come late, and sinks slowly. A single stutter hardly
/// counts. All times are in seconds, by the realtime service's clock.
class StreamLag {
public:
    /// Takes note that the updates of a moment have come.
    void OnUpdates(double sent, double now);
    double At(double now);

private:
    double _lastSent = 0, _lastArrival = 0;
    double _needed = 0, _checkedAt = 0;
};

}  // namespace realtime
