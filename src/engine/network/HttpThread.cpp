/*
 * Drives all transfers with one libcurl multi handle on one thread. Start and Abort only edit the
 * list of entries under the mutex and wake the loop. The loop applies those edits to the multi
 * handle, lets libcurl work, passes finished answers to their callbacks and sleeps until something
 * happens.
 */
#include "engine/network/HttpThread.h"

#include <curl/curl.h>

#include <algorithm>

#include "engine/network/HttpTransfer.h"

namespace engine {

namespace {

constexpr int IDLE_MILLISECONDS = 1000;

CURLM* CreateMulti() {
    curl_global_init(CURL_GLOBAL_DEFAULT);
    return curl_multi_init();
}

}  // namespace

HttpThread::HttpThread()
    : _multi(CreateMulti(), [](void* multi) { curl_multi_cleanup(multi); }),
      _thread([this](const std::stop_token& stop) { Run(stop); }) {}

// The stop request precedes the wakeup, so the loop sees it when its poll returns. Handles are
// removed only after the join, because a multi handle must not be used by two threads at once.
// Callbacks of entries still in the list are not called.
HttpThread::~HttpThread() {
    _thread.request_stop();
    curl_multi_wakeup(_multi.get());
    _thread.join();
    for (const Entry& entry : _entries) curl_multi_remove_handle(_multi.get(), entry.transfer->Handle());
}

void HttpThread::Start(std::shared_ptr<HttpTransfer> transfer, OnDone onDone) {
    {
        const std::lock_guard lock(_mutex);
        if (NeedsNewConnection()) curl_easy_setopt(transfer->Handle(), CURLOPT_FRESH_CONNECT, 1L);
        _entries.push_back({std::move(transfer), std::move(onDone)});
    }
    curl_multi_wakeup(_multi.get());
}

/// A request on a connection that leads nowhere would wait for its whole timeout. Routers forget those of a computer
/// that sleeps, and with another cable, Wi-Fi or VPN it has another address. libcurl drops them after two idle minutes,
/// but by a clock that stands still during a sleep.
bool HttpThread::NeedsNewConnection() {
    constexpr auto LONGEST_IDLE = std::chrono::minutes(2);
    const Date now = Now();
    const auto realNow = std::chrono::steady_clock::now();
    // A mere pause between requests counts as a sleep too, which costs only a new connection.
    const bool hasSlept = now - std::exchange(_lastStart, now) > LONGEST_IDLE;
    std::vector<std::string> addresses = OwnAddresses();
    const bool hasMoved = addresses != _addresses;
    _addresses = std::move(addresses);
    // Old connections can stay in the pool for a while, so one fresh request is not enough. If
    // requests start at 10:00 and 10:03, those until 10:05 get new connections.
    if (hasSlept || hasMoved) _newConnectionsUntil = realNow + LONGEST_IDLE;
    return realNow < _newConnectionsUntil;
}

void HttpThread::Abort(const HttpTransfer& transfer) {
    const std::lock_guard lock(_mutex);
    const auto entry = std::ranges::find(_entries, &transfer, [](const Entry& one) { return one.transfer.get(); });
    if (entry == _entries.end()) return;
    // Only marks the entry; the loop removes the handle. The lock waits for a callback that is
    // just running.
    entry->onDone = nullptr;
    curl_multi_wakeup(_multi.get());
}

void HttpThread::Run(const std::stop_token& stop) {
    while (!stop.stop_requested()) {
        TakeOrders();
        int running = 0;
        curl_multi_perform(_multi.get(), &running);
        HandOverFinished();
        curl_multi_poll(_multi.get(), nullptr, 0, IDLE_MILLISECONDS, nullptr);
    }
}

void HttpThread::TakeOrders() {
    const std::lock_guard lock(_mutex);
    for (Entry& entry : _entries) {
        // An entry aborted before it ever ran is removed as well, which libcurl accepts. The
        // exchange makes sure that each handle is added once.
        if (!entry.onDone) curl_multi_remove_handle(_multi.get(), entry.transfer->Handle());
        else if (!std::exchange(entry.isRunning, true)) curl_multi_add_handle(_multi.get(), entry.transfer->Handle());
    }
    std::erase_if(_entries, [](const Entry& entry) { return !entry.onDone; });
}

void HttpThread::HandOverFinished() {
    int left = 0;
    while (const CURLMsg* message = curl_multi_info_read(_multi.get(), &left)) {
        CURL* const handle = message->easy_handle;
        // Read before the handle is removed, because the removal invalidates the message.
        const CURLcode code = message->data.result;
        curl_multi_remove_handle(_multi.get(), handle);

        const std::lock_guard lock(_mutex);
        // The entry is still there: entries are erased only on this thread, and their handles
        // leave the multi handle first.
        const auto entry = std::ranges::find(_entries, handle, [](const Entry& one) { return one.transfer->Handle(); });
        // Called under the lock, so a callback must not call Start or Abort, which would deadlock.
        if (entry->onDone) entry->onDone(entry->transfer->Finish(code));
        _entries.erase(entry);
    }
}

}  // namespace engine
