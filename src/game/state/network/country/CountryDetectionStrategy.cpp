#include "game/state/network/country/CountryDetectionStrategy.h"

#include "engine/text/Strings.h"
#include "game/state/network/NetworkLog.h"
#include "game/state/project/Project.h"
#include "platform/Device.h"

namespace Novaru::Core::Network {

using platform::Target;

namespace {
std::string SimCountry() { return platform::Device().simCountry; }

/// The last part of "de-AT" or "zh-Hans-CN".
std::string CountryOf(const std::string& locale) {
    const auto dash = locale.rfind('-');
    return dash == locale.npos ? "" : locale.substr(dash + 1);
}

std::string LocaleCountry() { return CountryOf(platform::Device().locale); }

std::string FormatLocaleCountry() {
    constexpr int FIRST_API_LEVEL_WITH_FORMATS = 24;
    return ProjectLayer::Project::GetSDKLevel() >= FIRST_API_LEVEL_WITH_FORMATS
               ? CountryOf(platform::Device().formatLocale)
               : "";
}

/// The invariant region and "the world" name no country.
std::string CurrentRegion() {
    const std::string region = LocaleCountry();
    return region == "IV" || region == "001" ? "" : region;
}

constexpr auto STRATEGIES = std::to_array<CountryDetectionStrategy>({
    {"AndroidSimCountryDetectionStrategy", 20, Target::Android, SimCountry, true,
     "Ошибка при получении страны через Android TelephonyManager (SIM)."},
    {"IosSimCountryDetectionStrategy", 22, Target::IOS, SimCountry, true,
     "Ошибка при получении страны через нативное API SIM-карты iOS.",
     "Код страны, полученный от iOS SIM, невалиден: '"},
    {"Win32RegionCountryDetectionStrategy", 30, Target::Windows, LocaleCountry, false,
     "Ошибка при получении страны через Win32 API."},
    {"AndroidLocaleDetectionStrategy", 31, Target::Android, FormatLocaleCountry, true,
     "Не удалось определить страну через Locale.Category.FORMAT, пробуем следующий метод."},
    {"AndroidLocaleDetectionStrategy", 31, Target::Android, LocaleCountry, true,
     "Ошибка при получении страны через Android Configuration (регион)."},
    {"MacosLocaleCountryDetectionStrategy", 32, Target::MacOS, LocaleCountry, true,
     "Ошибка при получении страны через нативное API региональных настроек macOS."},
    {"IosLocaleCountryDetectionStrategy", 34, Target::IOS, LocaleCountry, true,
     "Ошибка при получении страны через нативное API региональных настроек iOS.",
     "Код страны, полученный от iOS Locale, невалиден: '"},
    {"RegionInfoCountryDetectionStrategy", 50, std::nullopt, CurrentRegion, false,
     "Не удалось получить системный регион через RegionInfo."},
});
static_assert(std::ranges::is_sorted(STRATEGIES, {}, &CountryDetectionStrategy::Priority));
}  // namespace

bool CountryCodeHelper::IsValidCountryCode(std::string_view code) {
    const auto isLetter = [](char character) { return character >= 'A' && character <= 'Z'; };
    return code.size() == 2 && std::ranges::all_of(engine::ToUpperAscii(code), isLetter);
}

std::span<const CountryDetectionStrategy> CountryDetectionStrategy::All() { return STRATEGIES; }

std::optional<std::string> CountryDetectionStrategy::TryDetect() const {
    if (Target && Target != platform::Build().target) return {};
    try {
        const std::string code = Source();
        if (code.empty()) return {};
        if (!IsChecked || CountryCodeHelper::IsValidCountryCode(code)) return engine::ToUpperAscii(code);
        if (!InvalidCodeText.empty()) Log::Error(std::string(InvalidCodeText) + code + "'");
    } catch (const std::exception& failure) {
        Log::Exception(failure, FailureText);
    }
    return {};
}

}  // namespace Novaru::Core::Network
