/*
 * Gathers what the video provider is told about the player: country, language, screen size,
 * advertising identifier and whether European privacy rules apply. The two country tables answer
 * separate questions, and one helper searches both with the profile's country code. The session
 * and client records are filled through the same methods, so both describe the player alike.
 */
#include "game/features/ads/playerwon/PlayerWonConfigurator.h"

#include "engine/graphics/Screen.h"
#include "engine/text/Strings.h"
#include "game/common/localization/LocalizationLanguage.h"
#include "game/common/localization/Localizer.h"
#include "game/state/profile/ProfileInfo.h"

namespace {

constexpr std::string_view GDPR_COUNTRIES[] = {"at", "be", "bg", "hr", "cy", "cz", "dk", "ee", "fi", "fr",
                                               "de", "gr", "hu", "ie", "it", "lv", "lt", "lu", "mt", "nl",
                                               "pl", "pt", "ro", "sk", "si", "es", "se", "gb"};
constexpr std::string_view PROVIDER_COUNTRIES[] = {
    "cn", "in", "us", "br", "ru", "mx", "jp", "vn", "tr", "ir", "de", "it", "fr", "es", "gb", "at", "iq", "ua",
    "pk", "za", "co", "ph", "eg", "ar", "ve", "id", "ng", "ca", "be", "nl", "pl", "cz", "ch", "cl", "my", "kz"};

// The case of the profile's code does not matter; an empty code matches no entry.
bool IsPlayersCountryIn(std::span<const std::string_view> codes) {
    const std::string& country = ProfileInfo::Instance->CountryCode();
    return std::ranges::any_of(codes, [&](std::string_view code) { return engine::EqualsIgnoringCase(code, country); });
}

}  // namespace

// "de" in the profile gives "DE". "se" is not in the provider's table and gives "XX", yet it is in
// the GDPR table, so IsGdprUser has to look up the profile's code and not this result.
std::string PlayerWonConfigurator::Country() {
    return IsPlayersCountryIn(PROVIDER_COUNTRIES) ? engine::ToUpperAscii(ProfileInfo::Instance->CountryCode()) : "XX";
}

bool PlayerWonConfigurator::IsGdprUser() { return IsPlayersCountryIn(GDPR_COUNTRIES); }

std::string PlayerWonConfigurator::Language() {
    return std::string(TraitsOf(Localizer::Instance->Language()).videoAdCode);
}

VideoAdSessionDetails PlayerWonConfigurator::GetSessionDetails() {
    return {.country = Country(), .lang = Language(), .gdpr = IsGdprUser()};
}

// An empty slot id becomes nullopt, which keeps its key out of the JSON; an empty client address
// is still sent.
VideoAdClientDetails PlayerWonConfigurator::GetClientDetails(std::string clientIp, std::string slotId) {
    const engine::Resolution screen = engine::Screen::Current().CurrentResolution();
    return {.country = Country(),
            .idfa = Idfa(),
            .lang = Language(),
            .ip = std::move(clientIp),
            .w = screen.width,
            .h = screen.height,
            .slot_id = slotId.empty() ? std::nullopt : std::optional(std::move(slotId)),
            .gdpr = IsGdprUser()};
}
