/*
 * Reads and edits the calling player's JSON profile: money, fuel, consumables, VIP time and daily
 * double experience. The charging methods end in Charge, which checks the price and the balance
 * before Add moves money, so a refused price takes nothing. CatchUp brings time-dependent values
 * up to now, partly by writing to the profile directly. Correct then compares a client's save with
 * the profile as it stands, so it sees accrued fuel only if CatchUp ran first.
 */
#include "backend/Purse.h"

#include <algorithm>
#include <cmath>

#include "backend/Call.h"
#include "backend/Days.h"
#include "backend/Wheel.h"
#include "engine/text/Strings.h"

namespace backend {

using namespace engine;

namespace {

/// Clients count in 32 bits.
constexpr std::int64_t MOST = 2'000'000'000;
constexpr double USUAL_TANK = 10, LARGE_TANK = 12;
// The key of the unit in "Rozar" whose possession gives the large tank even without VIP time.
constexpr const char* UNIT_WITH_LARGE_TANK = "6";
/// A client refuels by its own clock, so its fuel is never quite the server's.
constexpr double FUEL_TOLERANCE = 0.05;

/// The member of the profile that holds a currency, whose name is read as clients read it; null for any other name.
const char* BalanceFor(const Json& currency) {
    // Gives back the literal, not the text that was read, so that " gold " becomes the profile's
    // member "Gold".
    for (const char* member : {"Gold", "Silver"})
        if (currency.IsString() && EqualsIgnoringCase(Trim(currency.AsString()), member)) return member;
    return nullptr;
}

}  // namespace

Json& Purse::Profile() const { return _call.Player().profile; }

bool Purse::IsVip() const { return Profile()["VipExpiration"].IntegerOr(0) > _call.world.calendar.UnixTime(); }

void Purse::AddVipTime(std::int64_t seconds) {
    // Limits both the added time and the resulting date. Bounding `seconds` before the addition
    // keeps a huge value from overflowing the sum.
    constexpr std::int64_t LATEST = 4'102'444'800;  // the year 2100
    // Has to be read before "VipExpiration" changes, since IsVip follows from that member.
    const bool wasVip = IsVip();
    const std::int64_t from = wasVip ? Profile()["VipExpiration"].AsInteger() : _call.world.calendar.UnixTime();
    _call.ChangeProfile("VipExpiration", std::min(from + std::min(seconds, LATEST), LATEST));
    _call.ChangeProfile("IsPlayerVip", true);
    // Comes after the new expiration, on which TankSize depends. FitTank writes without telling
    // the client, hence the TellProfile after it.
    FitTank();
    _call.TellProfile("MaxFuel");
    if (!wasVip) AddFuel(TankSize());
}

/// The curve by which clients show the level.
int Purse::Level() const {
    // Two levels for each doubling of experience + 500. With 0 the logarithm is -1 and the result
    // 0, raised to level 1; 500 gives level 2 and 1500 gives level 4.
    const double experience = Profile()["Experience"].DoubleOr(0);
    return std::max(1, int(2 * (std::log2((experience + 500) / 1000) + 1)));
}

// ---- money

void Purse::Charge(const Json& price, std::int64_t multiplier) {
    if (price.IsNull()) return;
    const char* currency = BalanceFor(price["currency"]);
    const std::int64_t value = price["value"].IntegerOr(-1);
    // A missing value has become -1 and is refused here, not taken as free. With both factors at
    // most 2,000,000,000 the product is at most 4 * 10^18, which fits into 64 bits.
    if (!currency || value < 0 || value > MOST || multiplier < 0 || multiplier > MOST)
        RefuseAsInvalid("The price is not valid");
    const std::int64_t amount = value * multiplier;
    // Gold spent in open battles is still in the balance, so it is held back: of 100 gold with 30
    // owed, only 70 can be spent. An amount of 0 passes even if more is owed than is there.
    if (amount > 0 && Profile()[currency].AsInteger() - OwedTo(currency) < amount)
        throw Refusal(Error::SHOP_NOT_ENOUGH_MONEY, "Not enough money");
    Add(currency, -amount);
}

void Purse::ChargeOrder(const Json& price, std::int64_t multiplier) {
    // The player was shown the total, so a value of 50 with a multiplier of 3 must come with a
    // "price" of 150.
    const bool isAsShown =
        _call.Text("price").empty() || (_call.Number("price") == price["value"].IntegerOr(0) * multiplier &&
                                        EqualsIgnoringCase(_call.Text("currency"), price["currency"].StringOr("")));
    if (!isAsShown) throw Refusal(Error::SHOP_PRICE_CHANGED, "The player was shown another price");
    Charge(price, multiplier);
}

void Purse::ChargeForHaste(double secondsLeft, const std::function<std::optional<int>(float minutesLeft)>& priceFor) {
    constexpr int CLOCK_DIFFERENCE = 2, LONGEST_WAY = 60;  // seconds
    const auto priceAgo = [&](int seconds) { return priceFor(float((secondsLeft + seconds) / 60)); };
    std::optional<int> price = priceAgo(0);
    // Looks for a moment at which the shown price was right. With 600 seconds left it tries the
    // prices for 598 to 660 seconds. If none matches, today's price stays and ChargeOrder refuses
    // the one that was shown.
    for (int seconds = -CLOCK_DIFFERENCE; seconds <= LONGEST_WAY; ++seconds)
        if (const auto former = priceAgo(seconds); former && std::to_string(*former) == _call.Text("price"))
            price = former;
    if (!price) RefuseAsInvalid("The catalogue has no price for this");
    ChargeOrder(Json::Object({{"value", *price}, {"currency", "Gold"}}));
}

/// What the player has spent in battles that are still open, and will pay at their end.
std::int64_t Purse::OwedTo(std::string_view currency) const {
    // Only gold is counted in open battles; silver is never held back.
    if (currency != "Gold") return 0;
    std::int64_t owed = 0;
    for (const Battle& battle : _call.world.battles.OpenOf(_call.Player().playerId))
        owed += std::max<std::int64_t>(battle.Count("spentGold") - battle.Count("gold"), 0);
    return owed;
}

bool Purse::Award(const Json& price) {
    const char* currency = BalanceFor(price["currency"]);
    const std::int64_t value = price["value"].IntegerOr(-1);
    // The same limits as in Charge, but the caller gets to decide what an invalid price means.
    if (!currency || value < 0 || value > MOST) return false;
    Add(currency, value);
    return true;
}

std::int64_t Purse::PriceMultiplier() const {
    const Json& rules = _call.world.options["GameData"]["PricesMultipliers"];
    if (!rules["isEnabled"].BoolOr(false)) return 1;

    std::int64_t multiplier = 1, highestStart = -1;
    for (const Json& group : rules["groups"].Items()) {
        const std::int64_t start = group["minExperience"].AsInteger();
        // The groups may come in any order: the highest start that the player has reached wins,
        // and of equal starts the later one. With starts of 0, 1000 and 5000, an experience of
        // 1200 takes the group of 1000. If none is reached, the factor stays 1.
        if (start < highestStart || start > Profile()["Experience"].IntegerOr(0)) continue;
        highestStart = start;
        multiplier = group["multiplier"].AsInteger();
    }
    return multiplier;
}

void Purse::Add(const char* member, std::int64_t amount) {
    // Taking more than there is leaves 0 and reports nothing, so whoever needs the full amount
    // checks the balance first, as Charge does.
    _call.ChangeProfile(member, std::clamp<std::int64_t>(Profile()[member].IntegerOr(0) + amount, 0, MOST));
}

// ---- fuel

double Purse::Fuel() const { return Profile()["Fuel"].DoubleOr(0); }

double Purse::TankSize() const {
    return IsVip() || Profile()["Rozar"].Has(UNIT_WITH_LARGE_TANK) ? LARGE_TANK : USUAL_TANK;
}

bool Purse::FitTank() {
    const Json size = std::int64_t(TankSize());
    if (Profile()["MaxFuel"] == size) return false;
    // Written directly, so a caller who wants the client to know must use TellProfile.
    Profile().Set("MaxFuel", size);
    return true;
}

void Purse::AddFuel(double cans) {
    _call.ChangeProfile("Fuel", std::clamp(Fuel() + cans, 0.0, TankSize()));
    _call.TellProfile("LastVisit");  // the time from which the client refuels
}

/// While the date is earlier than "LastVisit" nothing accrues, since it has paid for that time already. After a date
/// that was far ahead this lasts no longer than a tank takes to fill.
void Purse::Refuel() {
    if (Fuel() > TankSize()) Profile().Set("Fuel", TankSize());  // the larger tank has ended, as it has in the client
    const double secondsPerCan = _call.world.options["HangarController"]["refuellingTime"].DoubleOr(0);
    const std::int64_t now = _call.world.calendar.GameTimeStamp();
    // The furthest "LastVisit" that is accepted. At 60 seconds per can and a tank of 10 it is 600
    // seconds from now, so a visit dated a day ahead is cut to that.
    const std::int64_t latestVisit = now + std::int64_t(TankSize() * secondsPerCan);
    const std::int64_t seconds = now - std::min(Profile()["LastVisit"].IntegerOr(0), latestVisit);
    // `now - seconds` is the earlier of "LastVisit" and `latestVisit`, so a date ahead is kept or
    // cut, but not moved back to now.
    if (seconds <= 0) return Profile().Set("LastVisit", now - seconds);
    // With no earlier visit the elapsed time would count from 0 and fill the tank, so the starting
    // fuel is left as it is.
    const bool isFirstVisit = Profile()["LastVisit"].IntegerOr(0) == 0;
    // Parts of a can count: 90 seconds at 60 per can add 1.5. A refuelling time of 0 would divide
    // by zero and so adds nothing.
    if (!isFirstVisit && secondsPerCan > 0 && Fuel() < TankSize())
        Profile().Set("Fuel", std::min(Fuel() + double(seconds) / secondsPerCan, TankSize()));
    // Moves on even with a full tank, so that time spent full is not credited later.
    Profile().Set("LastVisit", now);
}

// ---- consumables and double experience

void Purse::AddConsumable(std::int64_t id, std::int64_t count) {
    Json stock = Profile()["Consumables"];
    const std::string key = std::to_string(id);
    // Using up the last piece keeps the entry, with a count of 0.
    const std::int64_t total = std::clamp<std::int64_t>(stock[key]["count"].IntegerOr(0) + count, 0, MOST);
    stock.Set(key, Json::Object({{"id", id}, {"count", total}}));
    _call.ChangeProfile("Consumables", stock);
}

bool Purse::UseDoubleExperience(std::int64_t unitId) {
    Json::List units = Profile()["DoubleExpTanks"].Items();
    // The number of removed entries tells whether the unit still had its bonus; a second use on
    // the same day finds none and changes nothing.
    if (std::erase(units, Json(unitId)) == 0) return false;
    _call.ChangeProfile("DoubleExpTanks", Json::Array(units));
    return true;
}

void Purse::BeginNewDay() {
    const std::int64_t now = _call.world.calendar.UnixTime();
    if (!HasCome(Profile()["NextDayServerTime"].IntegerOr(0), SECONDS_PER_DAY, now)) return;
    // The list is built anew, so bonuses left from an earlier day do not add up.
    Json units = Json::Array();
    for (const auto& [id, unit] : Profile()["Rozar"].Members()) units.Add(unit["tankId"]);
    _call.ChangeProfile("DoubleExpTanks", units);
    // The next multiple of a day, later than now even at the exact start of a day, so the renewal
    // does not repeat at the next call.
    _call.ChangeProfile("NextDayServerTime", (now / SECONDS_PER_DAY + 1) * SECONDS_PER_DAY);
    RenewWheelAttempts(_call);
}

void Purse::CatchUp() {
    // VIP time ends by the clock alone, so the stored flag has to be derived again from
    // "VipExpiration".
    if (Profile().Has("IsPlayerVip")) Profile().Set("IsPlayerVip", IsVip());
    FitTank();
    Refuel();
    BeginNewDay();
}

void Purse::Correct(const Json& save) {
    for (const char* currency : {"Gold", "Silver"})
        if (save[currency] != Profile()[currency]) _call.TellProfile(currency);
    if (save.Has("MaxFuel") && save["MaxFuel"] != Profile()["MaxFuel"]) _call.TellProfile("MaxFuel");
    // A save without "Fuel" counts as -1, which is beyond the tolerance for any tank, even an
    // empty one. "LastVisit" goes along because the client refuels from it.
    if (std::abs(save["Fuel"].DoubleOr(-1) - Fuel()) > FUEL_TOLERANCE)
        for (const char* member : {"Fuel", "LastVisit"}) _call.TellProfile(member);
    // The order of the units does not matter, only which are listed.
    if (!std::ranges::is_permutation(save["DoubleExpTanks"].Items(), Profile()["DoubleExpTanks"].Items()))
        for (const char* member : {"DoubleExpTanks", "NextDayServerTime"}) _call.TellProfile(member);
    // A save lists no belongings. What was paid for in a call whose answer got lost shows only by the missing money,
    // and a unit by its double experience.
    const auto isSpent = [&](const char* money) { return save[money].IntegerOr(0) > Profile()[money].IntegerOr(0); };
    if (isSpent("Gold") || isSpent("Silver"))
        for (const char* member : {"Rozar", "Crews", "Consumables"}) _call.TellProfile(member);
    const auto isKnown = [&](const Json& unit) { return std::ranges::count(save["DoubleExpTanks"].Items(), unit) > 0; };
    if (!std::ranges::all_of(Profile()["DoubleExpTanks"].Items(), isKnown))
        for (const char* member : {"Rozar", "CurrentTank"}) _call.TellProfile(member);
}

}  // namespace backend
