/*
 * Sells consumables from the catalogue, except those that are unknown, hidden or kept for VIP
 * players.
 */
#include "backend/paths/Paths.h"

namespace backend {

using namespace engine;

namespace {

void BuyConsumable(Call& call) {
    const std::int64_t id = call.Number("consumableId");
    const Json& consumable = FindById(call.world.options["TanksData"]["consumables"], id);
    if (consumable.IsNull() || consumable["isHidden"] == true)
        throw Refusal(Error::CONSUMABLE_NOT_FOUND, "No such consumable is on sale");
    if (consumable["isVip"] == true && !call.purse.IsVip())
        throw Refusal(Error::CANT_INSTALL_CONSUMABLE, "Only for VIP players");

    // The charge comes first, so a refused payment adds nothing. One purchase gives countToBuy
    // pieces, and the price is for all of them together.
    call.purse.ChargeOrder(consumable["price"], call.purse.PriceMultiplier());
    call.purse.AddConsumable(id, consumable["countToBuy"].AsInteger());
}

}  // namespace

void AddConsumablePaths(Paths& paths) { paths["/shop/buyConsumable"] = BuyConsumable; }

}  // namespace backend
