#include "platform/Activity.h"
#include "platform/apps/AppStoreSheet.h"
#include "platform/apps/InstalledApps.h"

namespace platform {
namespace {

engine::PerRun<std::shared_ptr<Activity>> current;

const engine::Json& Package() { return engine::Settings::Current()["package"]; }

}  // namespace

Activity& Activity::Current() {
    if (!*current) *current = std::make_shared<LocalActivity>();
    return **current;
}

void Activity::SetCurrent(std::shared_ptr<Activity> activity) { *current = std::move(activity); }

std::string LocalActivity::PackageName() const { return Package()["name"].AsString(); }

std::string LocalActivity::VersionName() const { return Package()["version"].AsString(); }

bool LocalActivity::CanLaunch(std::string_view packageName) const {
    return std::ranges::count(Package()["installed"].Items(), engine::Json(packageName)) > 0 ||
           InstalledApps::Contains(packageName);
}

void LocalActivity::Start(const Intent& intent) {
    if (intent.data.empty()) AppStoreSheet::ShowStart(intent.package);
    else AppStoreSheet::ShowPage(intent.data);
}

}  // namespace platform
