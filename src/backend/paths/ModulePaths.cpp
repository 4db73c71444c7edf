/*
 * Sells the next level of a unit's module and delivers it, either after its time or sooner for a
 * price. BuyModule charges silver and notes the module and its ready time in the unit's record,
 * and DeliverModule later confirms the delivery and clears that time. A unit awaits one module at
 * a time, which is why the record needs only one pair of fields for it.
 */
#include <cmath>

#include "backend/UnitRecords.h"
#include "backend/paths/Paths.h"
#include "backend/rewards/DailyTasks.h"
#include "backend/rewards/VideoRewards.h"
#include "game/common/prices/ModulePrices.h"

namespace backend {

using engine::Json;

namespace {

constexpr double MINUTE = 60;

/// How the catalogue's keys begin for each module.
const std::map<std::string, std::string> KEY_STEMS{
    {"Cannon", "cannon"}, {"Reloader", "reloader"}, {"Armor", "armor"}, {"Engine", "engine"}, {"Tracks", "tracks"}};

const Json& ModuleCatalogue(Call& call) { return call.world.options["TanksData"]["modules"][0uz]; }

void BuyModule(Call& call) {
    const std::int64_t unitId = call.Number("tankId");
    Json& unit = OwnedUnit(call, unitId);
    const std::string name = call.Text("module");
    const auto stem = KEY_STEMS.find(name);
    // The name comes from the client and also becomes a key in the profile, so only the names of
    // the table pass. The lines below use the entry found without a further check.
    if (stem == KEY_STEMS.end()) RefuseAsInvalid("There is no such module");
    if (AwaitedModule(unit)) RefuseAsInvalid("Another module is on its way");
    // The level owned so far, 0 if there is none. With level 2 and 5 upgrades the order is for
    // level 3, and with level 5 it is refused.
    const int level = int(unit["moduleLevels"][name].IntegerOr(0));
    const Json& upgrades = FindById(call.world.options["TanksData"]["tanks"], unitId)[stem->second + "Upgrades"];
    if (level >= std::ssize(upgrades.Items())) RefuseAsInvalid("The module has its highest level");
    // The client may send the level it has shown. If the module has moved on since, the price
    // would be another one, so the order is refused before the charge.
    if (!call.Text("level").empty() && call.Number("level") != level + 1)
        throw Refusal(Error::SHOP_PRICE_CHANGED, "The player was shown another level");

    const Json& info = ModuleCatalogue(call)[stem->second + "Info"];
    const auto silver =
        ModulePrices::OfLevel(Numbers(info["prices"]), float(info["priceRatio"].DoubleOr(0)), level + 1);
    if (!silver) RefuseAsInvalid("The catalogue has no price for this");
    call.purse.ChargeOrder(Json::Object({{"value", *silver}, {"currency", "Silver"}}));
    // The delivery time is asked for with the present level, whereas the price above is asked for
    // with the next one.
    const float minutes = ModulePrices::DeliveryMinutes(Numbers(ModuleCatalogue(call)["inventionTime"]), level);
    CountPurchaseForTasks(call, "buyModule");
    unit.Set("awaitedModule", name);
    unit.Set("moduleReadyTime", call.world.calendar.GameTimeStamp() + std::llround(minutes * MINUTE));
    call.TellProfile("Rozar");
    TellVideoOffers(call);
}

/// A delivery that time has completed still has its ready time, and is confirmed for nothing.
void DeliverModule(Call& call) {
    Json& unit = OwnedUnit(call, call.Number("tankId"));
    const double readyTime = unit["moduleReadyTime"].DoubleOr(0);
    // AwaitedModule tells whether the delivery is still running, and only then is haste charged.
    // With a ready time of 1000 at 940, the 60 seconds left are paid for.
    if (AwaitedModule(unit)) {
        const Json& modules = ModuleCatalogue(call);
        call.purse.ChargeForHaste(readyTime - double(call.world.calendar.GameTimeStamp()), [&](float minutesLeft) {
            return ModulePrices::OfQuickDelivery(Numbers(modules["inventionTime"]), Numbers(modules["speedupPrices"]),
                                                 minutesLeft);
        });
        ReceiveModule(unit);
    } else if (readyTime == 0) {
        RefuseAsInvalid("No module is on its way");
    }
    // Without this reset a module could be confirmed again and again. With 0, the next request
    // without a new order is refused.
    unit.Set("moduleReadyTime", 0);
    call.TellProfile("Rozar");
}

}  // namespace

void AddModulePaths(Paths& paths) {
    paths["/shop/buyModule"] = BuyModule;
    paths["/shop/deliverModule"] = DeliverModule;
}

}  // namespace backend
