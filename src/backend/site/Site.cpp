#include "backend/site/Site.h"

#include "backend/http/FormLimit.h"
#include "backend/site/KitPictures.h"
#include "backend/site/ProfilePages.h"
#include "engine/network/HttpStatus.h"
#include "engine/network/PercentEncoding.h"

namespace backend {

using namespace engine;

namespace {

/// The address holds the session token, so it must reach no cache and no other site. Pages run no scripts.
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

/// Without "device", by which the game's own requests may name a player.
WebForm FieldsOf(std::string_view query, std::string_view body) {
    WebForm fields;
    for (const std::string_view encoded : {query, body}) {
        if (IsFormTooLarge(encoded)) throw Refusal(Error::INTERNAL_INVALID_PARAMETERS, "The form is too large.");
        const WebForm decoded = WebForm::Decode(encoded);
        for (const auto& [name, value] : decoded.Fields())
            if (name != "device") fields.AddField(name, value);
    }
    return fields;
}

// ---- the session's token, which the game puts into the address

constexpr std::string_view COOKIE = "marrowgateToken=";

/// Lets a browser keep the token, and go on to the address without it: a player may show that one to others.
std::optional<HttpResponse> TakeOverToken(const World& world, const HttpRequest& request, std::string_view query) {
    const bool isOpenedByBrowser = request.headers.Find("Sec-Fetch-Mode") == "navigate";
    const WebForm all = FieldsOf(query, {});
    const auto token = all.Find("token");
    if (request.method == "POST" || !isOpenedByBrowser || !token) return {};
    WebForm others;
    for (const auto& [name, value] : all.Fields())
        if (name != "token") others.AddField(name, value);
    HttpResponse response = SeeOther("?" + others.Encoded());
    response.headers.Set("Set-Cookie",
                         fmt::format("{}{}; Path={}; HttpOnly; SameSite=Strict{}", COOKIE, PercentEncode(*token),
                                     Site::ROOT, world.isForFriends ? "; Secure" : ""));
    return response;
}

/// Only to show a page: a form brings its token along, since other sites may send one, too.
std::string TokenKeptByBrowser(const HttpRequest& request) {
    const std::string cookies = request.headers.Find("Cookie").value_or("");
    const std::size_t start = cookies.find(COOKIE);
    if (request.method == "POST" || start == cookies.npos) return {};
    const std::string_view token = std::string_view(cookies).substr(start + COOKIE.size());
    return PercentDecode(token.substr(0, token.find(';')));
}

HttpResponse Run(World& world, const Page& page, const HttpRequest& request, std::string_view query, std::string rest) {
    const bool isPost = request.method == "POST";
    const Page::Handler handler = isPost ? page.submit : page.show;
    if (!handler) return ErrorPage(HttpStatus::METHOD_NOT_ALLOWED, "This page cannot be used that way.");

    if (auto redirect = TakeOverToken(world, request, query)) return *std::move(redirect);
    WebForm fields = FieldsOf(query, request.body);
    if (!fields.Find("token")) fields.AddField("token", TokenKeptByBrowser(request));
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

HttpResponse Site::Answer(World& world, const HttpRequest& request, std::string_view query) const {
    HttpResponse response;
    try {
        response = Route(world, request, query);
    } catch (const Refusal& refusal) {
        response = refusal.code == Error::PLAYER_UNKNOWN_TOKEN
                       ? ErrorPage(HttpStatus::FORBIDDEN, "This link has expired. Open the page from the game again.")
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
