/*
 * Handles what the client reports back about notices: news that was read, the request to rate the
 * game, feedback and offers of other games. Rewards for a rating and for an installed offer are
 * paid once, and a mark in the profile remembers that. Repeated reports of either succeed without
 * pay. WithRatingRule serves the other direction and adapts the options to one player, by the same
 * count of battles that RateGame checks.
 */
#include <algorithm>
#include <string>

#include "backend/Days.h"
#include "backend/news/News.h"
#include "backend/paths/Paths.h"
#include "backend/storage/Feedback.h"
#include "engine/text/Strings.h"

namespace backend {
using engine::Json;

namespace {
constexpr std::int64_t BATTLES_BEFORE_RATING = 10, FEEDBACK_PER_DAY = 10;
constexpr std::size_t LONGEST_MESSAGE = 300, LONGEST_WRITTEN_EMAIL = 320;  // in characters

void AcknowledgeNotification(Call& call) {
    const std::int64_t id = call.Number("id");
    // The id does not say whether it belongs to news or to a tournament, so both are given it.
    AcknowledgeNews(call, id);
    Tournament::Acknowledge(call.Player(), id);
}

// ---- the rating

bool HasPlayedEnoughToRate(const Json& profile) {
    std::int64_t battles = 0;
    // The battles of all units are added up: 6 with one and 4 with another make the 10 that are
    // needed.
    for (const auto& [id, unit] : profile["Rozar"].Members()) battles += unit["battlesCount"].IntegerOr(0);
    return battles >= BATTLES_BEFORE_RATING;
}

void RateGame(Call& call) {
    const Json& profile = call.Player().profile;
    const Json& rules = call.world.options["GameData"]["rateGame"];
    const bool isDue = rules["enabled"].BoolOr(false) && HasPlayedEnoughToRate(profile);
    // For a player who has the mark already, neither the rule nor the reward is looked at, so a
    // repeated request succeeds and pays nothing.
    if (!profile["IsGameRated"].BoolOr(false)) {
        if (!isDue) RefuseAsInvalid("No rating was asked for");
        call.purse.Award(rules["price"]);
    }
    call.ChangeProfile("IsGameRated", true);
}

// Declining sets the same mark as rating, so a rating sent afterwards brings no reward.
void DeclineRating(Call& call) { call.ChangeProfile("IsGameRated", true); }

// ---- feedback

bool IsLongerThan(const std::string& text, std::size_t characters) {
    // The limit is in characters, while size() counts bytes, so the text is cut to the limit and
    // compared with itself. In UTF-8, 300 Cyrillic letters take 600 bytes and still fit into 300
    // characters.
    return engine::FirstCharacters(text, characters).size() < text.size();
}

void TakeFeedback(Call& call) {
    const Account& player = call.Player();
    const Feedback::Message message{call.world.calendar.UnixTime(), call.Text("message"), call.Text("email")};
    if (message.text.empty() || IsLongerThan(message.text, LONGEST_MESSAGE))
        throw Refusal(Error::INTERNAL_INVALID_FEEDBACK_MESSAGE, "The message is empty or too long");
    if (!message.email.contains('@') || IsLongerThan(message.email, LONGEST_WRITTEN_EMAIL))
        throw Refusal(Error::INTERNAL_INVALID_EMAIL, "That is no e-mail address");
    const auto isOfToday = [&](const Feedback::Message& kept) {
        // The division gives the number of the day, so the limit goes by calendar days of Unix
        // time and not by the last 24 hours. The tenth message of a day is kept, the eleventh
        // refused.
        return kept.sentAt / SECONDS_PER_DAY == message.sentAt / SECONDS_PER_DAY;
    };
    if (std::ranges::count_if(Feedback::MessagesOf(call.world.database, player.playerId), isOfToday) >=
        FEEDBACK_PER_DAY)
        throw Refusal(Error::INTERNAL_FEEDBACK_MESSAGES_LIMIT_EXCEEDED, "Too many messages today");
    Feedback::Keep(call.world.database, player.playerId, message);
    call.ChangeProfile("UnreadMessages", player.profile["UnreadMessages"].IntegerOr(0) + 1);
}

// ---- the offers of other games

const Json& OfferOf(const Call& call) { return call.world.options["NovaruOffer"]["games"][call.Text(PATH_REST_FIELD)]; }

/// Empty for an offer that was never clicked.
std::string OfferStatus(Call& call) {
    return call.Player().profile["NovaruOffers"][call.Text(PATH_REST_FIELD)]["status"].StringOr("");
}

/// The client replaces its table, so the whole of it is told.
void SetOfferStatus(Call& call, const char* status) {
    Json offers = call.Player().profile["NovaruOffers"];
    offers.Set(call.Text(PATH_REST_FIELD), Json::Object({{"status", status}}));
    call.ChangeProfile("NovaruOffers", offers);
}

void ClickOffer(Call& call) {
    if (!OfferOf(call)["enabled"].BoolOr(false)) RefuseAsInvalid("There is no such offer");
    // Installed has to survive another click. If it fell back to Clicked, the next report of an
    // installation would be paid again.
    SetOfferStatus(call, OfferStatus(call) == "Installed" ? "Installed" : "Clicked");
}

/// A repeated report succeeds without pay, since a client repeats a refused one every second.
void InstallOffer(Call& call) {
    const std::string status = OfferStatus(call);
    if (status.empty()) RefuseAsInvalid("The offer was not clicked");
    // The reward depends on the former status, so that status is read before SetOfferStatus
    // overwrites it.
    if (status != "Installed") call.purse.Award(OfferOf(call)["price"]);
    SetOfferStatus(call, "Installed");
}
}  // namespace

Json WithRatingRule(const Json& options, const Json& profile) {
    // The options go out unchanged if the player has enough battles or if there is no rule to
    // switch off.
    if (HasPlayedEnoughToRate(profile) || !options["GameData"]["rateGame"].IsObject()) return options;
    // The change is made in a copy, since the options passed in also hold for other players.
    Json own = options;
    own.Edit("GameData").Edit("rateGame").Set("enabled", false);
    return own;
}

void AddNoticePaths(Paths& paths) {
    paths["/player/notification/callback"] = AcknowledgeNotification;
    paths["/player/rateGame"] = RateGame;
    paths["/player/rateGameCancel"] = DeclineRating;
    paths["/player/feedback"] = TakeFeedback;
    // The two offer paths end with a slash because the offer's name follows it. The handlers read
    // that name from PATH_REST_FIELD.
    paths["/novaru/offers/click/"] = ClickOffer;
    paths["/novaru/offers/install/"] = InstallOffer;
}
}  // namespace backend
