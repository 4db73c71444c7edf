#pragma once
#include <limits>
#include <optional>
#include <string>

#include "engine/data/Json.h"
#include "engine/network/HttpHeaders.h"
#include "game/state/network/requests/Error.h"

namespace backend {

using Novaru::Http::Error;

/// A fault that a test injects into the answer to a request: `server.Script("/player/save", Fault::Drop().Times(2))`.
struct Fault {
    /// Seconds of the game's clock before anything else happens.
    static Fault Delay(double seconds);
    /// The request is carried out, but its answer breaks off.
    static Fault Drop();
    static Fault MisSign();
    static Fault Ban(std::string message = "Banned");
    static Fault Deploy();
    /// "status" 0 with this "error".
    static Fault Refuse(Error code, std::string message = "Refused");
    /// Any HTTP status.
    static Fault Status(int httpStatus, std::string body = {});
    /// This body, properly signed; also for a path that the server does not have.
    static Fault Answer(std::string body);
    /// The proper answer with these members laid over it, properly signed.
    static Fault Amend(std::string_view jsonObject);

    /// Limits the fault to this many requests; after them, the path's next fault applies.
    Fault Times(int count) const;

    int times = std::numeric_limits<int>::max();
    double delay = 0;
    bool dropsConnection = false;
    bool signsWrongly = false;
    int httpStatus = 200;
    std::optional<std::string> body = {};  ///< if set, the request is not carried out
    engine::Json amendment = {};
    engine::HttpHeaders headers = {};
};

}  // namespace backend
