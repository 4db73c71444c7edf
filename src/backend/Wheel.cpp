#include "backend/Wheel.h"

#include <algorithm>

#include "backend/Days.h"
#include "backend/Goods.h"
#include "backend/UnitRecords.h"
#include "backend/paths/Paths.h"

namespace backend {

using engine::Json;

namespace {

constexpr const char* WHEEL = "WheelOfFortune";
constexpr std::int64_t SECONDS_BETWEEN_ATTEMPTS = 600;

/// The profile's record, for reading and for changing. The reference holds until the profile gains a member.
Json& WheelOf(Call& call) {
    Json& profile = call.Player().profile;
    if (!profile[WHEEL].IsObject()) profile.Set(WHEEL, Json::Object({{"attempts", 0}, {"sector", 0}, {"timeout", 0}}));
    return profile.Edit(WHEEL);
}

void GivePrize(Call& call, const Json& sector) {
    const auto idOf = [&](const char* item) { return sector[item]["id"].IntegerOr(0); };
    const auto hoursOf = [&](const char* item) { return sector[item]["lifetime"].DoubleOr(0) / SECONDS_PER_HOUR; };
    const Json& type = sector["type"];
    if (type == "money") call.purse.Award(sector["money"]);
    else if (type == "cam") Give(call, {.pattern = idOf("camouflage"), .rentHours = hoursOf("camouflage")});
    else if (type == "decal") Give(call, {.weapon = idOf("decal"), .rentHours = hoursOf("decal")});
    else if (type == "consumable")
        Give(call, {.consumables = {{idOf("consumable"), sector["consumable"]["amount"].IntegerOr(0)}}});
}

/// A client announces the wheel's state to its views only together with a member such as "Gold".
void TellWheel(Call& call) {
    for (const char* member : {WHEEL, "Gold"}) call.TellProfile(member);
}

/// Whether the prize is gear that the player lacks the level or VIP status for: he would get silver in its place.
bool IsLocked(Call& call, const Json& sector) {
    const bool isPattern = sector["type"] == "cam";
    if (!isPattern && sector["type"] != "decal") return false;
    const Json& catalogue = call.world.options["TanksData"];
    const Json& item = isPattern ? FindById(catalogue["patterns"], sector["camouflage"]["id"])
                                 : FindById(catalogue["decals"], sector["decal"]["id"]);
    return !item.IsNull() && !IsOpenTo(call, item);
}

/// Draws among the sectors that the player can use, if any of these has a chance.
int DrawSectorFor(Call& call, const Json& sectors) {
    thread_local std::mt19937_64 random{std::random_device()()};
    Json open = sectors;
    for (Json& sector : open.EditItems())
        if (IsLocked(call, sector)) sector.Set("chance", 0);
    const int sector = DrawSector(open, random);
    return sector > 0 ? sector : DrawSector(sectors, random);
}

void Roll(Call& call) {
    const std::int64_t attemptsLeft = WheelOf(call)["attempts"].IntegerOr(0) - 1;
    if (attemptsLeft < 0) RefuseAsInvalid("No attempts are left today");
    const Json& sectors = call.world.options[WHEEL]["sectors"];
    const int sector = DrawSectorFor(call, sectors);
    if (sector == 0) RefuseAsInvalid("The wheel has no prizes");

    PayWheelPrize(call);
    Json& wheel = WheelOf(call);
    wheel.Set("attempts", attemptsLeft);
    wheel.Set("sector", sector);
    wheel.Set("prize", sectors[std::size_t(sector - 1)]);
    // Clients keep the wait overnight, so none may follow the day's last attempt.
    wheel.Set("timeout", call.world.calendar.GameTimeStamp() + (attemptsLeft > 0 ? SECONDS_BETWEEN_ATTEMPTS : 0));
    TellWheel(call);
}

/// Succeeds without a prize too: a client repeats a refused request for ever. That client may have missed the answer
/// that paid, so it is told all that a prize can change.
void Reward(Call& call) {
    PayWheelPrize(call);
    TellWheel(call);
    for (const char* member : {"Silver", "Consumables"}) call.TellProfile(member);
    if (WheelOf(call)["wasGear"].BoolOr(false)) call.TellProfile("Rozar");
}

}  // namespace

void RenewWheelAttempts(Call& call) {
    Json& wheel = WheelOf(call);
    wheel.Set("attempts", call.world.options[WHEEL]["attempts"].IntegerOr(0));
    wheel.Set("timeout", 0);
    call.TellProfile(WHEEL);
}

void PayWheelPrize(Call& call) {
    const Json prize = WheelOf(call)["prize"];
    if (prize.IsNull()) return;
    GivePrize(call, prize);
    Json& wheel = WheelOf(call);
    wheel.Remove("prize");
    wheel.Set("sector", 0);
    wheel.Set("wasGear", prize["type"] == "cam" || prize["type"] == "decal");
}

int DrawSector(const Json& sectors, std::mt19937_64& random) {
    std::vector<double> chances;
    for (const Json& sector : sectors.Items()) chances.push_back(std::max(0.0, sector["chance"].DoubleOr(0)));
    if (std::ranges::none_of(chances, [](double chance) { return chance > 0; })) return 0;
    return std::discrete_distribution<int>(chances.begin(), chances.end())(random) + 1;
}

void AddWheelPaths(Paths& paths) {
    paths["/gamble/wheel/roll"] = Roll;
    paths["/gamble/wheel/reward"] = Reward;
}

}  // namespace backend
