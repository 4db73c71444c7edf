#include "backend/Kits.h"

#include <algorithm>

#include "backend/Call.h"
#include "backend/Days.h"
#include "backend/Goods.h"
#include "game/common/localization/LocalizationLanguage.h"

namespace backend {

using engine::Json;
using Novaru::Core::Localization::Common::LocalizationLanguage;

namespace {

constexpr const char* GOLD_KIT = "novaru.gold_kit";
constexpr const char* NO_TEXT = "default";
/// The newbie kits for which the client has pages.
constexpr const char* NEWBIE_KITS[] = {"novaru.vip_kit", GOLD_KIT, "novaru.vehicle_kit"};

const Json& Rules(const Call& call) { return call.world.options["Kits"]; }

/// The profile's record, for reading and for changing.
Json& SalesOf(Call& call) {
    Json& profile = call.Player().profile;
    if (!profile["KitSales"]["bought"].IsObject())
        profile.Set("KitSales", Json::Object({{"since", call.world.calendar.UnixTime()}, {"bought", Json::Object()}}));
    return profile.Edit("KitSales");
}

std::int64_t TimesBought(Call& call, const std::string& productId) {
    return SalesOf(call)["bought"][productId].IntegerOr(0);
}

/// When the latest round of sales began. The first begins with the account.
std::int64_t StartOfRound(Call& call) {
    const std::int64_t now = call.world.calendar.UnixTime(), cycle = Rules(call)["offersCycle"].IntegerOr(0);
    const std::int64_t since = std::min(SalesOf(call)["since"].IntegerOr(0), now);
    return cycle > 0 ? now - (now - since) % cycle : since;
}

/// A base kit names its items by keys of its own, a newbie kit in its "content".
std::optional<std::int64_t> ItemOf(const Json& kit, const char* key, const char* contentKey) {
    const std::int64_t id = kit[key].IntegerOr(kit["content"][contentKey].IntegerOr(0));
    return id > 0 ? std::optional(id) : std::nullopt;
}

Goods GoodsOf(const Json& kit) {
    return {.gold = kit["gold"].IntegerOr(0),
            .silver = kit["silver"].IntegerOr(0),
            .vipSeconds = kit["vip"].IntegerOr(0) * SECONDS_PER_DAY,
            .soldier = ItemOf(kit, "tankId", "Vehicle"),
            .pattern = ItemOf(kit, "camouflageId", "Pattern"),
            .weapon = ItemOf(kit, "decalId", "Decal"),
            .crew = ItemOf(kit, "crewId", "Crew")};
}

std::int64_t PurchasesLeft(Call& call, const Json& kit) {
    return kit["maxPurchaseCount"].IntegerOr(1) - TimesBought(call, kit["itemId"].StringOr(""));
}

bool CanBeBought(Call& call, const Json& kit) {
    const auto soldier = GoodsOf(kit).soldier;
    if (soldier && call.Player().profile["Rozar"].Has(std::to_string(*soldier))) return false;
    return call.world.acceptsStandInStore && PurchasesLeft(call, kit) > 0;
}

/// In Chinese, Japanese, Korean and Vietnamese a client shows the texts that are marked English, so these speak the
/// player's language.
void TranslateEnglishTexts(Call& call, Json& kit) {
    if (!kit["localizationRecords"].IsArray()) return;
    const Json own = FindById(kit["localizationRecords"], call.Player().profile["LanguageIndex"], "languageIndex");
    for (Json& texts : kit.Edit("localizationRecords").EditItems()) {
        if (texts["languageIndex"] != int(LocalizationLanguage::English)) continue;
        for (const char* text : {"title", "body"})
            if (own[text].StringOr(NO_TEXT) != NO_TEXT) texts.Set(text, own[text]);
    }
}

/// A client restarts a base kit's sale with each load, so "duration" is the time that is left.
Json BaseKitsOnSale(Call& call) {
    const std::int64_t elapsed = call.world.calendar.UnixTime() - StartOfRound(call);
    Json kits = Json::Array();
    for (const Json& kit : Rules(call)["Base"].Items()) {
        const std::int64_t secondsLeft = kit["duration"].IntegerOr(0) - elapsed;
        if (!kit.IsObject() || !CanBeBought(call, kit) || (secondsLeft <= 0 && !kit["infinite"].BoolOr(false)))
            continue;
        Json record = kit;
        record.Set("duration", std::max<std::int64_t>(secondsLeft, 0));
        record.Set("maxPurchaseCount", PurchasesLeft(call, kit));
        TranslateEnglishTexts(call, record);
        kits.Add(record);
    }
    return kits;
}

/// A client keeps a newbie kit that is left out, so one that is over is listed as not to be shown.
Json NewbieKitsOnSale(Call& call) {
    const std::int64_t from = StartOfRound(call), to = from + Rules(call)["newbieDuration"].IntegerOr(0);
    Json kits = Json::Object();
    for (const char* productId : NEWBIE_KITS) {
        const Json& kit = Rules(call)["Newbie"][productId];
        if (!kit.IsObject()) continue;
        Json record = kit;
        record.Set("availableFrom", from);
        record.Set("availableTo", to);
        record.Set("needToShow",
                   kit["needToShow"].BoolOr(false) && call.world.calendar.UnixTime() < to && CanBeBought(call, kit));
        kits.Set(productId, record);
    }
    return kits;
}

void AddGoldKitShares(Call& call, const Json& kit) {
    Json& profile = call.Player().profile;
    const Json before = profile["GoldKit"];
    profile.Set("GoldKit",
                Json::Object({{"sharesLeft", before["sharesLeft"].IntegerOr(0) + kit["duration"].IntegerOr(0)},
                              {"lastDay", before["lastDay"].IntegerOr(0)}}));
    call.ChangeProfile("GoldKitAwardVal", kit["dailyReward"].IntegerOr(0));
    SettleGoldKit(call);
}

bool IsShareDue(Call& call) {
    const Json& shares = call.Player().profile["GoldKit"];
    return shares["sharesLeft"].IntegerOr(0) > 0 && IsNewDay(call.world.calendar, shares["lastDay"].IntegerOr(0));
}

}  // namespace

Json KitsOnSale(Call& call) {
    return Json::Object({{"Base", BaseKitsOnSale(call)}, {"Newbie", NewbieKitsOnSale(call)}});
}

bool DeliverKit(Call& call, const std::string& productId) {
    const bool isNewbieKit = std::ranges::count(NEWBIE_KITS, productId) > 0;
    const Json& kit =
        isNewbieKit ? Rules(call)["Newbie"][productId] : FindById(Rules(call)["Base"], productId, "itemId");
    if (!kit.IsObject()) return false;
    Give(call, GoodsOf(kit));
    if (productId == GOLD_KIT) AddGoldKitShares(call, kit);
    const std::int64_t timesBought = TimesBought(call, productId);
    SalesOf(call).Edit("bought").Set(productId, timesBought + 1);
    return true;
}

void SettleGoldKit(Call& call) {
    const bool isObtained = !IsShareDue(call);
    if (call.Player().profile["GoldKitAwardIsObtained"].BoolOr(true) != isObtained)
        call.ChangeProfile("GoldKitAwardIsObtained", isObtained);
}

void TakeGoldKitShare(Call& call) {
    Json& profile = call.Player().profile;
    if (IsShareDue(call)) {
        Json& shares = profile.Edit("GoldKit");
        shares.Set("sharesLeft", shares["sharesLeft"].AsInteger() - 1);
        shares.Set("lastDay", Today(call.world.calendar));
        Give(call, {.gold = profile["GoldKitAwardVal"].IntegerOr(0)});
    }
    call.ChangeProfile("GoldKitAwardIsObtained", true);
}

void CompleteKitPictureAddresses(Json& options, const std::string& serverAddress) {
    if (!options["Kits"]["Base"].IsArray()) return;
    for (Json& kit : options.Edit("Kits").Edit("Base").EditItems()) {
        if (!kit["localizationRecords"].IsArray()) continue;
        for (Json& texts : kit.Edit("localizationRecords").EditItems())
            if (const std::string url = texts["url"].StringOr(""); url.starts_with('/'))
                texts.Set("url", serverAddress + url);
    }
}

}  // namespace backend
