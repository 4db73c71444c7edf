#include <algorithm>

#include "backend/Goods.h"
#include "backend/Kits.h"
#include "backend/paths/Paths.h"
#include "backend/rewards/DailyTasks.h"
#include "platform/store/StandInToken.h"

namespace backend {

using engine::Json;

namespace {

constexpr const char* OWN_MARKET = "ruStore";
constexpr const char* MARKETS[] = {"google", "appstore", "appstore_mac", "winstore", "amazon", "udp", OWN_MARKET};
constexpr std::int64_t GOLD_FOR_FULL_TANK = 3;

/// The product that a store sells under this id: by its alias there, or without one by its own id. Null if none.
const Json& FindProduct(const Call& call, const Json& market, const std::string& storeId) {
    const Json& products = call.world.options["DonateCatalog"];
    const auto found = std::ranges::find_if(products.Items(), [&](const Json& product) {
        const Json& alias = FindById(product["aliases"], market, "market")["alias"];
        return alias.StringOr(product["id"].StringOr("")) == storeId;
    });
    return products[std::size_t(found - products.Items().begin())];
}

/// A player who was a VIP when paying gets the longer time of a renewal.
std::int64_t VipSecondsOf(Call& call, const Json& product, std::int64_t paidAt) {
    const std::int64_t regular = product["vipSeconds"].IntegerOr(0);
    if (call.Player().profile["VipExpiration"].IntegerOr(0) <= paidAt) return regular;
    return call.world.options["VIPRenewal"]["items"][product["id"].AsString()].IntegerOr(regular);
}

/// Gives what the product brought at the time of payment; false if it is not sold.
bool Deliver(Call& call, const Json& product, std::int64_t paidAt) {
    const auto offer = call.world.sales.TakeOffer(call, product, paidAt);
    const std::int64_t amount = offer.value_or(product["price"]["value"].IntegerOr(0));
    if (product["type"] == "Gold") Give(call, {.gold = amount});
    else if (product["type"] == "Silver") Give(call, {.silver = amount});
    else if (product["type"] == "Vip") Give(call, {.vipSeconds = offer.value_or(VipSecondsOf(call, product, paidAt))});
    else return DeliverKit(call, product["id"].AsString());
    return true;
}

/// The client that sends a token again may have missed the first answer.
void TellPresentValues(Call& call) {
    for (const char* member :
         {"Gold", "Silver", "Fuel", "MaxFuel", "LastVisit", "VipExpiration", "IsPlayerVip",
          "IsGoldDiscountLimitReached", "IsSilverDiscountLimitReached", "IsVipDiscountLimitReached"})
        if (call.Player().profile.Has(member)) call.TellProfile(member);
}

bool TakePayment(Call& call, const Json& product, const std::string& tokenText) {
    Account& player = call.Player();
    const auto token = platform::StandInToken::Parse(tokenText);
    if (!token || token->productId != call.Text("itemId") || product.IsNull()) return false;

    if (const auto payer = call.world.payments.FindPayer(tokenText)) {
        if (payer != player.playerId) return false;
        TellPresentValues(call);
    } else {
        const std::int64_t paidAt = std::clamp<std::int64_t>(token->paidAt, 0, call.world.calendar.UnixTime());
        if (!call.world.acceptsStandInStore || !Deliver(call, product, paidAt)) return false;
        call.world.payments.Keep(tokenText, player.playerId, product["id"].AsString(), paidAt);
    }
    call.world.players.RequireProfileReload(player.playerId);  // a client takes its kits only with a whole profile
    return true;
}

/// A bad payment gets 0 and no error, which the client would retry for a day.
void ValidatePurchase(Call& call) {
    const Json& product = FindProduct(call, OWN_MARKET, call.Text("itemId"));
    call.answer.Set("payment", TakePayment(call, product, call.Text("purchaseToken")) ? 1 : 0);
}

/// The store-neutral form, whose receipt has the token as its "Payload".
void ValidateReceipt(Call& call) {
    constexpr std::size_t LONGEST_RECEIPT = 16 << 10;
    Json product;
    for (const char* market : MARKETS)
        if (product.IsNull()) product = FindProduct(call, market, call.Text("itemId"));
    const Json receipt = Json::TryParse(call.Text("receipt").substr(0, LONGEST_RECEIPT)).value_or(Json());
    call.answer.Set("payment", TakePayment(call, product, receipt["Payload"].StringOr("")) ? 1 : 0);
}

void BuyFullFuel(Call& call) {
    Purse& purse = call.purse;
    if (purse.Fuel() < purse.TankSize()) {
        purse.ChargeOrder(Json::Object({{"currency", "Gold"}, {"value", GOLD_FOR_FULL_TANK}}), purse.PriceMultiplier());
        CountPurchaseForTasks(call, "buyFuel");
    }
    purse.AddFuel(purse.TankSize());
}

}  // namespace

void AddBankPaths(Paths& paths) {
    paths["/billing/rustore/purchase/validate"] = ValidatePurchase;
    for (const std::string market : MARKETS) paths["/billing/" + market + "/"] = ValidateReceipt;
    paths["/shop/buyFullFuel"] = BuyFullFuel;
}

}  // namespace backend
