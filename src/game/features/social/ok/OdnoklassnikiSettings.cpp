#include "game/features/social/ok/OdnoklassnikiSettings.h"

#include "platform/networks/NetworkAccess.h"

OdnoklassnikiSettings& OdnoklassnikiSettings::Instance() {
    static engine::PerRun<std::shared_ptr<OdnoklassnikiSettings>> instance;
    if (*instance) return **instance;
    OdnoklassnikiSettings& settings = *(*instance = std::make_shared<OdnoklassnikiSettings>());
    if (const auto values = platform::LoadNetworkSettings("OkSettings")) {
        settings._gameGroupId = (*values)["gameGroupId"].StringOr(settings._gameGroupId);
        settings._baseUrlForPostImages = (*values)["baseUrlForPostImages"].StringOr(SiteAddress() + "/images/");
    }
    return settings;
}

bool OdnoklassnikiSettings::IsMember(std::string_view status) {
    return status == "ACTIVE" || status == "BLOCKED" || status == "MODERATOR" || status == "ADMIN";
}

std::string OdnoklassnikiSettings::SiteAddress() { return platform::NetworkAddress("okSite", "ok"); }
