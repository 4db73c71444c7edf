#include "backend/identity/Passwords.h"

#include <fmt/format.h>

#include <algorithm>

#include "backend/http/FormLimit.h"
#include "backend/site/Site.h"
#include "engine/crypto/Password.h"
#include "engine/network/PercentEncoding.h"
#include "engine/text/Strings.h"

namespace backend {

using namespace engine;

namespace {

bool IsPassword(std::string_view text) { return !text.empty() && FirstCharacters(text, LONGEST_PASSWORD) == text; }

HttpResponse ShowPasswordForm(PageCall& call) {
    const Json& profile = call.Player().profile;
    const std::string email = profile["Email"].StringOr("");
    const Html whose =
        email.empty() ? Html("<p>To log in with it, {} also needs an e-mail address. Register one in the game.</p>",
                             profile["NickName"].StringOr(""))
                      : Html("<p>For {}, who logs in as {}.</p>", profile["NickName"].StringOr(""), email);
    const Html fields(R"(<p><label>New password <input type="password" name="password" maxlength="{}" )"
                      R"(autocomplete="new-password" required></label></p><button>Set the password</button>)",
                      LONGEST_PASSWORD);
    return PlainPage("Set your password", Html("{}{}", whose, call.PostForm(PASSWORD_PAGE, "set", fields)));
}

HttpResponse SetPassword(PageCall& call) {
    Login login = call.world.logins.Of(call.Player().playerId);
    login.passwordHash = call.Text(PASSWORD_HASH);
    if (login.passwordHash.empty())
        throw Refusal(Error::INTERNAL_INVALID_PASSWORD,
                      fmt::format("A password has 1 to {} characters.", LONGEST_PASSWORD));
    login.wrongPasswords = login.lockedAt = 0;
    call.world.logins.Store(login);
    return PlainPage("Your password is set", Html("<p>You can go back to the game.</p>"));
}

}  // namespace

bool CarriesPassword(const HttpRequest& request) {
    return request.method == "POST" && (request.url == LOGIN_PATH || request.url == PASSWORD_PAGE);
}

std::optional<UnhashedPassword> FindPassword(const HttpRequest& request, std::string_view query,
                                             const WorldAccess& visit) {
    if (!CarriesPassword(request) || IsFormTooLarge(request.body) || IsFormTooLarge(query)) return {};
    const WebForm form = WebForm::Decode(request.body);
    const auto text = [&](std::string_view field) { return form.Find(field).value_or(""); };
    std::optional<UnhashedPassword> password;
    if (!IsPassword(text("password"))) return {};

    visit([&](World& world) {
        if (request.url == PASSWORD_PAGE) {
            if (!Site::VisitorsToken(world, request, query).empty()) password.emplace(text("password"));
            return;
        }
        const std::string token = text("token");
        const bool isKnown = token.empty() ? world.accounts.FindByDevice(text("device")).has_value()
                                           : world.accounts.OwnerOf(token).has_value();
        const auto login = isKnown ? world.logins.FindByEmail(text("email")) : std::nullopt;
        if (login && login->IsComplete()) password.emplace(text("password"), login->passwordHash);
    });
    return password;
}

std::string BodyWithPasswordHash(const HttpRequest& request, std::string_view query, const WorldAccess& visit) {
    if (!CarriesPassword(request)) return request.body;
    const auto password = FindPassword(request, query, visit);
    const std::string hash = !password                      ? ""
                             : password->storedHash.empty() ? HashPassword(password->text)
                                                            : HashPasswordLike(password->text, password->storedHash);
    return fmt::format("{}&{}={}", request.body, PASSWORD_HASH, PercentEncode(hash));
}

void AddPasswordPage(Pages& pages) { pages[PASSWORD_PAGE] = {.show = ShowPasswordForm, .submit = SetPassword}; }

}  // namespace backend
