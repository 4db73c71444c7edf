#include "backend/UnitRecords.h"
#include "backend/paths/Paths.h"
#include "backend/rewards/DailyTasks.h"
#include "game/common/prices/ShopPrices.h"

namespace backend {

using engine::Json;

namespace {

void Install(Call& call, const RentedKind& kind, std::optional<std::int64_t> alwaysAllowed) {
    Json& unit = OwnedUnit(call, call.Number("tankId"));
    const std::int64_t itemId = call.Number(kind.installed);
    if (itemId != alwaysAllowed && FindById(unit[kind.owned], itemId).IsNull())
        RefuseAsInvalid("The unit does not own this item");
    unit.Set(kind.installed, itemId);
    call.TellProfile("Rozar");
}

void Rent(Call& call, const RentedKind& kind, const char* list, const char* offers, const char* taskAction) {
    const std::int64_t unitId = call.Number("tankId");
    Json& unit = OwnedUnit(call, unitId);
    const std::int64_t itemId = call.Number(kind.installed);
    const Json& catalogue = call.world.options["TanksData"];
    const Json& item = FindById(catalogue[list], itemId);
    if (item.IsNull() || IsSet(item["hidden"]) || IsSet(item["special"])) RefuseAsInvalid("This item is not on sale");
    if (!IsOpenTo(call, item)) RefuseAsInvalid("The player lacks the level or the VIP status for this item");
    const std::int64_t group = FindById(catalogue["tanks"], unitId)["tankGroup"].IntegerOr(0);
    const Json price = ShopPrices::OfBodykit(item, group, call.world.sales.DiscountOn(call, offers, itemId));
    if (price.IsNull()) RefuseAsInvalid("This item has no price for the unit");

    const bool isOwnedForGood = FindById(unit[kind.owned], itemId)["lifetime"].DoubleOr(0) >= UNLIMITED_HOURS;
    if (isOwnedForGood) return Install(call, kind, {});  // there is no rent to lengthen, so nothing to pay

    call.purse.ChargeOrder(price);
    CountPurchaseForTasks(call, taskAction);
    GrantRent(call, unit, kind, itemId, item["lifetime"].DoubleOr(0));
    unit.Set(kind.installed, itemId);
    call.TellProfile("Rozar");
}

/// The standard weapon is free and lasts for good. It is listed once, and displaces no installed weapon.
void BuyWeapon(Call& call) {
    Json& unit = OwnedUnit(call, call.Number("tankId"));
    if (call.Number("decalId") != STANDARD_WEAPON) return Rent(call, WEAPONS, "decals", "DecalOffers", "buyDecal");
    GrantRent(call, unit, WEAPONS, STANDARD_WEAPON, UNLIMITED_HOURS);
    if (FindById(unit["ownedDecals"], unit["decalId"]).IsNull()) unit.Set("decalId", STANDARD_WEAPON);
    call.TellProfile("Rozar");
}

}  // namespace

void AddBodykitPaths(Paths& paths) {
    paths["/shop/buyCamouflage"] = [](Call& call) {
        Rent(call, PATTERNS, "patterns", "PatternOffers", "buyCamouflage");
    };
    paths["/shop/buyDecal"] = BuyWeapon;
    paths["/shop/installCamouflage"] = [](Call& call) { Install(call, PATTERNS, {}); };
    paths["/shop/installDecal"] = [](Call& call) { Install(call, WEAPONS, STANDARD_WEAPON); };
}

}  // namespace backend
