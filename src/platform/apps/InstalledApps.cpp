#include "platform/apps/InstalledApps.h"

#include <algorithm>

#include "engine/data/Json.h"
#include "engine/runtime/Runtime.h"
#include "engine/storage/Files.h"

namespace platform::InstalledApps {
using engine::Json;

namespace {
engine::Path File() { return engine::Runtime::Current().DataFolder() / "installed-apps.json"; }

Json::List Read() { return Json::TryParse(engine::ReadFile(File()).value_or("[]")).value_or(Json()).Items(); }
}  // namespace

bool Contains(std::string_view packageName) { return std::ranges::count(Read(), Json(packageName)) > 0; }

void Add(std::string_view packageName) {
    if (Contains(packageName)) return;
    Json packages = Json::Array(Read());
    packages.Add(packageName);
    engine::WriteFile(File(), packages.ToText());
}
}  // namespace platform::InstalledApps
