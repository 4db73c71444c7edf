/*
 * Times two calls made all over the game: publishing a message to ten subscribers, and writing log
 * lines below the level that is shown. Both run through RunWithoutAllocating, since on such paths
 * a hidden allocation matters as much as the time.
 */
#include "Aim.h"
#include "Allocations.h"
#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/ShopMessages.h"
#include "game/common/logging/Log.h"
#include "game/common/logging/legacy/ConsoleLogger.h"

using Novaru::Core::Analysis::Log;
using Novaru::Global::Messages::UnitBoughtMessage;

namespace {

// The sum gives each delivery a small effect.
struct Ear : engine::Service {
    void OnUnitBought(const UnitBoughtMessage& message) { sum += message.UnitId; }
    std::int64_t sum = 0;
};

}  // namespace

static void MessageTo10Subscribers(benchmark::State& state) {
    Bench bench;
    auto& broker = bench.services.Create<Novaru::Exchange::MessageBrokerGlobal>();
    // One subscriber joins through the broker and nine through Receive, so both ways are covered,
    // each with an Ear of its own.
    broker.Subscribe<UnitBoughtMessage>(engine::On<&Ear::OnUnitBought>(&bench.services.Create<Ear>()));
    for (int observers = 0; observers < 9; ++observers)
        broker.Receive<UnitBoughtMessage>().Subscribe(engine::On<&Ear::OnUnitBought>(&bench.services.Create<Ear>()));
    RunWithoutAllocating(state, [&] { broker.Publish(UnitBoughtMessage{1}); });
}
AIM(MessageTo10Subscribers, Under, 0.0005);

static void DebugLinesThatAreSwitchedOff(benchmark::State& state) {
    Bench bench;
    const NV::Logger::ChannelOptions channel("http");
    const NV::ILogger& logger = bench.services.Create<NV::Logger::ConsoleLogger>(channel);
    RunWithoutAllocating(state, [&] {
        // Turning this text into a std::string would take an allocation, which a short one could
        // hide.
        Log::Debug(&bench, "a line that is too long for a small string", {.mark = "[NETWORK]"});
        logger.Verbose("the answer to {0} took {1:0.000} s", "/player/save", 0.25);
    });
}
AIM(DebugLinesThatAreSwitchedOff, Under, 0.00005);
