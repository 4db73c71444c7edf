#include "backend/site/Site.h"

#include <ranges>

#include "backend/http/FormLimit.h"
#include "backend/site/KitPictures.h"
#include "backend/site/PageVisits.h"
#include "backend/site/ProfilePages.h"
#include "engine/crypto/Digest.h"
#include "engine/network/HttpStatus.h"
#include "engine/text/Strings.h"

namespace backend {

using namespace engine;

namespace {

/// Pages and their addresses must reach no cache and no other site. They run no scripts.
constexpr std::pair<const char*, const char*> PROTECTIVE_HEADERS[] = {
    {"Content-Security-Policy",
     "default-src 'none'; style-src 'unsafe-inline'; img-src 'self'; form-action 'self'; frame-ancestors 'none'"},
    {"Referrer-Policy", "no-referrer"},
    {"Cache-Control", "no-store"},
    {"X-Content-Type-Options", "nosniff"}};

HttpResponse ErrorPage(int status, std::string_view reason) {
    HttpResponse response = PlainPage("That did not work", Html("<p>{}</p>", reason));
    response.status = status;
    return response;
}

/// Without those by which the game's own requests name a player.
WebForm FieldsOf(std::string_view query, std::string_view body) {
    WebForm fields;
    for (const std::string_view encoded : {query, body}) {
        if (IsFormTooLarge(encoded)) RefuseAsInvalid("The form is too large.");
        const WebForm decoded = WebForm::Decode(encoded);
        for (const auto& [name, value] : decoded.Fields())
            if (name != "device" && name != "token") fields.AddField(name, value);
    }
    return fields;
}

// ---- the visitor

constexpr std::size_t COOKIE_BYTES = 24;

/// A page over http can neither read nor replace a cookie that another server on the same host has set over https, so
/// the two need different names.
std::string_view CookieName(const World& world) { return world.isForFriends ? "__Secure-marrowgate=" : "marrowgate="; }

/// The value of the browser's cookie; empty if it has sent none.
std::string BrowserOf(const World& world, const HttpRequest& request) {
    const std::string_view name = CookieName(world);
    const std::string cookies = request.headers.Find("Cookie").value_or("");
    for (const auto part : std::views::split(cookies, ';')) {
        const std::string_view cookie = Trim(std::string_view(part));
        if (cookie.starts_with(name)) return std::string(cookie.substr(name.size()));
    }
    return {};
}

/// The key with which the game has opened the page.
std::string KeyIn(std::string_view query) { return WebForm::Decode(query).Find("token").value_or(""); }

/// Lets the browser go on to an address that opens nothing elsewhere: players show addresses to others.
HttpResponse BeginVisit(World& world, const HttpRequest& request, std::string_view query) {
    PageVisits visits(world.database, world.calendar.UnixTime());
    std::string key = KeyIn(query);
    // A game that knows no keys uses its session's token.
    if (const auto player = world.accounts.OwnerOf(key)) key = visits.MakeKey({*player, key});
    // It may be that of another visit, or of another server on this host, which must go on.
    std::string browser = BrowserOf(world, request);
    if (browser.size() != 2 * COOKIE_BYTES) browser = RandomSecretHex(COOKIE_BYTES);
    const auto visit = visits.Begin(key, browser);
    if (!visit)
        return ErrorPage(HttpStatus::FORBIDDEN,
                         "This link has expired: it works once, and for a minute. Open the page from the game again.");

    WebForm fields = FieldsOf(query, {});
    fields.AddField("visit", *visit);
    HttpResponse response = SeeOther("?" + fields.Encoded());
    response.headers.Set("Set-Cookie", fmt::format("{}{}; Path={}; HttpOnly; SameSite=Strict{}", CookieName(world),
                                                   browser, Site::ROOT, world.isForFriends ? "; Secure" : ""));
    return response;
}

std::string_view WhyUnknown(const World& world, const HttpRequest& request) {
    return BrowserOf(world, request).empty()
               ? "This page opens only in the browser to which a game has sent it, and only if that accepts cookies. "
                 "Open it from your game."
               : "This page has expired. Open it from the game again.";
}

HttpResponse Run(World& world, const Page& page, const HttpRequest& request, std::string_view query, std::string rest) {
    const bool isPost = request.method == "POST";
    const Page::Handler handler = isPost ? page.submit : page.show;
    if (!handler) return ErrorPage(HttpStatus::METHOD_NOT_ALLOWED, "This page cannot be used that way.");

    if (request.method == "GET" && !KeyIn(query).empty()) return BeginVisit(world, request, query);
    WebForm fields = FieldsOf(query, request.body);
    fields.AddField("token", Site::VisitorsToken(world, request, query));
    Database::Transaction transaction(world.database);
    PageCall call(world, std::move(fields), std::move(rest));
    HttpResponse response = handler(call);
    if (handler == page.submit) {  // also a GET of a page that names one function for both
        call.StorePlayer();
        transaction.Commit();
    }
    return response;
}

}  // namespace

void ProtectFromOtherSites(HttpResponse& response) {
    for (const auto& [name, value] : PROTECTIVE_HEADERS) response.headers.Set(name, value);
}

Site::Site() {
    AddClanPages(_pages);
    AddPasswordPage(_pages);
    AddKitPictures(_pages);
    AddProfilePages(_pages);
}

std::string Site::VisitorsToken(World& world, const HttpRequest& request, std::string_view query) {
    const std::string visit = WebForm::Decode(query).Find("visit").value_or("");
    const auto session = PageVisits(world.database, world.calendar.UnixTime()).Find(visit, BrowserOf(world, request));
    // The game may have moved to another account, for which this page was not meant.
    return session && world.accounts.OwnerOf(session->token) == session->playerId ? session->token : "";
}

HttpResponse Site::Answer(World& world, const HttpRequest& request, std::string_view query) const {
    HttpResponse response;
    try {
        response = Route(world, request, query);
    } catch (const Refusal& refusal) {
        response = refusal.code == Error::PLAYER_UNKNOWN_TOKEN
                       ? ErrorPage(HttpStatus::FORBIDDEN, WhyUnknown(world, request))
                       : ErrorPage(HttpStatus::BAD_REQUEST, refusal.what());
    }
    ProtectFromOtherSites(response);
    return response;
}

HttpResponse Site::Route(World& world, const HttpRequest& request, std::string_view query) const {
    const std::string& url = request.url;
    if (const auto found = _pages.find(url); found != _pages.end())
        return Run(world, found->second, request, query, {});
    for (const auto& [path, page] : _pages)
        if (page.takesRest && url.starts_with(path + "/"))
            return Run(world, page, request, query, url.substr(path.size() + 1));
    return NotFound();
}

}  // namespace backend
