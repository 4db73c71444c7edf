/*
 * Turns pages into paths, hands them to the web service and remembers that the site was opened.
 * When the application regains focus, that flag decides whether the profile is saved to the
 * server. Both ways of opening, by path and by address, set the flag.
 */
#include "game/state/project/web/WebPageManager.h"

#include "engine/network/PercentEncoding.h"
#include "game/state/config/GameData.h"
#include "game/state/network/startup/WebService.h"
#include "game/state/profile/ProfileInfo.h"

COMPONENT(WebPageManager);

std::string WebPageManager::GetURL(PageRoute page, const NV::Models::Clan* clan) {
    static const std::map<PageRoute, std::string> ROUTES = {
        {PageRoute::ClanInfo, "/public/profile/myClan"},
        {PageRoute::ClanSearch, "/public/profile/searchClans"},
        {PageRoute::Statistics, "/public/profile/"},
        {PageRoute::Shop, "/public/profile/shop"},
        {PageRoute::ClanContribution, "/public/profile/contribution"},
        {PageRoute::Support, "/public/profile/feedback"},
        {PageRoute::Payment, "/public/profile/paymentMethods"},
    };
    // A name of dots would lead to another path, so it is left out and the plain page opens. A
    // clan named "A B" adds "/A%20B".
    bool isSegment = clan && clan->Name != "." && clan->Name != "..";  // which browsers follow, even when encoded
    return ROUTES.at(page) + (isSegment ? "/" + engine::PercentEncode(clan->Name) : "");
}

void WebPageManager::OnWake() { _runtime->onFocus.Add(engine::On<&WebPageManager::OnApplicationFocus>(this)); }

void WebPageManager::OpenClansWebPage() {
    OpenPage(_profileInfo->Clan() ? PageRoute::ClanInfo : PageRoute::ClanSearch);
}

void WebPageManager::Open(const std::string& path, const Query& parameters) {
    _isSiteOpened = true;
    _webService->OpenURL(path, parameters);
}

void WebPageManager::OpenURL(const std::string& address) {
    _isSiteOpened = true;
    _webService->OpenDirectURL(address);
}

engine::Flow WebPageManager::OnApplicationFocus(bool hasFocus) {
    // The order of the tests matters: losing focus keeps the flag for the return, while gaining it
    // clears the flag, even outside the hangar. One opening thus leads to one save at most.
    if (!hasFocus || !std::exchange(_isSiteOpened, false) || !GameData::IsHangarScene()) co_return;
    co_await engine::NextFrame();
    _profileInfo->SaveToServer();
}
