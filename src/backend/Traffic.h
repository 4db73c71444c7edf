#pragma once
#include <deque>
#include <functional>
#include <map>
#include <mutex>
#include <string>
#include <vector>

#include "backend/Fault.h"
#include "engine/network/HttpRequest.h"

namespace backend {

struct Exchange;

/// A request as it arrived.
struct ReceivedRequest : engine::HttpRequest {
    engine::WebForm Form() const { return engine::WebForm::Decode(body); }
    /// The field's last value; empty when it is missing.
    std::string Field(std::string_view name) const { return Form().Find(name).value_or(""); }
};

/// Keeps a server's received requests for tests, and applies the faults that tests script for later ones. Thread-safe.
class Traffic {
public:
    /// Stands for every path. Faults that are scripted for a single path apply first.
    static constexpr const char* ANY_PATH = "*";

    /// Several faults of a path apply one after the other, in the order in which they were scripted.
    void Script(const std::string& path, Fault fault);
    void ClearScript();

    /// Starts to count and keep requests. Only for tests: requests hold secrets, and anyone may send them.
    void KeepRequests();
    int Count(const std::string& path = ANY_PATH) const;
    /// The kept requests for this path, the oldest first. Only the most recent requests of all paths are kept.
    std::vector<ReceivedRequest> Received(const std::string& path = ANY_PATH) const;
    /// Drops the kept requests, but not the counts.
    void ForgetReceived();

protected:
    using Responder = std::function<void(Exchange&, const Fault&)>;
    /// Counts the request and applies its fault's delay and drop. The responder applies the rest of the fault.
    void Handle(Exchange& exchange, const Responder& respond);

private:
    Fault Note(const engine::HttpRequest& request);

    static constexpr std::size_t KEPT_REQUESTS = 200;

    mutable std::mutex _mutex;
    std::map<std::string, std::deque<Fault>> _script;
    bool _keepsRequests = false;
    std::map<std::string, int> _counts;
    std::deque<ReceivedRequest> _received;
};

}  // namespace backend
