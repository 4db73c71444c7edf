/*
 * Checks that the country code comes from the first device source that names one, and that the
 * start of the game goes on when none does. The first test feeds a table of device data to
 * providers; the second runs a game and reads the flag its start leaves.
 */
#include "game/state/network/country/CountryProvider.h"

#include "game/state/network/startup/AppInitial.h"
#include "platform/Build.h"
#include "platform/Device.h"
#include "support/Game.h"

using namespace Novaru::Core::Network;
using platform::Target;

TEST(CountryProvider, TakesTheFirstSourceThatNamesACountry) {
    // A SIM code needs two letters, so "rus" and "r1" are passed over, and on Windows even "fr" is
    // ignored.
    const struct {
        Target target;
        std::string sim, locale;
        std::optional<std::string> country;
        // Looked at before the locale: "de-CH" beats "en-US" and gives CH, while "de" has no
        // region, so US stands.
        std::string formats = {};
    } cases[] = {
        {Target::Android, "ru", "de-AT", "RU"},
        {Target::Android, "", "de-AT", "AT"},
        {Target::Android, "rus", "zh-Hans-CN", "CN"},
        {Target::Android, "r1", "de", {}},
        {Target::Android, "", "en-001", {}},
        {Target::Android, "", "es-419", "419"},
        {Target::Android, "", "en-US", "CH", "de-CH"},
        {Target::Android, "", "en-US", "US", "de"},
        {Target::IOS, "fr", "de-AT", "FR"},
        {Target::Windows, "fr", "de-at", "AT"},
    };
    Stage stage;
    for (const auto& [target, sim, locale, country, formats] : cases) {
        platform::Build().target = target;
        platform::Device().simCountry = sim;
        platform::Device().locale = locale;
        platform::Device().formatLocale = formats;
        EXPECT_EQ(stage.Await(stage.services.Create<CountryProvider>().GetCountryCodeAsync()), country)
            << sim << " " << locale;
    }
}

TEST(CountryDetectionService, TheStartUpGoesOnWithoutACountry) {
    Game game;
    platform::Device().locale = platform::Device().formatLocale = "";
    EXPECT_TRUE(game.Until("server").Get<AppInitial>().HasAny(AppInitialFlags::CountryCodeDetectionError));
}
