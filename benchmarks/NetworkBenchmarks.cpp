/*
 * Measures a signed request in three stages: building and hashing it, a round trip with plain
 * libcurl, and a round trip through the game's request queue. The two trips post the same fields
 * to the same path of a local server, so their difference is what the queue adds. The first stage
 * sends nothing.
 */
#include <curl/curl.h>

#include "Aim.h"
#include "backend/LocalServer.h"
#include "engine/crypto/Digest.h"
#include "game/state/config/GameData.h"
#include "game/state/network/requests/NetworkProcessorEx.h"

using namespace Novaru::Core::Network::ServerSystem;

namespace {

constexpr const char* PATH = "/player/log";

/// The project's services with their options loaded from a local server.
struct Connected : Bench {
    // The server is a member, so it is running before this body. Its settings are laid over the
    // local ones before the services start, and frames then run until the game data has arrived.
    Connected() {
        settings.LayOver(server.ClientSettings());
        InstallProject();
        services.Start();
        while (!services.Get<GameData>().ServerDataReceived()) loop.RunFrameAhead(0.02);
    }
    backend::LocalServer server{DataFolder()};
};

}  // namespace

static void BuildAndSignRequestOf4KB(benchmark::State& state) {
    // Grows to 148 copies of 19 characters, 2,812 in all.
    std::string save;
    while (save.size() < 2800) save += R"("SomeSetting":true,)";  // escaped, it is a good 4 KB
    for (auto _ : state) {
        HttpRequestContent content;
        content.AddField("data", save).AddField("timestamp", 1'700'000'000).AddField("requestNum", 7);
        benchmark::DoNotOptimize(engine::Sha512Hex("salt" + engine::HttpRequest::Post(PATH, content).body));
    }
}
AIM(BuildAndSignRequestOf4KB, Under, 0.05);

/// Under a millisecond, the server answers 1,000 requests a second, one after another.
static void RoundTripWithBareCurl(benchmark::State& state) {
    // Declared before the server, so that the folder is removed only after the server has gone.
    const TempFolder folder;
    const backend::LocalServer server(folder.path);
    const std::string url = server.Address() + PATH, body = "location=bench&action=trip";
    const std::string salt = server.ClientSettings()["requests"]["salt"].AsString();
    // libcurl does not copy the list, so it must outlive every transfer. Being declared before the
    // handle, it is freed after it. The signature is made once, as the body stays the same.
    const std::unique_ptr<curl_slist, decltype(&curl_slist_free_all)> headers(
        curl_slist_append(nullptr, ("X-SIGNATURE: " + engine::Sha512Hex(salt + body)).c_str()), curl_slist_free_all);
    // One handle for all rounds lets libcurl reuse its connection.
    const std::unique_ptr<CURL, decltype(&curl_easy_cleanup)> curl(curl_easy_init(), curl_easy_cleanup);
    // Returning the number of bytes received tells libcurl to go on; any other number would abort
    // the transfer. The explicit type matters, because curl_easy_setopt is variadic and would not
    // turn a lambda into a function pointer.
    const curl_write_callback discard = [](char*, std::size_t, std::size_t size, void*) { return size; };
    curl_easy_setopt(curl.get(), CURLOPT_URL, url.c_str());
    curl_easy_setopt(curl.get(), CURLOPT_PROXY, "");
    // This option keeps only the pointer, so the body has to live as long as the transfers.
    curl_easy_setopt(curl.get(), CURLOPT_POSTFIELDS, body.c_str());
    curl_easy_setopt(curl.get(), CURLOPT_HTTPHEADER, headers.get());
    curl_easy_setopt(curl.get(), CURLOPT_ACCEPT_ENCODING, "gzip, deflate");
    // Turns HTTP answers of 400 and above into errors, so that a refused request cannot pass as a
    // fast one.
    curl_easy_setopt(curl.get(), CURLOPT_FAILONERROR, 1L);
    curl_easy_setopt(curl.get(), CURLOPT_WRITEFUNCTION, discard);
    for (auto _ : state)
        if (curl_easy_perform(curl.get()) != CURLE_OK) return state.SkipWithError("the server did not answer");
}
AIM(RoundTripWithBareCurl, Under, 1);

/// The frames follow each other at once, so that no wait for one is counted.
static void RoundTripThroughTheQueue(benchmark::State& state) {
    Connected game;
    auto& processor = game.services.Get<INetworkProcessor>();
    for (auto _ : state) {
        auto request = NetworkProcessorEx::CreateRequestWithContent(processor, PATH);
        auto answer = processor.EnqueueRequestBase(request.AddField("location", "bench").AddField("action", "trip"));
        while (!answer.IsOver()) game.loop.RunFrame(0);
        benchmark::DoNotOptimize(answer.Take());
    }
}
AIM(RoundTripThroughTheQueue, Within, 1, "RoundTripWithBareCurl", 0.2);
