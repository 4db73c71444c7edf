/*
 * Measures how long a small request takes while the server is busy with 20 password logins. Each
 * iteration posts all logins at once, then sends one light request after another until the last
 * login is answered, and reports the slowest of these. Shared counters tell when answers are in,
 * and they only go down while the loop runs frames, which the waiting for the light request does
 * for the logins too.
 */
#include <benchmark/benchmark.h>

#include <chrono>

#include "Aim.h"
#include "backend/LocalServer.h"
#include "backend/World.h"
#include "engine/crypto/Digest.h"
#include "engine/crypto/Password.h"
#include "engine/network/Http.h"

using namespace engine;

namespace {

constexpr int LOGINS = 20;

using Counter = std::shared_ptr<int>;

// Both parameters are taken by value, so that the coroutine still owns them after Post has
// returned.
Flow Send(HttpRequest request, Counter unanswered) {
    co_await SendWebRequest(request);
    --*unanswered;
}

/// A server with an account that has a password, and devices "0" to "20" with accounts of their own.
struct LoginRush : Bench {
    LoginRush() {
        server.Visit([](backend::World& world) {
            world.logins.Store({world.accounts.Create("owner").playerId, "a@example.com", HashPassword("swordfish")});
            // One more device than there are logins: the last, "20", sends the light requests.
            for (int device = 0; device <= LOGINS; ++device) world.accounts.Create(std::to_string(device));
        });
    }
    /// Counts down when the answer is there.
    void Post(const std::string& path, const WebForm& form, const Counter& unanswered) {
        auto request = HttpRequest::Post(server.Address() + path, form);
        // The signature covers the salt followed by the body exactly as it is sent, so it must
        // come after the form is encoded.
        request.headers.Set("X-SIGNATURE", Sha512Hex(salt + request.body));
        Send(request, unanswered);
    }
    double SecondsOfAnotherRequest() {
        const auto start = std::chrono::steady_clock::now();
        const Counter unanswered = std::make_shared<int>(1);
        Post("/player/eula/accept", {{"device", std::to_string(LOGINS)}}, unanswered);
        while (*unanswered > 0) {
            // The nap keeps this thread from spinning, at the price of up to a nap's delay in
            // noticing the answer.
            std::this_thread::sleep_for(std::chrono::microseconds(200));
            loop.RunFrame(0);
        }
        return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
    }

    backend::LocalServer server{DataFolder()};
    // Must stay below the server, as members are initialized in order and this one asks the
    // server.
    std::string salt = server.ClientSettings()["requests"]["salt"].AsString();
};

}  // namespace

static void SlowestRequestDuring20Logins(benchmark::State& state) {
    LoginRush rush;
    for (auto _ : state) {
        const Counter unanswered = std::make_shared<int>(LOGINS);
        for (int device = 0; device < LOGINS; ++device)
            rush.Post("/player/login",
                      {{"device", std::to_string(device)}, {"email", "a@example.com"}, {"password", "swordfish"}},
                      unanswered);
        double slowest = 0;
        while (*unanswered > 0) slowest = std::max(slowest, rush.SecondsOfAnotherRequest());
        state.SetIterationTime(slowest);
    }
}
BENCHMARK(SlowestRequestDuring20Logins)->UseManualTime()->Iterations(3);
static const bool HAS_AIM = (Aim::Under("SlowestRequestDuring20Logins", 50), true);
