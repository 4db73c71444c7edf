#pragma once
#include <deque>
#include <mutex>
#include <string>
#include <unordered_set>

namespace backend {

/// The tokens that logins have been given. Only the newest are valid, also a second time: a client whose socket was
/// opened without an answer tries again with the same token. For any thread.
class SocketTokens {
public:
    std::string Issue();
    bool IsValid(const std::string& token);

private:
    static constexpr std::size_t KEPT = 10'000;

    std::mutex _mutex;
    std::unordered_set<std::string> _valid;  ///< digests, so that the time of a search tells nothing about a token
    std::deque<std::string> _issued;
};

}  // namespace backend
