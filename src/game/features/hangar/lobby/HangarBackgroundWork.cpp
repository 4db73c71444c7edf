/*
 * Runs the slower start-up jobs of the hangar without letting their failures stop it. Loading the
 * shops is a task the caller can await, reported to the watchdog at its start and end. Saving,
 * analytics and cache clearing go through one helper that delays a job and logs what it throws.
 */
#include "game/features/hangar/lobby/HangarBackgroundWork.h"

#include "game/common/logging/Log.h"
#include "game/common/scene/UnusedAssets.h"
#include "game/common/storage/CacheManager.h"
#include "game/features/analytics/FirebaseAnalyticsWrapper.h"
#include "game/features/hangar/lobby/HangarCrashPrevention.h"
#include "game/features/hangar/shops/ShopManager.h"
#include "game/state/profile/ProfileInfo.h"

using Novaru::Core::Analysis::Log;

namespace {
// Equals the watchdog's default _maxLoadingTime. With a longer limit here, the watchdog would
// start its recovery while the shops were still loading.
constexpr double SHOP_TIMEOUT_SECONDS = 30;

// The prefix and the job are taken by value because the coroutine uses them after the caller has
// returned.
engine::Flow RunLater(double seconds, std::string failurePrefix, std::function<void()> job) {
    co_await engine::Seconds(seconds);
    try {
        job();
    } catch (const std::exception& failure) {
        Log::Error(failurePrefix + failure.what());
    }
}
}  // namespace

engine::Task<> HangarBackgroundWork::LoadShopManagerAsync(engine::CancelToken token) {
    engine::LogInfo("[HangarController] LoadShopManagerAsync started");
    const auto watchdog = HangarCrashPrevention::Instance;
    if (watchdog) watchdog->StartOperation(HangarCrashPrevention::SHOP_LOAD);
    // Set up before the check of ShopManager::Instance, so that the early return also ends the
    // operation; otherwise the watchdog would later report it as stuck.
    const engine::Finally endOperation([watchdog] {
        if (watchdog) watchdog->EndOperation(HangarCrashPrevention::SHOP_LOAD);
    });
    if (!ShopManager::Instance) co_return engine::LogError("[HangarController] ShopManager.Instance is null!");

    engine::CancelSource timeout{token};
    timeout.CancelAfter(SHOP_TIMEOUT_SECONDS);
    try {
        co_await ShopManager::Instance->Load_Async(timeout.Token());
        engine::LogInfo("[HangarController] ShopManager loaded successfully");
    } catch (const engine::Cancelled&) {
        Log::Error("ShopManager loading timed out");
    } catch (const std::exception& failure) {
        engine::LogError("[HangarController] ShopManager loading failed: {}", failure.what());
        Log::Error(fmt::format("ShopManager loading failed: {}", failure.what()), true);
        engine::LogWarning("[HangarController] Continuing without ShopManager due to error");
    }
}

engine::Flow HangarBackgroundWork::UnloadUnusedAssetsLater(engine::CancelToken) {
    co_await engine::Seconds(2);
    UnloadUnusedAssets();
}

void HangarBackgroundWork::SaveToServerInBackground(engine::Ref<ProfileInfo> profile) {
    // The job holds its own copy of the reference, since the parameter is gone when it runs a
    // second later.
    RunLater(1, "Save to server error: ", [profile] { profile->SaveToServer(); });
}

void HangarBackgroundWork::SendFirebaseAnalyticsInBackground_Optimized() {
    RunLater(0.1, "Firebase analytics error: ", [] {
        // The clock is read when the job runs, so the 0.1 second delay is included: 12.5 seconds
        // are reported as 12500.
        FirebaseAnalyticsWrapper::LogTiming("Loading", std::int64_t(engine::Time().real * 1000));
    });
}

void HangarBackgroundWork::ClearOutdatedCacheInBackground() {
    RunLater(0.5, "Cache clearing error: ", CacheManager::ClearOutdatedCache);
}
