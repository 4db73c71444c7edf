#pragma once
#include <deque>
#include <mutex>
#include <string>
#include <unordered_set>

namespace backend {

/// The tokens that clients get at their login, each of which opens one socket. Only the newest are kept. Thread-safe.
class SocketTokens {
public:
    std::string Issue();
    /// True once for a token that was issued.
    bool Redeem(const std::string& token);

private:
    static constexpr std::size_t KEPT = 10'000;

    std::mutex _mutex;
    std::unordered_set<std::string> _unused;  ///< digests, so that the time of a search tells nothing about a token
    std::deque<std::string> _issued;
};

}  // namespace backend
