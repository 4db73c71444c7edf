#include "backend/UnitRecords.h"
#include "backend/paths/Paths.h"
#include "backend/rewards/VideoRewards.h"
#include "game/common/prices/ShopPrices.h"

namespace backend {

using namespace engine;

namespace {

void RequireOnSale(Call& call, std::int64_t unitId, const Json& unit) {
    if (call.Player().profile["Rozar"].Has(std::to_string(unitId))) RefuseAsInvalid("The player owns this unit");
    if (IsSet(unit["hidden"]) || IsSet(unit["special"]) || IsSet(unit["comingSoon"]))
        RefuseAsInvalid("This unit is not on sale");
    if (IsSet(unit["vip"])) {
        if (!call.purse.IsVip()) RefuseAsInvalid("Only for VIP players");
    } else if (call.purse.Level() < unit["availabilityLevel"].IntegerOr(0)) {
        RefuseAsInvalid("The player's level is too low");
    }
}

/// A VIP may buy a VIP unit below its level, but gets no offer for it.
int DiscountOn(Call& call, std::int64_t unitId, const Json& unit) {
    if (unitId == Discounts::FREE_UNIT_ID || call.purse.Level() < unit["availabilityLevel"].IntegerOr(0)) return 0;
    return call.world.sales.DiscountOn(call, "TankOffers", unitId);
}

void BuyUnit(Call& call) {
    const std::int64_t unitId = call.Number("tankId");
    const Json& catalogue = call.world.options["TanksData"];
    const Json& unit = FindById(catalogue["tanks"], unitId);
    if (unit.IsNull()) throw Refusal(Error::PLAYER_TANK_NOT_FOUND, "There is no such unit");
    RequireOnSale(call, unitId, unit);
    const Json price = ShopPrices::OfUnit(catalogue, unitId, DiscountOn(call, unitId, unit));
    if (price.IsNull()) RefuseAsInvalid("This unit has no price");
    call.purse.ChargeOrder(price);

    AddUnit(call, unitId);
}

void InstallUnit(Call& call) {
    const std::int64_t unitId = call.Number("tankId");
    OwnedUnit(call, unitId);
    call.ChangeProfile("CurrentTank", unitId);
    call.TellProfile("Rozar");  // the client follows the current unit only when it is told of the units
    TellVideoOffers(call);
}

}  // namespace

void AddUnitPaths(Paths& paths) {
    paths["/shop/buyTank"] = BuyUnit;
    paths["/shop/installTank"] = InstallUnit;
}

}  // namespace backend
