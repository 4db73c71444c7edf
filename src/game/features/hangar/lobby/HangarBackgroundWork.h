#pragma once
#include "engine/Engine.h"

class FirebaseAnalyticsWrapper;
class ProfileInfo;

/// The jobs that the hangar's start-up sets off. None lets a failure out; those without a token outlive the hangar.
namespace HangarBackgroundWork {

/// Under the watchdog's eyes, and for half a minute at most.
engine::Task<> LoadShopManagerAsync(engine::CancelToken token);
/// Once the first frames are shown.
engine::Flow UnloadUnusedAssetsLater(engine::CancelToken token);

void SaveToServerInBackground(engine::Ref<ProfileInfo> profile);
/// Reports how long the game took to load.
void SendFirebaseAnalyticsInBackground_Optimized(engine::Ref<FirebaseAnalyticsWrapper> analytics);
void ClearOutdatedCacheInBackground();

}  // namespace HangarBackgroundWork
