#pragma once
#include <cmath>

#include "backend/Allowance.h"

namespace backend {

/// How much of the server's time somebody has lately taken. It fades within seconds.
class TimeTaken {
public:
    void Add(double seconds) { _seconds += seconds; }
    void Fade(double seconds) { _seconds *= std::exp(-seconds); }
    double Seconds() const { return _seconds; }

private:
    double _seconds = 0;
};

/// What all connections from one address share.
struct Household {
    std::size_t sockets = 0;
    Allowance sentBytes;  ///< that they make the server send, to whomever
    TimeTaken time;
};

}  // namespace backend
