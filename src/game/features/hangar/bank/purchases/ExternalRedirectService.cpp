/*
 * Reads the redirect profile from the game options whenever they load, and opens the payment page
 * for an item on request. Callers ask first whether to redirect: only Force says yes, while
 * Recommended counts as no.
 */
#include "game/features/hangar/bank/purchases/ExternalRedirectService.h"

#include "game/common/data/CollectionExtensions.h"
#include "game/common/logging/Log.h"
#include "game/state/config/GameData.h"
#include "game/state/project/web/IWebPageManager.h"

void ExternalRedirectService::Initialize() {
    _gameData->OnOptionsLoad.Add(engine::On<&ExternalRedirectService::ParseOptions>(this));
}

void ExternalRedirectService::ParseOptions(const engine::Json& options) {
    int profile = 0;
    if (!CollectionExtensions::Extract(options, "RedirectProfile", profile, false)) return;
    // Checked before the cast, so that the state is one of the named values. The range is -1 to 1:
    // a profile of 2 is logged, and the former state stays.
    if (profile < int(State::Disable) || profile > int(State::Force))
        return Novaru::Core::Analysis::Log::Error("Invalid redirect profile value");
    _currentState = State(profile);
}

void ExternalRedirectService::RedirectToAccountShop(const std::string& itemId) {
    _webPageManager->OpenPageWithParams(PageRoute::Payment, {{"type", "purchase"}, {"itemId", itemId}});
}
