#include <utility>

#include "backend/Kits.h"
#include "backend/Wheel.h"
#include "backend/battle/Settlement.h"
#include "backend/community/Records.h"
#include "backend/identity/SocialRules.h"
#include "backend/news/News.h"
#include "backend/paths/Paths.h"
#include "backend/rewards/RewardDay.h"
#include "backend/rewards/VideoRewards.h"
#include "game/state/profile/SavedMembers.h"

namespace backend {

using namespace engine;

namespace {

/// Whether the profile stays loadable with this value.
bool IsSavable(const SavedProfile::Member& member, const Json& value) {
    using enum SavedProfile::Kind;
    if (value.ToText().size() > member.mostBytes) return false;
    const bool isInt = value.IsInteger() && std::in_range<int>(value.AsInteger());
    switch (member.kind) {
        case Flag: return value.IsBool();
        case Integer: return isInt;
        case Count: return isInt && value.AsInteger() >= 0;
        case Text: return value.IsString();
        case Object: return value.IsObject();
    }
    return false;
}

/// A first save holds the client's defaults, which do not replace what the server gives a new account.
void TakeSave(Call& call, const Json& save, std::int64_t timestamp) {
    Account& player = call.Player();
    for (const SavedProfile::Member& member : SavedProfile::MEMBERS) {
        const std::string key(member.key);
        const bool isGiven = player.savedAt == 0 && call.world.accounts.StarterProfile().Has(key);
        if (!isGiven && IsSavable(member, save[key])) player.profile.Set(key, save[key]);
    }
    // Never 0: that is the "lastTimestamp" of a client that has just started and knows nothing of its progress.
    player.savedAt = timestamp > 0 ? timestamp : call.world.calendar.GameTimeStamp();
}

/// The profile as the client loads it. News come at the start of a run.
Json ProfileToLoad(Call& call, bool isStartOfRun) {
    Account& player = call.Player();
    const Json prizes = call.world.tournament.Announce(player, isStartOfRun);
    const Json kits = KitsOnSale(call);
    const Json news = isStartOfRun ? DeliverNews(call) : Json();
    Json data = player.profile;
    if (news.Size() > 0) data.Set("Notifications", news);
    data.Set("Kits", kits);
    data.Set("Ads", VideoOffers(call, player.profile));
    if (prizes.IsNull()) data.Remove("weeklyAwards");
    else data.Set("weeklyAwards", prizes);
    const Json& rates = call.world.options["ProfileInfo"];
    data.Set("VipExpRate", rates["vipExpRate"].DoubleOr(1));
    data.Set("VipSilverRate", rates["vipSilverRate"].DoubleOr(1));
    data.Set("EULA", true);  // this server has no terms to accept
    data.Set("ClanInfo", ClanInfoOf(call.world, player.playerId));
    return Json::Object({{"data", data},
                         {"timestamp", player.savedAt},
                         {"playerId", player.playerId},
                         {"playerPrivilege", int(call.world.IsModerator(player.playerId))}});
}

/// Money that the client lacks may be a reward whose answer got lost, and which it still offers.
void CorrectSave(Call& call, const Json& save) {
    call.purse.Correct(save);
    const auto isMissed = [&](const char* money) {
        return save[money].IsInteger() && save[money].AsInteger() < call.Player().profile[money].IntegerOr(0);
    };
    if (isMissed("Gold") || isMissed("Silver")) TellRewards(call);
}

/// Stores a save only if it is based on the stored version of the profile. Otherwise the client is sent that version.
void SaveProfile(Call& call) {
    Account& player = call.Player();
    const Json save = call.Object("data");
    const std::int64_t timestamp = call.Number("timestamp");
    const std::int64_t lastTimestamp = call.Number("lastTimestamp");
    const bool holdsCopy = player.savedAt != 0;
    const bool hasSeenCopy = holdsCopy && lastTimestamp == player.savedAt;
    const Json language = player.profile["LanguageIndex"];

    SettleAbandonedBattles(call);
    if (lastTimestamp == 0) PayWheelPrize(call);  // the last run may have ended in the middle of a spin
    if (!holdsCopy || hasSeenCopy) TakeSave(call, save, timestamp);
    TurnRewardDay(call);
    LinkSocialIds(call);
    const bool needsReload = call.world.players.TakeProfileReload(player.playerId) ||
                             Tournament::HasNewAnnouncement(player) || player.profile["LanguageIndex"] != language;
    if (hasSeenCopy && player.savedAt == timestamp && !needsReload) return CorrectSave(call, save);
    SendProfile(call, lastTimestamp == 0);
}

void AcceptEula(Call& call) { call.Player().profile.Set("EULA", true); }

}  // namespace

void SendProfile(Call& call, bool isStartOfRun) {
    const Json profile = ProfileToLoad(call, isStartOfRun);
    call.answer.Remove("profileChanges");  // the copy has them all
    call.answer.Set("profile", profile);
}

void AddPlayerPaths(Paths& paths) {
    paths["/player/save"] = SaveProfile;
    paths["/player/eula/accept"] = AcceptEula;
}

}  // namespace backend
