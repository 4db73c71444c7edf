#pragma once
#include "engine/Engine.h"

/// The game's achievements, and the ids by which the games services know them.
namespace AchievementsIds {

// A name is also the key in the profile.
NAMED_ENUM(Id, int, ReachedLevel2 = 2, ReachedLevel3, ReachedLevel4, ReachedLevel5, ReachedLevel6, ReachedLevel7,
           ReachedLevel8, ReachedLevel9, ReachedLevel10, ReachedLevel11, ReachedLevel12, ReachedLevel13, ReachedLevel14,
           ReachedLevel15, ReachedLevel16, ReachedLevel17, ReachedLevel18, ReachedLevel19, ReachedLevel20,
           ReachedLevel21, ReachedLevel22, ReachedLevel23, ReachedLevel24, ReachedLevel25, ReachedLevel26,
           ReachedLevel27, ReachedLevel28, ReachedLevel29, ReachedLevel30, ReachedLevel31, ReachedLevel32,
           ReachedLevel33, ReachedLevel34, ReachedLevel35, ReachedLevel36, Shredder, Killer, Terminator, Ordinary,
           Sergeant, Colonel, Gambler, Admirer, Fans, Survivor)
NAMED_ENUM(PlayServiceType, int, Disabled, GooglePlay, IOSGameCenter, MACGameCenter, SocialNetworks)

}  // namespace AchievementsIds
