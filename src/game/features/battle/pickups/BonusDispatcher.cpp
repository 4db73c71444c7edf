/*
 * Decides what a destroyed vehicle leaves behind and who gets it. The room's master draws the
 * drops, creates them as room objects, answers requests to take them and sends out the grants.
 * Each client keeps a list of the pick-ups present and another of those its player has touched,
 * against which it checks the grants it receives. A client that becomes the master first clears
 * the room of leftovers and then takes over these duties.
 */
#include "game/features/battle/pickups/BonusDispatcher.h"

#include <fmt/chrono.h>

#include "game/common/logging/Log.h"
#include "game/common/random/RandomTools.h"
#include "game/common/scene/MiscToolsCommon.h"
#include "game/features/battle/core/BattleController.h"
#include "game/features/battle/core/StaticContainer.h"
#include "game/features/battle/pickups/BonusItem.h"
#include "game/features/battle/pickups/GoldRush.h"
#include "game/features/battle/units/VehicleController.h"
#include "game/features/events/Dispatcher.h"
#include "game/features/matchmaking/IBotRoster.h"
#include "game/features/matchmaking/RoomProperties.h"
#include "game/state/config/GameData.h"
#include "game/state/config/rules/BonusRules.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/state/project/GameManager.h"
#include "platform/Build.h"
#include "realtime/Client.h"
#include "realtime/objects/NetworkObjects.h"

using namespace engine;
using Novaru::Core::Analysis::Log;
using Novaru::Core::Enums::BonusType;

COMPONENT(BonusDispatcher);

namespace {
constexpr int EXPERIENCE_STEP = 5, SILVER_STEP = 20;
/// Another player states his own armor; this keeps the sums of the rewards from overflowing.
constexpr float LARGEST_REWARD = 1e6f;
/// Runs before all handlers that take a pick-up, so that it can cancel it.
constexpr int GRANT_CHECK_PRIORITY = 0;
constexpr glm::vec3 DROP_OFFSET{0, .5f, 0}, WARM_UP_POSITION{10000};
constexpr std::string_view WARM_UP_TEMPLATES[] = {"Bonus_Gold",   "Bonus_Silver", "Bonus_Experience",
                                                  "Bonus_Health", "Bonus_Fuel",   "Bonus_Reload"};

// An amount below 1 means that nothing falls.
struct Drop {
    std::string_view name;
    int amount;
};

// The divider is held at 1 or more, so it can only lower a reward: a value of 1000 with a divider
// of 4 gives 250, with one of .5 it stays 1000. Without a table of amounts nothing is divided.
int Reward(float value, const VehicleController& victim, int groupDelta, BonusType type, bool instant, int step) {
    const auto& amounts = GameData::Instance->bonuses.BonusAmountsData;
    const float divider = amounts ? amounts->GetDividerValue(groupDelta, type, victim.IsBot(), instant) : 1;
    // The cap must come before the conversion to a whole number, which a huge value would not fit.
    return MiscToolsCommon::Round(RoundToInt(std::min(value / std::max(divider, 1.f), LARGEST_REWARD)), step);
}

/// The higher the attacker's level, the rarer is gold.
Drop DrawDrop(const VehicleController& victim, const VehicleController& attacker) {
    const auto& chances = GameData::Instance->bonuses.BonusChancesData;
    const double level = attacker.Data().playerLevel;
    // With a goldChance of 1000, level 20 leaves 1000 - 400 = 600. Level 40 would give -600 and is
    // lifted to goldChanceMin.
    const int gold = Clamp(ToInt(chances.goldChance - level * level), chances.goldChanceMin, chances.goldChance);
    // Positive if the victim's group is the higher one.
    const int groupDelta = victim.VehicleGroup() - attacker.VehicleGroup();
    // The cases follow the order of the weights in this list; both must be changed together.
    switch (MiscToolsCommon::GetRandomIndex({gold, chances.silverChance, chances.experienceChance})) {
        case 0: return {"Bonus_Gold", 1};
        case 1: return {"Bonus_Silver", BonusDispatcher::SilverBonusAmount(victim, groupDelta)};
        default: return {"Bonus_Experience", BonusDispatcher::ExperienceBonusAmount(victim, attacker, false)};
    }
}
}  // namespace

void BonusDispatcher::OnWake() {
    if (Instance) Log::Error("There are more than one BonusDispatcher on the scene", Owner());
    Instance = this;
    Dispatcher::Subscribe(EventId::TankKilled, On<&BonusDispatcher::OnTankKilled>(this));
    Dispatcher::Subscribe(EventId::TryingTakeItem, On<&BonusDispatcher::OnItemTakenTry>(this));
    Dispatcher::Subscribe(EventId::ItemTaken, On<&BonusDispatcher::CheckGrant>(this), GRANT_CHECK_PRIORITY);
    Dispatcher::Subscribe(EventId::MainTankAppeared, On<&BonusDispatcher::OnMainTankAppeared>(this));
    Dispatcher::Subscribe(EventId::NowImMaster, On<&BonusDispatcher::OnImMaster>(this));
    Dispatcher::Subscribe(EventId::TroubleDisconnect, On<&BonusDispatcher::OnDisconnect>(this));
}

std::span<const Ref<BonusItem>> BonusDispatcher::BonusItems() {
    if (!Instance) return {};
    // The span looks into the live list, so it must not be kept while pick-ups are registered or
    // removed.
    return Instance->_bonusItems;
}

void BonusDispatcher::RegisterBonusItem(BonusItem& item) {
    if (Instance) Instance->_bonusItems.emplace_back(&item);
}

void BonusDispatcher::UnRegisterBonusItem(BonusItem& item) {
    if (!Instance) return;
    // Clears out entries whose pick-up is already gone, along with the given one.
    std::erase_if(Instance->_bonusItems, [&](const Ref<BonusItem>& each) { return !each || each.Get() == &item; });
}

void BonusDispatcher::AwaitGrant(BonusItem& item) {
    if (!Instance) return;
    auto& requested = Instance->_requestedItems;
    std::erase_if(requested, [](const Ref<BonusItem>& each) { return !each; });  // another player got them
    // A pick-up that is touched again before the answer arrives is not entered twice, because each
    // entry can later let one grant through.
    if (std::ranges::find(requested, &item, &Ref<BonusItem>::Get) == requested.end()) requested.emplace_back(&item);
}

Ref<SceneObject> BonusDispatcher::Create(std::string_view name, const glm::vec3& position, const BonusInfo& info) {
    // The info travels with the new object, so the amount, time and owner are fixed at its
    // creation.
    return _networkObjects->InstantiateRoomObject(fmt::format("{0}/{1}", GameManager::CurrentResourcesFolder(), name),
                                                  position, {1, 0, 0, 0}, {realtime::Custom{info}});
}

// ---- what the fallen drop

void BonusDispatcher::OnTankKilled(const KillEvent& kill) {
    GenerateKillBonus(BattleController::FindVehicle(kill.victimId), BattleController::FindVehicle(kill.killerId));
}

/// The master who is just leaving the room is still told of kills.
BonusDispatcher* BonusDispatcher::OfMaster() {
    const bool isMaster = Instance && Instance->_client->InRoom() && Instance->_client->IsMasterClient();
    return isMaster ? Instance.Get() : nullptr;
}

void BonusDispatcher::GenerateKillBonus(const VehicleController* victim, const VehicleController* attacker,
                                        glm::vec3 position) {
    BonusDispatcher* master = OfMaster();
    if (!master) return;
    if (!victim) return Log::Error("GenerateKillBonus(): no victim specified!");
    // A position of zero counts as not given, and the drop then falls half a metre above the
    // victim's own position.
    if (AreEqual(position, glm::vec3(0))) position = victim->Position() + DROP_OFFSET;
    // Stands before the test of the attacker, so the leader's pot falls even if no attacker is
    // known.
    if (victim->PlayerId() == GoldRush::Leader()) return DropPot(victim->PlayerId(), position);

    if (!attacker || master->_profileInfo->IsBattleTutorial()) return;  // nobody pays for the lessons
    const Drop drop = DrawDrop(*victim, *attacker);
    // This happens, for example, if experience is drawn for a vehicle that destroyed itself.
    if (drop.amount < 1) return;
    // The victim is kept as the owner, so that RecalcBonusValueForItem can later compare his clan
    // with the taker's.
    master->Create(drop.name, position,
                   {.amount = drop.amount, .appearanceTime = master->_client->Time(), .ownerId = victim->PlayerId()});
}

void BonusDispatcher::DropPot(int leaderId, glm::vec3 position) {
    BonusDispatcher* master = OfMaster();
    if (!master) return;
    // The leader is reset both here and in the room's properties, so that the two agree.
    GoldRush::SetLeader(0);
    master->_client->CurrentRoom()->SetCustomProperties({{RoomProperties::GOLD_LEADER, 0}});
    master->Create("Bonus_GoldRush", position,
                   {.amount = GoldRush::TotalStake(), .appearanceTime = master->_client->Time(), .ownerId = leaderId});
}

int BonusDispatcher::SilverBonusAmount(const VehicleController& victim, int groupDelta) {
    const auto& amounts = GameData::Instance->bonuses.BonusAmountsData;
    const float luck =
        amounts ? Random::Current().Range(amounts->minRandomCoefficient, amounts->maxRandomCoefficient) : 1;
    // The luck is applied before the divider: 2000 armor with a luck of 1.1 and a divider of 2
    // gives 1100. The minimum comes last, so neither the divider nor the rounding can push the
    // amount below it.
    return std::max(Reward(luck * float(victim.MaxArmor()), victim, groupDelta, BonusType::Silver, false, SILVER_STEP),
                    MIN_SILVER_AMOUNT);
}

int BonusDispatcher::ExperienceBonusAmount(const VehicleController& victim, const VehicleController& attacker,
                                           bool instant) {
    // Nobody earns experience by destroying himself.
    if (&victim == &attacker) return 0;
    const int experience = Reward(float(victim.MaxArmor()), victim, victim.VehicleGroup() - attacker.VehicleGroup(),
                                  BonusType::Experience, instant, EXPERIENCE_STEP);
    // Only an instant reward is reduced here. That of a drop is reduced when it is taken, since
    // the taker need not be the attacker; doing it here too would reduce it twice.
    if (!instant || !StaticContainer::AreClanmates(&victim, &attacker)) return experience;
    return ToInt(GameData::Instance->ClanmateScoreBonusRatio * float(experience));
}

// ---- taking

/// The first request that reaches the master wins.
void BonusDispatcher::OnItemTakenTry(const PickUpRequestEvent& request) {
    const auto view = _networkObjects->Find(request.viewId);
    BonusItem* item = view ? view->Owner().Get<BonusItem>() : nullptr;
    // A request is dropped without an answer if the pick-up is gone or taken, or if this client is
    // not the master.
    if (!item || item->IsTaken() || !_client->IsMasterClient()) return;
    // Marked before anything is sent, so that a second request arriving before the removal fails
    // the test above.
    item->SetIsTaken(true);

    using Target = Dispatcher::EventTargetType;
    const int takerId = request.playerId;
    // Type, amount and taker, in this order; CheckGrant reads the first and the third.
    const EventInfo_III grant(int(item->Type()), RecalcBonusValueForItem(*item, takerId), takerId);
    // A grant for a bot goes to the master, one for a player to that player's client.
    Dispatcher::Send(EventId::ItemTaken, grant, IBotRoster::IsBotId(takerId) ? Target::ToMaster : Target::ToSpecific,
                     takerId);
    item->RemoveFromRoom();
}

/// A master can give the player only what he has touched, and each pick-up once. It is destroyed after the grant.
void BonusDispatcher::CheckGrant(const EventInfo_III& grant) {
    // Only grants that come from another client and name this player are compared with the list.
    if (!Dispatcher::RemoteSender() || grant.int3 != BattleController::MyPlayerId()) return;
    // A grant names a type and no single pick-up, so the first touched one of that type stands for
    // it.
    const auto touched = std::ranges::find_if(
        _requestedItems, [&](const Ref<BonusItem>& item) { return item && int(item->Type()) == grant.int1; });
    if (touched == _requestedItems.end()) return grant.CancelForNextPriority();
    // Uses the entry up: two touched silver pick-ups allow two silver grants, and a third is
    // cancelled.
    _requestedItems.erase(touched);
}

/// Clanmates get less of what one of them has dropped.
int BonusDispatcher::RecalcBonusValueForItem(const BonusItem& item, int takerId) const {
    const BonusInfo& info = item.Info();
    const auto reduced = [&](float ratio, int step) {
        return MiscToolsCommon::Round(ToInt(ratio * float(info.amount)), step, true);
    };
    // The clan of the one who dropped it is compared with the taker's, whoever destroyed the
    // vehicle.
    if (!StaticContainer::AreClanmates(BattleController::FindVehicle(info.ownerId),
                                       BattleController::FindVehicle(takerId)))
        return info.amount;
    if (item.Type() == BonusType::Silver) return reduced(_gameData->ClanmateSilverBonusRatio, SILVER_STEP);
    if (item.Type() == BonusType::Experience) return reduced(_gameData->ClanmateScoreBonusRatio, EXPERIENCE_STEP);
    // Other types, gold among them, keep their full amount between clanmates too.
    return info.amount;
}

// ---- joining, and becoming the master

void BonusDispatcher::OnMainTankAppeared() {
    // The master must leave his pick-ups unmarked, because OnItemTakenTry refuses those that are
    // taken and he would then grant none of them.
    if (_client->IsMasterClient()) return;
    for (const Ref<BonusItem>& item : _bonusItems) item->SetIsTaken(true);
}

void BonusDispatcher::OnImMaster(bool isCreator) {
    if (platform::Build().isDebug)
        Log::Error(fmt::format("I'm MASTER! at time {} {:%F %T} {}", Time().scaled,
                               std::chrono::floor<std::chrono::seconds>(Now()), _client->Time()));
    CleanRoom();
    // Every client loads these templates now, far from the map, and not in the middle of a fight.
    for (std::string_view name : WARM_UP_TEMPLATES) Create(name, WARM_UP_POSITION, {.appearanceTime = _client->Time()});
    // Has to stay ahead of the next call, since it would also end any routine started there.
    StopAllRoutines();
    CheckRoomBonuses(isCreator);
}

/// Removes the pick-ups that the new master cannot see.
void BonusDispatcher::CleanRoom() {
    // Walks a copy, because a removal may unregister the pick-up and so change the list. Taken
    // ones go in any case; of the others only stale ones that do not belong to the map.
    for (const Ref<BonusItem>& item : std::vector(_bonusItems))
        if (item && (item->IsTaken() || (!item->IsMapBonus() && item->IsStale()))) item->RemoveFromRoom();
}
