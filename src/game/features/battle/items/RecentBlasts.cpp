#include "game/features/battle/items/RecentBlasts.h"

#include "game/features/battle/core/BattleController.h"
#include "game/features/battle/items/Landmine.h"
#include "game/features/battle/units/VehicleController.h"
#include "game/features/battle/units/effects/EffectParameters.h"
#include "game/features/matchmaking/IBotRoster.h"
#include "game/state/catalogue/consumables/ConsumableInfo.h"
#include "realtime/objects/NetworkView.h"

using Novaru::Core::Consumables::Common::DamageCalcContext;

namespace {
/// A hit may come so much later than the blast, since an interrupted line delivers all at once.
constexpr double LATEST_SECONDS = 15;
/// On a bad line the victim, and the copy of a grenade, are elsewhere than on the screen of the item's owner.
constexpr float DISTANCE_BY_LAG = 10;
/// The owner may know an earlier armor of the victim.
constexpr float DAMAGE_BY_LAG = 1.5f;
}  // namespace

void RecentBlasts::Note(const Landmine& item) {
    if (item.IsSetUp() && !item.IsMine() && item.OwnerUnit()) Refresh(item);
}

/// Adds the item, or brings its place up to date.
void RecentBlasts::Refresh(const Landmine& item) {
    const auto& view = *item.Owner().Get<realtime::NetworkView>();
    const double now = engine::Time().real;
    std::erase_if(*_items, [&](const Item& old) { return now - old.time > LATEST_SECONDS; });
    auto found = std::ranges::find(*_items, view.ViewId(), &Item::viewId);
    if (found == _items->end())
        found = _items->insert(found, {.viewId = view.ViewId(), .creator = view.CreatorActorNumber()});
    found->isBots = IBotRoster::IsBotId(item.OwnerID());
    found->position = item.Owner().WorldPosition();
    found->consumable = std::make_shared<ConsumableInfo>(item.GetCounsumableInfo());
    found->time = now;
}

bool RecentBlasts::Explain(const VehicleController& victim, int damage, EventSender sender) {
    for (const Landmine* item : engine::Scenes::Current().FindAll<Landmine>()) Note(*item);
    for (Item& item : *_items) {
        const bool isSenders = item.creator == sender.actorNumber || (item.isBots && sender.isMaster);
        if (isSenders && item.Reaches(victim, damage) && item.victims.insert(victim.PlayerId()).second) return true;
    }
    return false;
}

bool RecentBlasts::Item::Reaches(const VehicleController& victim, int damage) const {
    if (glm::distance(position, victim.Position()) > consumable->radius + DISTANCE_BY_LAG) return false;
    // Where the damage follows from the owner's figures, which he publishes himself, the victim's armor is the limit.
    if (consumable->powerContext != DamageCalcContext::Target) return damage <= victim.MaxArmor();
    const float armor = EffectParameters::GetParameterForCalc(victim, consumable->powerParameter);
    return float(damage) <= armor * consumable->powerValue * DAMAGE_BY_LAG;
}
