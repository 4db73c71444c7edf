#pragma once
#include "game/state/project/web/IWebPageManager.h"

class ProfileInfo;
namespace Novaru::Core::Web {
class WebService;
}

/// Opens the account site's pages, and synchronizes the profile with the server when the player returns from them.
class WebPageManager : public engine::Component, public IWebPageManager {
public:
    /// The page's path; a clan's name follows as one more segment.
    static std::string GetURL(PageRoute page, const NV::Models::Clan* clan = nullptr);

    void OpenParticularClanWebPage(const NV::Models::Clan& clan) override {
        Open(GetURL(PageRoute::ClanSearch, &clan), {});
    }
    void OpenPage(PageRoute page) override { Open(GetURL(page), {}); }
    void OpenClansWebPage() override;
    void OpenPageWithParams(PageRoute page, const Query& parameters) override { Open(GetURL(page), parameters); }
    void OpenURL(const std::string& address) override;

protected:
    void OnWake() override;

private:
    void Open(const std::string& path, const Query& parameters);
    engine::Flow OnApplicationFocus(bool hasFocus);

    engine::Inject<engine::Runtime> _runtime;
    engine::Inject<ProfileInfo> _profileInfo;
    engine::Inject<Novaru::Core::Web::WebService> _webService;
    bool _isSiteOpened = false;
};
