#include "platform/apps/AppStoreSheet.h"

#include <algorithm>
#include <cctype>
#include <utility>

#include "engine/interface/TextMesh.h"
#include "engine/text/Strings.h"
#include "platform/Activity.h"
#include "platform/apps/InstalledApps.h"

using platform::AppStoreSheet;

COMPONENT(AppStoreSheet, _lblPackage, _btnInstallApp, _lblAppsUnavailable, _lblAppStarted, _lblAppInstalled, OnInstall,
          Close);

namespace {
constexpr std::size_t LONGEST_PACKAGE_NAME = 150;

bool IsPackageName(std::string_view name) {
    const auto isAllowed = [](unsigned char sign) { return std::isalnum(sign) || sign == '.' || sign == '_'; };
    return name.size() <= LONGEST_PACKAGE_NAME && std::ranges::all_of(name, isAllowed);
}

/// The parameter "id" or "p"; empty if the address names no package.
std::string PackageOf(std::string_view address) {
    for (const std::string_view parameter : engine::Split(address.substr(address.find('?') + 1), '&')) {
        if (!parameter.starts_with("id=") && !parameter.starts_with("p=")) continue;
        const std::string_view name = parameter.substr(parameter.find('=') + 1);
        if (IsPackageName(name)) return std::string(name);
    }
    return {};
}
}  // namespace

bool AppStoreSheet::IsStoreAddress(std::string_view address) {
    return address.starts_with("market:") || address.starts_with("amzn:");
}

void AppStoreSheet::ShowPage(std::string_view address) { Show(PackageOf(address), false); }

void AppStoreSheet::ShowStart(std::string packageName) { Show(std::move(packageName), true); }

void AppStoreSheet::Show(std::string packageName, bool isStart) {
    if (!Instance) Instance = &Open<AppStoreSheet>("Common/AppStoreSheet");
    const bool isInstalled = Activity::Current().CanLaunch(packageName);
    Instance->_lblAppStarted->SetActive(isStart);
    Instance->_lblAppsUnavailable->SetActive(!isStart);
    Instance->_lblAppInstalled->SetActive(isInstalled);
    Instance->_btnInstallApp->SetActive(!isInstalled && !packageName.empty());
    Instance->_lblPackage->SetText(std::move(packageName));
}

void AppStoreSheet::OnInstall() {
    InstalledApps::Add(_lblPackage->Text());
    Close();
}

void AppStoreSheet::Close() {
    Instance = {};
    Owner().Destroy();
}
