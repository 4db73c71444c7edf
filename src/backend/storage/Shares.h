#pragma once
#include <cstdint>
#include <filesystem>
#include <map>
#include <stdexcept>
#include <string>

namespace backend {

/// Thrown to refuse who wants to store more than his share. The text says why.
struct OverShare : std::runtime_error {
    using std::runtime_error::runtime_error;
};

/// An amount that each owner may use up. What he has used comes back evenly within an hour.
class HourlyShare {
public:
    explicit HourlyShare(double most) : _most(most) {}
    /// Takes the amount at that time, in Unix seconds. False if less is left, and then nothing is taken.
    bool Take(const std::string& owner, double amount, std::int64_t now);

private:
    struct Use {
        double amount = 0;
        std::int64_t at = 0;
    };

    double LeftOf(const Use& use, std::int64_t now) const;

    double _most;
    std::map<std::string, Use> _uses;
    std::size_t _sweepAt = 1000;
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
    // A house of 16 students, each with a second try and a second machine.
    HourlyShare _newAccounts{48}, _networkNames{48};
    HourlyShare _pictures{20 << 20}, _picturesOfSender{80 << 20};
};

}  // namespace backend
