#pragma once
#include <functional>
#include <list>
#include <memory>
#include <mutex>
#include <thread>

#include "engine/async/Clock.h"
#include "engine/async/UnderWay.h"
#include "engine/network/HttpRequest.h"
#include "engine/network/HttpResponse.h"
#include "engine/network/SocketAddress.h"

namespace engine {

class HttpTransfer;

/// The thread on which all transfers run side by side, and the connections that they share.
class HttpThread {
public:
    /// Called on that thread.
    using OnDone = std::move_only_function<void(HttpResponse)>;

    HttpThread();
    ~HttpThread();

    void Start(std::shared_ptr<HttpTransfer> transfer, OnDone onDone);
    /// When this returns, the transfer's callback has either finished or will never be called.
    void Abort(const HttpTransfer& transfer);

private:
    struct Entry {
        std::shared_ptr<HttpTransfer> transfer;
        OnDone onDone;  // none: aborted
        bool isRunning = false;
        UnderWay underWay;  // of an aborted one, until its connection is closed
    };

    bool NeedsNewConnection();
    void Run(const std::stop_token& stop);
    void TakeOrders();
    void HandOverFinished();

    std::unique_ptr<void, void (*)(void*)> _multi;
    std::mutex _mutex;
    std::list<Entry> _entries;
    Date _lastStart = Now();
    std::vector<std::string> _addresses = OwnAddresses();
    std::chrono::steady_clock::time_point _newConnectionsUntil;
    std::jthread _thread;
};

}  // namespace engine
