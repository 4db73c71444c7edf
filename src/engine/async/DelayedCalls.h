#pragma once
#include <map>
#include <unordered_map>

#include "engine/core/Event.h"

namespace engine {

/// Calls a method after this many seconds of game time: also while its object is switched off, but not once it is
/// destroyed.
void CallLater(const Callback<>& callback, double seconds);
void CallRepeatedly(const Callback<>& callback, double first, double period);
void StopCalling(const Callback<>& callback);
bool IsCalling(const Callback<>& callback);

/// The delayed calls that are not due yet.
class DelayedCalls {
public:
    void Add(const Callback<>& callback, double due, double period);
    void Remove(const Callback<>& callback);
    bool Has(const Callback<>& callback) const;
    /// Makes the calls that are due. Those that are added meanwhile run the next time.
    void Run(double now);

private:
    struct Call {
        Callback<> callback;  // none: it was stopped
        double period;
    };
    void Forget(const Call& call);

    std::multimap<double, Call> _calls, _newCalls;
    std::unordered_multimap<const void*, Call*> _byTarget;
};

}  // namespace engine
