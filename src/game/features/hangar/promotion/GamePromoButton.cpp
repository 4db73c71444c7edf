/*
 * Shows a promoted game and, on a click, starts it or leads to its store page. OnClick tries the
 * ways in order and stops at the first that works: the installed game, the Play Store app, any app
 * that takes the market address, and finally the URL opener. Amazon builds go straight from the
 * first to Amazon's store.
 */
#include "game/features/hangar/promotion/GamePromoButton.h"

#include <exception>
#include <string>

#include "engine/interface/Sprite.h"
#include "engine/interface/TextMesh.h"
#include "game/state/project/GameIdentity.h"
#include "platform/Activity.h"
#include "platform/apps/UrlOpener.h"

using engine::LogInfo;
using platform::Activity;

COMPONENT(GamePromoButton, _lblGameName, _spr, OnClick);

namespace {
constexpr const char* STORE_PACKAGE = "com.android.vending";
constexpr const char* STORE_COMPONENT = "com.google.android.finsky.activities.LaunchUrlHandlerActivity";

bool StartGame(const std::string& package) {
    if (!Activity::Current().CanLaunch(package)) return false;
    LogInfo("Intent was found, launching activity");
    Activity::Current().Start({.package = package});
    return true;
}

bool StartStoreApp(const std::string& address) {
    if (!Activity::Current().CanLaunch(STORE_PACKAGE)) return false;
    LogInfo("Play Store Intent was found, opening Play Store activity");
    // Naming the package and component sends the address to the Play Store itself, without a
    // choice of apps.
    Activity::Current().Start({.package = STORE_PACKAGE, .component = STORE_COMPONENT, .data = address});
    return true;
}

bool StartAnyStore(const std::string& address) {
    LogInfo("Play Store wasn't started, launching market Intent");
    // With only an address, Android picks the app. Failure shows only as an exception, which Try
    // turns into false.
    Activity::Current().Start({.data = address});
    return true;
}

/// Logs a failure instead of throwing, so that the next way to open the store can be tried.
bool Try(bool (*way)(const std::string&), const std::string& target) {
    try {
        return way(target);
    } catch (const std::exception& failure) {
        LogInfo("Exception: {}", failure.what());
        return false;
    }
}
}  // namespace

void GamePromoButton::SetPromo(const GamePromo& promo) {
    _promo = promo;
    _lblGameName->SetText(promo.name);
}

void GamePromoButton::SetTexture(std::string_view spriteName) { _spr->SetImage(spriteName); }

void GamePromoButton::OnClick() {
    const std::string& package = _promo.iosScheme;
    if (Try(StartGame, package)) return;
    LogInfo("Launch Intent not found. Sending user to market");
    if (GameIdentity::IsGame(GameIdentity::Game::AmazonBuild))
        return _urlOpener->Open("amzn://apps/android?p=" + package);
    const std::string address = "market://details?id=" + package;
    // The && stops at the first success, so the opener runs only after both ways have failed.
    if (!Try(StartStoreApp, address) && !Try(StartAnyStore, address)) _urlOpener->Open(address);
}
