/*
 * Loads one bundle from the AppBundles folder and turns a standard exception into a stored
 * message, so whoever awaits it must check the result.
 */
#include "game/state/project/bundles/DownloadBundleOperation.h"

#include "engine/scene/Bundle.h"
#include "game/common/logging/Log.h"

using Novaru::Core::Analysis::Log;

engine::Task<> DownloadBundleOperation::DownloadAsync() {
    try {
        _result = co_await engine::Bundle::LoadAsync("AppBundles/" + _bundleName);
    } catch (const std::exception& failure) {
        _error = failure.what();
        Log::Error("[BundleDownloadError] " + _error);
    }
    _isDone = true;
}
