#pragma once
#include "engine/Engine.h"

class ProfileInfo;

/// Background jobs of the hangar's start-up. They never throw; those without a cancel token outlive the hangar.
namespace HangarBackgroundWork {

/// Loads the shops, monitored by the watchdog and with a timeout of 30 seconds.
engine::Task<> LoadShopManagerAsync(engine::CancelToken token);
/// Frees unused assets after the hangar's first frames have been shown.
engine::Flow UnloadUnusedAssetsLater(engine::CancelToken token);

void SaveToServerInBackground(engine::Ref<ProfileInfo> profile);
/// Reports how long the game took to load.
void SendFirebaseAnalyticsInBackground_Optimized();
void ClearOutdatedCacheInBackground();

}  // namespace HangarBackgroundWork
