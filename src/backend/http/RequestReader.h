#pragma once
#include <memory>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>

#include "engine/network/HttpRequest.h"

namespace backend {

/// A request that is malformed or beyond a limit, with the HTTP status that says so.
struct BadRequest : std::runtime_error {
    explicit BadRequest(int status) : std::runtime_error("Bad request"), status(status) {}
    int status;
};

/// Parses the bytes of one connection into requests, and holds each to the server's limits.
class RequestReader {
public:
    static constexpr std::size_t MAX_HEAD_SIZE = 16 << 10;
    static constexpr std::size_t MAX_HEADERS = 100;
    static constexpr std::size_t MAX_BODY_SIZE = 2 << 20;

    RequestReader();
    ~RequestReader();

    void Append(std::string_view bytes) { _unread += bytes; }
    /// The next request once it is complete; its url is the path. Throws BadRequest, after which the reader cannot be
    /// used any more.
    std::optional<engine::HttpRequest> Next();
    /// Whether the client wants to reuse the connection after the request that Next gave last.
    bool KeepsAlive() const { return _keepsAlive; }
    /// What follows the "?" in that request's target.
    const std::string& Query() const { return _query; }
    /// The memory that the incomplete request takes.
    std::size_t HeldBytes() const;

private:
    class Parser;

    bool HasWholeHead() const;

    std::unique_ptr<Parser> _parser;
    std::string _unread, _query;
    bool _keepsAlive = false;
};

}  // namespace backend
