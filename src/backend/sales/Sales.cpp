#include "backend/sales/Sales.h"

#include <fmt/format.h>

#include <algorithm>

#include "backend/Call.h"
#include "backend/Days.h"
#include "backend/community/Tournament.h"
#include "game/common/prices/Discounts.h"

namespace backend {

using engine::Json;

namespace {

constexpr std::int64_t WEEK_SECONDS = 7 * SECONDS_PER_DAY;
constexpr std::int64_t FIRST_MONDAY = 1'704'067'200;  // 1 January 2024, when the first set began
constexpr std::int64_t MOST_EXTRA_DAYS = 3650;

std::int64_t WeekOf(std::int64_t unixTime) { return std::max<std::int64_t>(unixTime - FIRST_MONDAY, 0) / WEEK_SECONDS; }

std::string LimitFlag(std::string_view kind) { return fmt::format("Is{}DiscountLimitReached", kind); }

/// The running offer for the lot, or null. Of several offers a client shows the one with the greatest amount.
Json RunningOffer(const Json& section, const Json& product, std::int64_t now) {
    Json best;
    const auto amountOf = [](const Json& offer) { return offer["price"]["value"].IntegerOr(0); };
    for (const Json& offer : section["BankOffers"].Items())
        if (offer["id"] == product["id"] && offer["price"]["currency"] == product["type"] &&
            amountOf(offer) > amountOf(best))
            best = offer;
    return Discounts::IsRunning(best, now) ? best : Json();
}

std::optional<std::int64_t> AmountOnOffer(const Json& section, const Json& product, std::int64_t now) {
    const Json offer = RunningOffer(section, product, now);
    return offer.IsNull() ? std::nullopt : std::optional(offer["price"]["value"].IntegerOr(0));
}

std::optional<std::int64_t> VipSecondsOnOffer(const Json& section, const Json& product, std::int64_t now) {
    for (const Json& offer : section["VIPOffers"].Items()) {
        const std::int64_t days = std::min(offer["durationDiff"].IntegerOr(0), MOST_EXTRA_DAYS);
        if (offer["id"] != product["id"] || days <= 0) continue;
        if (!Discounts::IsRunning(offer, now)) break;
        return product["vipSeconds"].IntegerOr(0) + days * SECONDS_PER_DAY;
    }
    return {};
}

}  // namespace

Sales::Sales(World& world, Json sets) : _world(world), _sets(std::move(sets)) {
    _world.database.Run("CREATE TABLE IF NOT EXISTS saleSessions (player INTEGER PRIMARY KEY, week INTEGER)");
    _world.database.Run(
        "CREATE TABLE IF NOT EXISTS saleExtras (player INTEGER, week INTEGER, kind TEXT, taken INTEGER, "
        "PRIMARY KEY (player, week, kind))");
}

void Sales::Configure(const Json& settings) {
    if (settings["set"].IntegerOr(-1) >= 0) _pinnedSet = settings["set"].AsInteger();
    _hasFlashSales = settings["flash"].BoolOr(_hasFlashSales);
}

// ---- the week's set

/// What the options say lies over the set. An end that they do not name is the week's.
Json Sales::SectionOf(std::int64_t week) const {
    Json section = Json::Object();
    if (_sets.Size() > 0) section.Merge(_sets[std::size_t(_pinnedSet.value_or(week)) % _sets.Size()]);
    section.Merge(_world.options["DiscountOfferItems"]);
    if (!_world.acceptsStandInStore)
        for (const char* list : {"BankOffers", "VIPOffers"}) section.Set(list, Json::Array());

    if (!section.Has("endTime")) section.Set("endTime", FIRST_MONDAY + (week + 1) * WEEK_SECONDS);
    const Json end = section["endTime"];
    for (auto& [name, list] : section.EditMembers()) {
        if (!list.IsArray()) continue;
        for (Json& offer : list.EditItems())
            if (offer.IsObject() && !offer.Has("endTime")) offer.Set("endTime", end);
    }
    return section;
}

Json Sales::BeginSession(const Account& player) {
    const std::int64_t week = WeekOf(_world.calendar.UnixTime());
    _world.database.Run("INSERT OR REPLACE INTO saleSessions (player, week) VALUES (?, ?)", {player.playerId, week});
    const Json section = SectionOf(week);

    Call call(_world, player);
    UpdateLimits(call.Player(), week);
    UpdateFlashSale(call, week, section);
    if (call.Player().profile != player.profile) {
        call.StorePlayer();
        _world.players.RequireProfileReload(player.playerId);
    }
    return section;
}

std::int64_t Sales::WeekOfSession(std::int64_t playerId) {
    const auto rows = _world.database.Run("SELECT week FROM saleSessions WHERE player = ?", {playerId});
    return rows.empty() ? WeekOf(_world.calendar.UnixTime()) : rows[0].Number(0);
}

int Sales::DiscountOn(Call& call, std::string_view list, std::int64_t itemId) {
    const Json section = SectionOf(WeekOfSession(call.Player().playerId));
    return Discounts::Running(section[list], itemId, _world.calendar.UnixTime());
}

// ---- the store's lots

std::int64_t Sales::TimesTaken(std::int64_t playerId, std::int64_t week, std::string_view kind) {
    const auto rows = _world.database.Run("SELECT taken FROM saleExtras WHERE player = ? AND week = ? AND kind = ?",
                                          {playerId, week, kind});
    return rows.empty() ? 0 : rows[0].Number(0);
}

void Sales::NoteTaken(std::int64_t playerId, std::int64_t week, std::string_view kind) {
    _world.database.Run("INSERT OR REPLACE INTO saleExtras (player, week, kind, taken) VALUES (?, ?, ?, ?)",
                        {playerId, week, kind, TimesTaken(playerId, week, kind) + 1});
}

void Sales::UpdateLimits(Account& player, std::int64_t week) {
    for (const char* kind : {"Gold", "Silver", "Vip"}) {
        const bool isReached = TimesTaken(player.playerId, week, kind) >= EXTRAS_PER_KIND;
        if (player.profile[LimitFlag(kind)].BoolOr(false) != isReached) player.profile.Set(LimitFlag(kind), isReached);
    }
}

std::optional<std::int64_t> Sales::TakeOffer(Call& call, const Json& product, std::int64_t paidAt) {
    Account& player = call.Player();
    if (player.profile["FlashSale"]["id"] == product["id"]) player.profile.Remove("FlashSale");

    // A payment may be checked only in a later week's session.
    const std::int64_t sessionWeek = WeekOfSession(player.playerId), week = std::min(WeekOf(paidAt), sessionWeek);
    const std::string kind = product["type"].StringOr("");
    const Json section = SectionOf(week);
    const auto offer =
        kind == "Vip" ? VipSecondsOnOffer(section, product, paidAt) : AmountOnOffer(section, product, paidAt);
    if (!offer || TimesTaken(player.playerId, week, kind) >= EXTRAS_PER_KIND) return {};

    NoteTaken(player.playerId, week, kind);
    if (TimesTaken(player.playerId, sessionWeek, kind) >= EXTRAS_PER_KIND) call.ChangeProfile(LimitFlag(kind), true);
    return offer;
}

// ---- flash sales

void Sales::UpdateFlashSale(Call& call, std::int64_t week, const Json& section) {
    Account& player = call.Player();
    const std::int64_t now = _world.calendar.UnixTime();
    if (!_world.acceptsStandInStore || player.profile["FlashSale"]["lifetimeEnd"].IntegerOr(0) <= now)
        player.profile.Remove("FlashSale");
    if (!_hasFlashSales || call.purse.Level() < FLASH_SALE_LEVEL || TimesTaken(player.playerId, week, "Flash") > 0)
        return;
    if (Tournament::HasAnnouncement(player)) return;  // a week's first start opens windows enough without this one

    for (const Json& offer : section["BankOffers"].Items()) {
        const Json& product = FindById(_world.options["DonateCatalog"], offer["id"]);
        const Json running = product.IsNull() ? Json() : RunningOffer(section, product, now);
        if (running.IsNull()) continue;
        if (player.profile[LimitFlag(product["type"].StringOr(""))].BoolOr(false)) continue;
        const std::int64_t end = std::min(now + SECONDS_PER_DAY, std::int64_t(running["endTime"].AsDouble()));
        player.profile.Set("FlashSale", Json::Object({{"id", offer["id"]}, {"lifetimeEnd", end}}));
        return NoteTaken(player.playerId, week, "Flash");
    }
}

void Sales::RepeatFlashSale(Call& call) const {
    const std::int64_t end = call.Player().profile["FlashSale"]["lifetimeEnd"].IntegerOr(0);
    if (call.answer.Has("profileChanges") && end > _world.calendar.UnixTime()) call.TellProfile("FlashSale");
}

}  // namespace backend
