#include "backend/storage/Shares.h"

#include "backend/storage/DiskFailure.h"

namespace backend {

namespace {
/// What stays free for the profiles and battles of those who play.
constexpr std::uintmax_t RESERVE = 64 << 20, RESERVE_BEFORE_PICTURES = 512 << 20;

/// Takes the amount from the owner's share. False if less is left, and then nothing is taken.
bool Take(Allowances& shares, const std::string& owner, double amount, std::int64_t now) {
    Allowance& share = shares.Of(owner, double(now));
    if (share.Left() < amount) return false;
    share.Spend(amount);
    return true;
}
}  // namespace

void Shares::RequireSpace(std::uintmax_t bytes) const {
    std::error_code unknown;
    const auto space = std::filesystem::space(_folder, unknown);
    if (!unknown && space.available < bytes) throw DiskFailure("The server's disk is nearly full");
}

void Shares::TakeNewAccount(const std::string& sender, std::int64_t now) {
    RequireSpace(RESERVE);
    if (!Take(_newAccounts, sender, 1, now)) throw OverShare("Too many new accounts from this address");
}

void Shares::TakeNetworkName(const std::string& sender, std::int64_t now) {
    RequireSpace(RESERVE);
    if (!Take(_networkNames, sender, 1, now)) throw OverShare("Too many new names from this address");
}

void Shares::TakePicture(const std::string& sender, std::int64_t owner, std::size_t bytes, std::int64_t now) {
    RequireSpace(RESERVE_BEFORE_PICTURES);
    if (!Take(_pictures, std::to_string(owner), double(bytes), now) ||
        !Take(_picturesOfSender, sender, double(bytes), now))
        throw OverShare("Too many pictures and posts");
}

}  // namespace backend
