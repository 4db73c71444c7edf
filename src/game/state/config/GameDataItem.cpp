#include "game/state/config/GameDataItem.h"

#include "game/common/logging/Log.h"

namespace Novaru::Core::Engine {
namespace {

engine::Task<bool> Done(bool result) { co_return result; }

}  // namespace

bool ReportMissingSection(std::string_view key, bool isForRelease) {
    Analysis::Log::Error(fmt::format("There is no '{}' section in options from server", key), isForRelease);
    return false;
}

engine::Task<bool> GameDataItem::TryTakePrefs_Async(JsonPrefs options) { return Done(TakePrefs(options)); }

}  // namespace Novaru::Core::Engine
