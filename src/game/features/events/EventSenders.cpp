#include "game/features/events/EventSenders.h"

#include "game/features/events/EventPayloads.h"
#include "game/features/wire/TankData.h"

namespace {
bool Anybody(const EventInfo&, EventSender) { return true; }

bool MasterOnly(const EventInfo&, EventSender sender) { return sender.isMaster; }

/// The payload is the sender's own player id.
bool InOwnName(const EventInfo& payload, EventSender sender) {
    const auto* player = dynamic_cast<const EventInfo_I*>(&payload);
    return player && player->int1 == sender.actorNumber;
}

/// The payload begins with the description of the sender's own unit.
bool AboutOwnUnit(const EventInfo& payload, EventSender sender) {
    const auto* list = dynamic_cast<const EventInfo_U*>(&payload);
    const TankData* unit = list && list->Length() > 0 ? (*list)[0].As<TankData>() : nullptr;
    return unit && unit->playerId == sender.actorNumber;
}

struct Rule {
    EventId id;
    bool (*allows)(const EventInfo& payload, EventSender sender);
};

/// Every event that travels between players.
constexpr Rule RULES[] = {
    {EventId::MasterDisconnectAnswer, Anybody},  // a leaving master is answered by his successor
    {EventId::MassRespawn, Anybody},
    {EventId::DestroyAllConsumableObjects, Anybody},
    {EventId::TankOutOfTime, InOwnName},
    {EventId::PlayerKickout, InOwnName},
    {EventId::TakeYourTeamId, MasterOnly},
    {EventId::GoldRushPlayerStakes, Anybody},
    {EventId::NormalDisconnectNotice, InOwnName},
    {EventId::TeamWin, Anybody},
    {EventId::SpawnPointResponse, Anybody},  // in a deathmatch every player answers
    {EventId::TankKilled, Anybody},
    {EventId::TryingTakeItem, Anybody},
    {EventId::TankEffectCancelled, Anybody},
    {EventId::StartBurstFire, Anybody},
    {EventId::StopBurstFire, Anybody},
    {EventId::ConsumableUsed, Anybody},
    {EventId::TankKilledInfo, Anybody},
    {EventId::BotConsumableUsed, Anybody},
    {EventId::DestroyThisGameObject, Anybody},
    {EventId::ItemTaken, MasterOnly},
    {EventId::TankEffectApply, Anybody},
    {EventId::TankEffectRequest, Anybody},
    {EventId::ShellHit, Anybody},
    {EventId::FirstRequestToMaster, AboutOwnUnit},
    {EventId::BattleChatCommand, Anybody},
    {EventId::StartHandAnimation, Anybody},
};
}  // namespace

bool MayPeerSend(EventId id, const EventInfo& payload, EventSender sender) {
    const Rule* rule = std::ranges::find(RULES, id, &Rule::id);
    return rule != std::end(RULES) && rule->allows(payload, sender);
}
