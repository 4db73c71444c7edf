// What other players' clients may send into a battle, honest or not.
#include "game/features/events/EventPayloads.h"
#include "game/features/events/PhotonEventAdapter.h"
#include "game/features/wire/RealtimeTypes.h"
#include "realtime/wire/ObjectEvents.h"
#include "support/Battle.h"
#include "support/Fuzz.h"

using namespace realtime;

namespace {

constexpr int HOST = 1, ME = 2, HOSTS_SOLDIER = HOST * VIEW_IDS_PER_ACTOR + 1;

std::string Seed(const std::vector<SharedBytes>& events) {
    const Bytes bytes = SerializeMessageArray(events);
    return {bytes.begin(), bytes.end()};
}

SharedBytes Raised(std::uint8_t code, realtime::Value content) {
    return Share(EventData{code, HOST, {{parameter::DATA, std::move(content)}}});
}

template <class Payload> SharedBytes Sent(EventId id, Payload payload) {
    return Raised(Dispatcher::DISPATCHER_EVENT_CODE,
                  Custom{PhotonEventAdapter{id, std::make_shared<Payload>(std::move(payload))}});
}

std::string BattleEvents() {
    using enum EventId;
    RealtimeTypes::RegisterAll();
    return Seed({Sent(ShellHit, EventInfo_IIIIV(ME, 50, HOST, 1, {1, 0, 1})), Sent(TankKilled, EventInfo_II(HOST, ME)),
                 Sent(StartBurstFire, EventInfo_II(HOST, 1)), Sent(StopBurstFire, EventInfo_II(HOST, 1)),
                 Sent(ItemTaken, EventInfo_III(1, ME, 5)), Sent(TryingTakeItem, EventInfo_II(1, HOST)),
                 Sent(TankEffectApply, EventInfo_IE(HOST, {})), Sent(TankEffectRequest, EventInfo_IE(ME, {})),
                 Sent(ConsumableUsed, EventInfo_II(HOST, 1)), Sent(TakeYourTeamId, EventInfo_I(1)),
                 Sent(GoldRushPlayerStakes, EventInfo_I(5)), Sent(SpawnPointResponse, EventInfo_I(1)),
                 Sent(BattleChatCommand, EventInfo_U(Array{HOST, 1, ME})), Sent(TankOutOfTime, EventInfo_I(HOST)),
                 Sent(StartHandAnimation, EventInfo_IIB(1, HOST, true))});
}

std::string LifeOfASoldier() {
    const auto call = [](const char* method, Array arguments) {
        return Raised(event::REMOTE_CALL, RemoteCall{HOSTS_SOLDIER, method, std::move(arguments)}.ToValue());
    };
    Array streams = StreamUpdates::Begin(1);
    StreamUpdates::Add(streams, HOSTS_SOLDIER, 0, {glm::vec3(1), glm::quat(1, 0, 0, 0), 1.f});
    return Seed({Raised(event::STREAMS, streams), call("Run", {1.f, 0.f}), call("UpdateAnimatorParams", {1, 1.f, true}),
                 call("Reload", {}), call("Punch", {1}), call("ToggleInvulnerability", {true}),
                 call("CountKillAssist", {ME}), call("OnExplosionHit", {ME, 10, glm::vec3(1)}), call("Death", {HOST}),
                 call("Respawn", {glm::vec3(1), glm::quat(1, 0, 0, 0), true, false, HOST}),
                 Share(EventData{
                     event::PROPERTIES_CHANGED,
                     0,
                     {{parameter::ACTOR, HOST},
                      {parameter::PROPERTIES, Table{{"hl", 5}, {"sp", 2.f}, {"sc", 7}, {"st", std::string("{}")}}}}}),
                 Share(EventData{event::PROPERTIES_CHANGED,
                                 0,
                                 {{parameter::ACTOR, THE_ROOM},
                                  {parameter::PROPERTIES, Table{{"btsc901", 5}, {"btst901", std::string("{}")}}}}})});
}

/// The player, in the room of a host who is its master.
struct HostedBattle : Battle {
    HostedBattle() : Battle(Mode::Deathmatch, Start::InHangar) {
        Guest& host = AddHost();
        Enter();
        Spawn(host, Describe(host));
        RunUntil([] { return BattleController::FindVehicle(HOST) != nullptr; }, 5);
    }
    bool IsUnderWay() { return Client().InRoom() && BattleController::Instance && BattleController::MyVehicle(); }
};

}  // namespace

FUZZ(BattlePeers, Events, BattleEvents(), LifeOfASoldier()) {
    std::vector<realtime::Message> messages;
    try {
        messages = DeserializeMessageArray(Bytes(input.begin(), input.end())).value_or(messages);
    } catch (const UnreadableBytes&) {
        return;
    }

    static auto battle = std::make_unique<HostedBattle>();
    if (!battle->IsUnderWay()) {
        battle.reset();
        battle = std::make_unique<HostedBattle>();
    }
    for (realtime::Message& message : messages) {
        auto* event = std::get_if<EventData>(&message);
        const bool isByServer =
            event && event->code >= event::PLAYER_ENTERED && event->code != event::PROPERTIES_CHANGED;
        if (!event || isByServer || event->code == event::CLOSE_CONNECTION) continue;
        event->sender = HOST;
        battle->Client().OnEvent(std::move(*event));
    }
    battle->RunFrames(2);
    battle->log.clear();
    for (const auto& [playerId, unit] : *BattleController::allVehicles)
        if (unit) EXPECT_TRUE(engine::IsFinite(unit->Position())) << playerId;
}
