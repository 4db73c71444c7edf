#pragma once
#include <cstdint>
#include <filesystem>
#include <stdexcept>
#include <string>

#include "backend/Allowance.h"

namespace backend {

/// Thrown to refuse who wants to store more than his share. The text says why.
struct OverShare : std::runtime_error {
    using std::runtime_error::runtime_error;
};

/// What players and strangers may put on the server's disk, beyond their own profiles. Who is over his share is
/// refused, long before the disk is full, so that battles and purchases always find room. A sender is an address, as
/// engine::NetworkOf gives it.
class Shares {
public:
    explicit Shares(std::filesystem::path folder) : _folder(std::move(folder)) {}

    void TakeNewAccount(const std::string& sender, std::int64_t now);
    /// A name at the double of a social network.
    void TakeNetworkName(const std::string& sender, std::int64_t now);
    /// A picture or a post of that player or network user.
    void TakePicture(const std::string& sender, std::int64_t owner, std::size_t bytes, std::int64_t now);

private:
    void RequireSpace(std::uintmax_t bytes) const;

    std::filesystem::path _folder;
    static Allowances Hourly(double most) { return {most / 3600, most}; }

    // A house of 16 students, each with a second try and a second machine. An account may have two networks' names.
    Allowances _newAccounts = Hourly(48), _networkNames = Hourly(96);
    Allowances _pictures = Hourly(20 << 20), _picturesOfSender = Hourly(80 << 20);
};

}  // namespace backend
