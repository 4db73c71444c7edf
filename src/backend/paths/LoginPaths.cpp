#include <algorithm>
#include <limits>
#include <string>

#include "backend/identity/Passwords.h"
#include "backend/paths/Paths.h"
#include "backend/site/PageVisits.h"
#include "engine/crypto/Digest.h"
#include "engine/text/EmailAddress.h"
#include "engine/text/Strings.h"

namespace backend {

using namespace engine;

namespace {

constexpr std::size_t LONGEST_EMAIL = 254;
constexpr std::int64_t MOST_WRONG_PASSWORDS = 5, LOCK_SECONDS = 60;
/// From this level on, a device may leave an account only if the player can log in to it again.
constexpr int FIRST_LEVEL_TO_KEEP = 3;

bool IsForbiddenInEmail(char32_t character) {
    const bool isCyrillic = character >= U'\u0400' && character <= U'\u04FF';
    const bool isControl = character <= U' ' || (character >= U'\u007F' && character <= U'\u00A0');
    return isCyrillic || isControl || character == U',' || character == U'\uFFFD';
}

bool IsEmail(std::string_view text) {
    return text.size() <= LONGEST_EMAIL && IsShapedLikeEmail(text) &&
           std::ranges::none_of(ToCharacters(text), IsForbiddenInEmail);
}

void Register(Call& call) {
    const std::int64_t playerId = call.Player().playerId;
    const std::string email = call.Text("email");
    if (!IsEmail(email)) throw Refusal(Error::INTERNAL_INVALID_EMAIL, "This is no e-mail address");
    if (const auto taken = call.world.logins.FindByEmail(email); taken && taken->playerId != playerId)
        throw Refusal(Error::INTERNAL_EMAIL_ALREADY_EXIST, "The address is taken");

    Login login = call.world.logins.Of(playerId);
    login.email = email;
    call.world.logins.Store(login);
    call.ChangeProfile("Email", email);
}

/// Counts a wrong password, and locks the login at the fifth. A lock from a date that lies ahead does not hold.
bool CheckPassword(Call& call, Login login) {
    const std::int64_t now = call.world.calendar.UnixTime();
    if (login.lockedAt <= now && now < login.lockedAt + LOCK_SECONDS) return false;

    const bool isRight = login.IsComplete() && IsSameSecret(call.Text(PASSWORD_HASH), login.passwordHash);
    login.wrongPasswords = isRight ? 0 : login.wrongPasswords + 1;
    if (login.wrongPasswords >= MOST_WRONG_PASSWORDS) {
        login.wrongPasswords = 0;
        login.lockedAt = now;
    }
    call.world.logins.Store(login);
    return isRight;
}

bool MayBeLeft(Call& call) {
    const std::int64_t playerId = call.Player().playerId;
    if (call.world.logins.Of(playerId).IsComplete()) return true;
    return call.purse.Level() < FIRST_LEVEL_TO_KEEP && !call.world.payments.HasPaid(playerId);
}

/// Moves the calling device to the account. The account also gets a new save time: saves that a client formed before
/// the move do not name it as their last one, and so are not stored.
void MoveDevice(Call& call, std::int64_t playerId) {
    constexpr std::int64_t LATEST = std::numeric_limits<std::int64_t>::max() - 1;
    const std::int64_t formerSavedAt = call.Player().savedAt;
    call.world.accounts.MoveDevice(call.Text("token"), call.Text("device"), playerId);
    call.ChangePlayer();

    std::int64_t& savedAt = call.Player().savedAt;
    savedAt = std::min(std::max({savedAt, formerSavedAt, call.world.calendar.GameTimeStamp()}), LATEST) + 1;
}

void LogIn(Call& call) {
    const std::int64_t presentId = call.Player().playerId;
    const auto login = call.world.logins.FindByEmail(call.Text("email"));
    if (!login) throw Refusal(Error::INTERNAL_PLAYER_NOT_REGISTERED, "Nobody has this address");
    if (!CheckPassword(call, *login)) {
        // Thrown, the refusal would undo the count.
        call.answer = Refusal(Error::INTERNAL_INVALID_PASSWORD, "Wrong password, or too many tries").Answer();
        return;
    }
    if (login->playerId != presentId) {
        if (!MayBeLeft(call))
            throw Refusal(Error::INTERNAL_IS_NOT_MATCHED_ACCOUNTS, "Register the present account first");
        MoveDevice(call, login->playerId);
    }
    call.ChangePlayer();  // the sale changes the stored account
    BeginPlaying(call.world, call.world.accounts.FindById(login->playerId).value());
    SendProfile(call, false);
}

/// The game opens a page in the browser with this key, and not with the session's token: addresses are shown to others,
/// and stand in the list of the machine's processes.
void MakePageKey(Call& call) {
    const std::string token = call.Text("token");
    const auto playerId = call.world.accounts.OwnerOf(token);
    if (!playerId) throw Refusal(Error::PLAYER_UNKNOWN_TOKEN, "Unknown player");
    call.answer.Set("key", PageVisits(call.world.database, call.world.calendar.UnixTime()).MakeKey({*playerId, token}));
}

}  // namespace

void AddLoginPaths(Paths& paths) {
    paths["/player/registration/register"] = Register;
    paths[LOGIN_PATH] = LogIn;
    paths["/player/pageKey"] = MakePageKey;
}

}  // namespace backend
