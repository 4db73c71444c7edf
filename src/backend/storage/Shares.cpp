#include "backend/storage/Shares.h"

#include <algorithm>
#include <cmath>

#include "backend/storage/DiskFailure.h"

namespace backend {

namespace {
/// What stays free for the profiles and battles of those who play.
constexpr std::uintmax_t RESERVE = 64 << 20, RESERVE_BEFORE_PICTURES = 512 << 20;
}  // namespace

double HourlyShare::LeftOf(const Use& use, std::int64_t now) const {
    constexpr double SECONDS = 3600;
    return std::max(use.amount - _most * std::abs(double(now - use.at)) / SECONDS, 0.0);
}

bool HourlyShare::Take(const std::string& owner, double amount, std::int64_t now) {
    Use& use = _uses[owner];
    const double used = LeftOf(use, now) + amount;
    if (used > _most) return false;
    use = {used, now};
    if (_uses.size() < _sweepAt) return true;
    std::erase_if(_uses, [&](const auto& entry) { return LeftOf(entry.second, now) == 0; });
    _sweepAt = 2 * _uses.size() + 1000;
    return true;
}

void Shares::RequireSpace(std::uintmax_t bytes) const {
    std::error_code unknown;
    const auto space = std::filesystem::space(_folder, unknown);
    if (!unknown && space.available < bytes) throw DiskFailure("The server's disk is nearly full");
}

void Shares::TakeNewAccount(const std::string& sender, std::int64_t now) {
    RequireSpace(RESERVE);
    if (!_newAccounts.Take(sender, 1, now)) throw OverShare("Too many new accounts from this address within an hour");
}

void Shares::TakeNetworkName(const std::string& sender, std::int64_t now) {
    RequireSpace(RESERVE);
    if (!_networkNames.Take(sender, 1, now)) throw OverShare("Too many new names from this address within an hour");
}

void Shares::TakePicture(const std::string& sender, std::int64_t owner, std::size_t bytes, std::int64_t now) {
    RequireSpace(RESERVE_BEFORE_PICTURES);
    if (!_pictures.Take(std::to_string(owner), double(bytes), now) ||
        !_picturesOfSender.Take(sender, double(bytes), now))
        throw OverShare("Too many pictures and posts within an hour");
}

}  // namespace backend
