#pragma once
#include "engine/Engine.h"

namespace NV::Models {
struct Clan;
}

/// The pages of the player's account site.
NAMED_ENUM(PageRoute, std::int32_t, ClanInfo, ClanSearch, Statistics, Shop, ClanContribution, Support, Payment)

/// Opens pages of the player's account site in the browser.
class IWebPageManager {
public:
    using Query = std::vector<std::pair<std::string, std::string>>;

    virtual ~IWebPageManager() = default;
    virtual void OpenParticularClanWebPage(const NV::Models::Clan& clan) = 0;
    virtual void OpenPage(PageRoute page) = 0;
    /// The player's own clan, or without one the search for clans.
    virtual void OpenClansWebPage() = 0;
    virtual void OpenPageWithParams(PageRoute page, const Query& parameters) = 0;
    virtual void OpenURL(const std::string& address) = 0;
};
