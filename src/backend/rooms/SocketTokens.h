#pragma once
#include <deque>
#include <map>
#include <mutex>
#include <string>
#include <unordered_set>

namespace backend {

/// The tokens that clients get at their login, each of which opens one socket. Of each address only the newest are
/// kept, so who logs in again and again spoils nobody else's. Thread-safe.
class SocketTokens {
public:
    std::string Issue(const std::string& sender);
    /// True once for a token that was issued.
    bool Redeem(const std::string& token);

private:
    static constexpr std::size_t KEPT = 10'000, KEPT_OF_A_SENDER = 200;

    void DropOldest(std::deque<std::string>& issued);

    std::mutex _mutex;
    std::unordered_set<std::string> _unused;  ///< digests, so that the time of a search tells nothing about a token
    std::map<std::string, std::deque<std::string>> _issued;  ///< by sender
    std::size_t _count = 0;                                  ///< of all that are in the lists
};

}  // namespace backend
