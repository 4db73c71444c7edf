#include "backend/Days.h"
#include "backend/http/Sender.h"
#include "backend/news/News.h"
#include "backend/paths/Paths.h"
#include "engine/crypto/Digest.h"

namespace backend {

using namespace engine;

namespace {

constexpr std::size_t DEVICE_ID_BYTES = 16;

/// The account of the calling device. One that is new gets an account, and an id if it has none.
Account LogInByDevice(Call& call) {
    std::string deviceId = call.Text("device");
    if (deviceId.empty()) {
        deviceId = RandomSecretHex(DEVICE_ID_BYTES);
        call.answer.Set("device", deviceId);
    }
    if (auto known = call.world.accounts.FindByDevice(deviceId)) return *known;
    if (call.world.isForFriends)
        call.world.shares.TakeNewAccount(call.Text(SENDER_FIELD), call.world.calendar.UnixTime());
    Account created = call.world.accounts.Create(deviceId);
    call.world.tournament.Welcome(created);
    return created;
}

/// A payment switches a network's advertising off for as many days as its "freeAdsDays" says.
void SpareFromAdvertising(World& world, std::int64_t playerId, Json& options) {
    const std::int64_t paidAt = world.payments.LastPaidAt(playerId), now = world.calendar.UnixTime();
    const Json networks = options["AdsServices"];
    for (const auto& [name, network] : networks.Members())
        if (now < paidAt + network["freeAdsDays"].IntegerOr(0) * SECONDS_PER_DAY)
            options.Edit("AdsServices").Remove(name);
}

/// A start begins a session. A running game that loads the options again keeps its own, or a lost answer would end it.
std::string SessionOf(Call& call, const Account& player) {
    std::string token = call.Text("token");
    const auto owner = token.empty() ? std::nullopt : call.world.accounts.OwnerOf(token);
    if (owner == player.playerId) return token;
    return call.world.accounts.BeginSession(call.answer["device"].StringOr(call.Text("device")));
}

void LoadOptions(Call& call) {
    const Account player = LogInByDevice(call);
    call.answer.Set("version", call.world.newsRules["version"]);
    call.answer.Set("time", call.world.calendar.UnixTime());
    call.answer.Set("location", Json::Object({{"country_code", "XX"}}));  // loopback lies in no country
    call.answer.Set("playerId", player.playerId);
    call.answer.Set("playerPrivilege", int(call.world.IsModerator(player.playerId)));
    call.answer.Set("token", SessionOf(call, player));
    Json options = call.world.options;
    if (options["TournamentAwards"].IsObject())
        options.Edit("TournamentAwards").Set("endTime", call.world.tournament.EndTime());
    options.Set("DiscountOfferItems", BeginPlaying(call.world, player));
    SpareFromAdvertising(call.world, player.playerId, options);
    call.answer.Set("options", WithRatingRule(options, player.profile));
}

}  // namespace

Json BeginPlaying(World& world, const Account& player) {
    world.players.NoteActivity(player.playerId, world.calendar.UnixTime());
    world.chats.NoteLogin(player.playerId);
    world.platoons.NoteLogin(player.playerId);
    return world.sales.BeginSession(player);
}

void AddOptionsPaths(Paths& paths) { paths["/options/load"] = LoadOptions; }

}  // namespace backend
