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

namespace {
/// Gives a player in a battle those of the messages that `change` lets pass, and some time.
void TakeInBattle(std::string_view input, bool (*change)(realtime::Message& message)) {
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
        if (!change(message)) continue;
        if (auto* event = std::get_if<EventData>(&message)) battle->Client().OnEvent(std::move(*event));
        if (auto* answer = std::get_if<OperationResponse>(&message))
            battle->Client().OnOperationResponse(std::move(*answer));
    }
    battle->RunFrames(2);
    battle->log.clear();
    battle->errors.clear();
    if (!BattleController::Instance) return;
    for (const auto& [playerId, unit] : *BattleController::allVehicles)
        if (unit) EXPECT_TRUE(engine::IsFinite(unit->Position())) << playerId;
}

std::string WhatOnlyAServerSends() {
    const Table player{{property::NICKNAME, std::string("Eve")}, {property::USER_ID, std::string("9")}, {"hl", 5}};
    const Table room{{property::IS_OPEN, false}, {property::MAX_PLAYERS, 3}, {"mp", 701}, {"ct", 5.}, {"stake", 7}};
    const auto change = [](int actor, Table properties) {
        return Share(EventData{
            event::PROPERTIES_CHANGED, 0, {{parameter::ACTOR, actor}, {parameter::PROPERTIES, std::move(properties)}}});
    };
    return Seed(
        {Share(EventData{event::PLAYER_ENTERED, 3, {{parameter::PLAYER_PROPERTIES, player}}}), change(3, player),
         change(THE_ROOM, room), Share(EventData{event::MASTER_SWITCHED, 0, {{parameter::MASTER, ME}}}),
         Share(OperationResponse{operation::SET_PROPERTIES, result::NOT_ALLOWED}),
         Share(OperationResponse{operation::PING, result::OK, {}, {}}),
         Share(EventData{event::PLAYER_LEFT, HOST, {{parameter::MASTER, ME}}}),
         Share(EventData{
             event::ROOM_LIST_UPDATE, 0, {{parameter::ROOMS, Table{{"arena", Table{{property::PLAYER_COUNT, 1}}}}}}})});
}
}  // namespace

FUZZ(BattlePeers, Events, BattleEvents(), LifeOfASoldier()) {
    TakeInBattle(input, [](realtime::Message& message) {
        auto* event = std::get_if<EventData>(&message);
        const bool isByServer =
            event && event->code >= event::PLAYER_ENTERED && event->code != event::PROPERTIES_CHANGED;
        if (!event || isByServer || event->code == event::CLOSE_CONNECTION) return false;
        event->sender = HOST;
        return true;
    });
}

// A friend's server need not be ours.
FUZZ(BattlePeers, Server, WhatOnlyAServerSends(), BattleEvents(), LifeOfASoldier()) {
    TakeInBattle(input, [](realtime::Message&) { return true; });
}
