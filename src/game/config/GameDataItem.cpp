/*
 * Offers two ways to read an options section: straight into the live object, or into a copy on a
 * worker thread, whose values are moved over once the read ends.
 */
#include "game/config/GameDataItem.h"

#include "game/common/logging/Log.h"

namespace Novaru::Core::Engine {
namespace {

engine::Task<bool> Done(bool result) { co_return result; }

/// Ends as soon as nobody awaits it: the section may be gone by then.
engine::Task<bool> ReadThenAssign(std::shared_ptr<GameDataItem> copy, JsonPrefs options, std::function<void()> assign,
                                  engine::PartOfWait = {}) {
    const bool result = co_await engine::OnWorker([copy, options]() mutable { return copy->TakePrefs(options); });
    // Runs after a false result too, so what the copy holds then still replaces the live values.
    assign();
    co_return result;
}

}  // namespace

bool ReportMissingSection(std::string_view key, bool isForRelease) {
    Analysis::Log::Error(fmt::format("There is no '{}' section in options from server", key), isForRelease);
    return false;
}

// TakePrefs runs before the task exists, so a throw leaves this call directly.
engine::Task<bool> GameDataItem::TryTakePrefs_Async(JsonPrefs options) { return Done(TakePrefs(options)); }

engine::Task<bool> GameDataItem::TakePrefsOnWorker(std::shared_ptr<GameDataItem> copy, JsonPrefs options,
                                                   Assign assign) {
    return ReadThenAssign(copy, std::move(options), [this, copy, assign] { assign(*this, std::move(*copy)); });
}

}  // namespace Novaru::Core::Engine
