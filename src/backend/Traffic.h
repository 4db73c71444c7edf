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

/// What the server has received, and the faults that wait for what is to come. For any thread.
class Traffic {
public:
    /// In place of a path: all of them. A path's own faults come first.
    static constexpr const char* ANY_PATH = "*";

    /// A path's faults take their turns in the order in which they were scripted.
    void Script(const std::string& path, Fault fault);
    void ClearScript();

    /// Counts and keeps requests from now on. Only tests ask for it: requests hold secrets, and strangers send them.
    void KeepRequests();
    int Count(const std::string& path = ANY_PATH) const;
    /// Those for this path among the most recent requests, the oldest first.
    std::vector<ReceivedRequest> Received(const std::string& path = ANY_PATH) const;
    /// Lets those go; the counts stay.
    void ForgetReceived();

protected:
    using Responder = std::function<void(Exchange&, const Fault&)>;
    /// Counts the request and applies its fault's delay and drop. The rest of the fault is the responder's.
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
