#include <algorithm>

#include "backend/community/ClanRules.h"
#include "backend/community/Names.h"
#include "backend/site/Site.h"
#include "engine/storage/Files.h"
#include "engine/storage/Resources.h"
#include "engine/text/Strings.h"
#include "game/common/identity/ClanEmblem.h"

namespace backend {

using namespace engine;

namespace {

constexpr const char* SEARCH_PAGE = "/public/profile/searchClans";
constexpr const char* OWN_CLAN_PAGE = "/public/profile/myClan";
constexpr const char* EMBLEMS = "/public/emblems";
constexpr std::int64_t MAX_FOUND = 50;

Html Emblem(std::string_view name) { return Html(R"(<img src="{}/{}" alt="">)", EMBLEMS, name); }

HttpResponse ShowEmblem(PageCall& call) {
    if (std::ranges::count(CLAN_EMBLEMS, call.rest) == 0) return NotFound();
    auto picture = ReadFile(Resources::FindFolder() / "look/icons" / (call.rest + ".svg"));
    return picture ? ServedFile("image/svg+xml", std::move(*picture)) : NotFound();
}

/// The button with which the visitor applies, or the reason why there is none.
Html Application(PageCall& call, const Clan& clan) {
    const std::int64_t playerId = call.Player().playerId;
    if (const auto own = call.world.clans.Of(playerId)) return own->id == clan.id ? Html("Your clan") : Html();
    if (call.world.clans.HasApplied(playerId, clan.id)) return Html("You have applied");
    if (std::ssize(clan.members) >= MaxClanMembers(call.world)) return Html("Full");
    return call.PostForm(SEARCH_PAGE, "apply", Html(R"(<button name="clanId" value="{}">Apply</button>)", clan.id));
}

Html ClanTable(PageCall& call, const std::vector<Clan>& clans) {
    if (clans.empty()) return Html("<p>No clan was found.</p>");
    Html rows;
    for (const Clan& clan : clans)
        rows += Html("<tr><td>{} {}</td><td>{} / {}</td><td>{}</td><td>{}</td></tr>\n", Emblem(clan.image), clan.name,
                     clan.members.size(), MaxClanMembers(call.world),
                     call.world.scores.ScoreOf(ALL_TIME, CLANS, clan.id), Application(call, clan));
    return Html("<table><tr><th>Clan</th><th>Members</th><th>Score</th><th></th></tr>\n{}</table>", rows);
}

Html FoundingForm(PageCall& call) {
    Html emblems;
    for (const std::string_view emblem : CLAN_EMBLEMS)
        emblems +=
            Html(R"(<label><input type="radio" name="emblem" value="{0}" aria-label="{0}" required>{1}</label> )",
                 emblem, Emblem(emblem));
    const Html fields(R"(<p><label>Name <input name="name" minlength="{}" maxlength="{}" required></label></p>)"
                      "<p>{}</p><button>Found the clan</button>",
                      SHORTEST_NAME, LONGEST_NAME, emblems);
    return Html("<h2>Found a clan</h2><p>From level {}.</p>{}",
                call.world.options["ClanSettings"]["minLevelCreator"].IntegerOr(1),
                call.PostForm(SEARCH_PAGE, "found", fields));
}

HttpResponse ShowSearch(PageCall& call) {
    const bool isMember = call.world.clans.Of(call.Player().playerId).has_value();
    const std::string text = call.rest.empty() ? call.Text("search") : call.rest;
    Html content(R"(<form action="{}"><input type="hidden" name="visit" value="{}">)"
                 R"(<input name="search" value="{}" aria-label="Clan name"> <button>Search</button></form>)",
                 SEARCH_PAGE, call.Text("visit"), text);
    content += ClanTable(call, call.world.clans.Search(Trim(text), MAX_FOUND));
    content += isMember ? Html(R"(<p><a href="{}">My clan</a></p>)", call.LinkTo(OWN_CLAN_PAGE)) : FoundingForm(call);
    return PlainPage("Clans", content);
}

HttpResponse ShowOwnClan(PageCall& call) {
    World& world = call.world;
    const auto clan = world.clans.Of(call.Player().playerId);
    const Html searchLink(R"(<p><a href="{}">Search for clans</a></p>)", call.LinkTo(SEARCH_PAGE));
    if (!clan) return PlainPage("My clan", Html("<p>You are in no clan.</p>{}", searchLink));

    Html rows;
    for (const std::int64_t member : clan->members)
        rows +=
            Html("<tr><td>{}</td><td>{}</td><td>{}</td><td>{}</td></tr>\n",
                 world.accounts.CardOf(member).value().nickName, member == clan->Commander() ? "Commander" : "Fighter",
                 world.scores.ScoreOf(WEEK, WORLD, member), world.scores.ScoreOf(ALL_TIME, WORLD, member));
    return PlainPage(
        clan->name, Html("<p>{} {} of {} members</p>"
                         "<table><tr><th>Player</th><th>Rank</th><th>This week</th><th>Score</th></tr>\n{}</table>{}{}",
                         Emblem(clan->image), clan->members.size(), MaxClanMembers(world), rows,
                         call.PostForm(OWN_CLAN_PAGE, "leave", Html("<button>Leave the clan</button>")), searchLink));
}

HttpResponse Submit(PageCall& call) {
    const std::string action = call.Text("action");
    if (action == "found") FoundClan(call, Trim(call.Text("name")), call.Text("emblem"));
    else if (action == "apply") ApplyToClan(call, call.Number("clanId"));
    else if (action == "leave") LeaveClan(call);
    else RefuseAsInvalid("The form names no action.");
    return SeeOther(call.LinkTo(action == "found" ? OWN_CLAN_PAGE : SEARCH_PAGE));
}

}  // namespace

void AddClanPages(Pages& pages) {
    pages[SEARCH_PAGE] = {.show = ShowSearch, .submit = Submit, .takesRest = true};
    pages[OWN_CLAN_PAGE] = {.show = ShowOwnClan, .submit = Submit};
    pages[EMBLEMS] = {.show = ShowEmblem, .takesRest = true};
}

}  // namespace backend
