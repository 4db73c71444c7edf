#pragma once
#include <algorithm>
#include <cmath>
#include <map>
#include <string>
#include <utility>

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

/// The same allowance for each of many owners, who begin with the most that adds up.
class Allowances {
public:
    Allowances(double rate, double most) : _rate(rate), _most(most) {}

    /// The owner's at that time, in seconds. It stays there until the next call, which forgets those that are full.
    Allowance& Of(const std::string& owner, double now) {
        const double seconds = std::abs(now - std::exchange(_lastRefill, now));  // a clock may be set back
        for (auto& [other, allowance] : _owners) allowance.Refill(seconds);
        std::erase_if(_owners, [](const auto& entry) { return entry.second.IsFull(); });
        return _owners.try_emplace(owner, _rate, _most, _most).first->second;
    }

private:
    double _rate, _most, _lastRefill = 0;
    std::map<std::string, Allowance> _owners;
};

}  // namespace backend
