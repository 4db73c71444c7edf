#include "game/features/events/EventSenders.h"

#include "game/features/events/EventPayloads.h"
#include "game/features/matchmaking/IBotRoster.h"
#include "game/features/wire/TankData.h"

namespace {
bool Anybody(const EventInfo&, EventSender) { return true; }

bool MasterOnly(const EventInfo&, EventSender sender) { return sender.isMaster; }

/// The payload is the sender's own player id.
bool InOwnName(const EventInfo& payload, EventSender sender) {
    const auto* player = dynamic_cast<const EventInfo_I*>(&payload);
    return player && player->int1 == sender.actorNumber;
}

/// The payload is a list that begins with the sender's own player id.
bool SignedBySender(const EventInfo& payload, EventSender sender) {
    const auto* list = dynamic_cast<const EventInfo_U*>(&payload);
    const int* playerId = list && list->Length() > 0 ? (*list)[0].As<int>() : nullptr;
    return playerId && *playerId == sender.actorNumber;
}

/// The payload begins with the description of the sender's own unit.
bool AboutOwnUnit(const EventInfo& payload, EventSender sender) {
    const auto* list = dynamic_cast<const EventInfo_U*>(&payload);
    const TankData* unit = list && list->Length() > 0 ? (*list)[0].As<TankData>() : nullptr;
    return unit && unit->playerId == sender.actorNumber;
}

/// The attacker's client sends the hit. Hits by mines and grenades may come from any client: their owner computes them,
/// but the player who shot them is the attacker.
bool AttackersOwner(const EventInfo& payload, EventSender sender) {
    constexpr int LANDMINE = 4, GRENADE = 5;
    const auto* hit = dynamic_cast<const EventInfo_IIIIV*>(&payload);
    if (!hit) return false;
    if (hit->int4 == LANDMINE || hit->int4 == GRENADE) return true;
    return IBotRoster::IsBotId(hit->int3) ? sender.isMaster : hit->int3 == sender.actorNumber;
}

template <class Payload> const Payload* PayloadWith(int Payload::*, const EventInfo& payload) {
    return dynamic_cast<const Payload*>(&payload);
}

/// The payload's field `PlayerId` names a unit of the sender: his own or, if he is the master, a bot.
template <auto PlayerId> bool ByUnitsOwner(const EventInfo& payload, EventSender sender) {
    const auto* about = PayloadWith(PlayerId, payload);
    return about && (IBotRoster::IsBotId(about->*PlayerId) ? sender.isMaster : about->*PlayerId == sender.actorNumber);
}

struct Rule {
    EventId id;
    bool (*allows)(const EventInfo& payload, EventSender sender);
};

/// Every event that travels between players.
constexpr Rule RULES[] = {
    {EventId::MasterDisconnectAnswer, Anybody},  // a leaving master is answered by his successor
    {EventId::MassRespawn, Anybody},             // TeamRounds checks this, the next one and TeamWin
    {EventId::DestroyAllConsumableObjects, Anybody},
    {EventId::TankOutOfTime, InOwnName},
    {EventId::PlayerKickout, InOwnName},
    {EventId::TakeYourTeamId, MasterOnly},
    {EventId::GoldRushPlayerStakes, Anybody},
    {EventId::NormalDisconnectNotice, InOwnName},
    {EventId::TeamWin, Anybody},
    {EventId::SpawnPointResponse, Anybody},  // in a deathmatch every player answers
    {EventId::TankKilled, ByUnitsOwner<&EventInfo_II::int1>},
    {EventId::TryingTakeItem, ByUnitsOwner<&EventInfo_II::int2>},
    {EventId::TankEffectCancelled, ByUnitsOwner<&EventInfo_II::int1>},
    {EventId::StartBurstFire, ByUnitsOwner<&EventInfo_II::int1>},
    {EventId::StopBurstFire, ByUnitsOwner<&EventInfo_II::int1>},
    {EventId::ConsumableUsed, ByUnitsOwner<&EventInfo_II::int1>},
    {EventId::TankKilledInfo, ByUnitsOwner<&EventInfo_II::int1>},
    {EventId::BotConsumableUsed, Anybody},
    {EventId::DestroyThisGameObject, ByUnitsOwner<&EventInfo_II::int2>},
    {EventId::ItemTaken, MasterOnly},
    {EventId::TankEffectApply, ByUnitsOwner<&EventInfo_IE::int1>},
    {EventId::TankEffectRequest, Anybody},  // BattleEffects checks it against the catalogue
    {EventId::ShellHit, AttackersOwner},
    {EventId::FirstRequestToMaster, AboutOwnUnit},
    {EventId::BattleChatCommand, SignedBySender},
    {EventId::StartHandAnimation, ByUnitsOwner<&EventInfo_IIB::int2>},
};
}  // namespace

bool MayPeerSend(EventId id, const EventInfo& payload, EventSender sender) {
    const Rule* rule = std::ranges::find(RULES, id, &Rule::id);
    return rule != std::end(RULES) && rule->allows(payload, sender);
}
