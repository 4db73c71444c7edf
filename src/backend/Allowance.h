#pragma once
#include <algorithm>

namespace backend {

/// What somebody may cause in a second. The unused part adds up, to a limit.
class Allowance {
public:
    Allowance(double rate, double most, double atFirst) : _rate(rate), _most(most), _left(atFirst) {}
    void Refill(double seconds) { _left = std::min(_left + _rate * seconds, _most); }
    void Spend(double amount) { _left -= amount; }
    double Left() const { return _left; }
    bool IsHalfSpent() const { return _left < _most / 2; }
    bool IsFull() const { return _left >= _most; }

private:
    double _rate, _most, _left;
};

}  // namespace backend
