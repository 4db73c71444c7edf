#pragma once
#include "game/state/config/GameDataItem.h"

namespace Novaru::Core::Engine {

namespace SocialPlatforms::Common {

/// The link to one group.
struct SocialGroupLinkCommon {
    explicit SocialGroupLinkCommon(const JsonPrefs& link);

    std::string Name;
    std::string Icon;
    std::string IconCdn;
    std::string Url;
    std::string LocalizationKey;
};

}  // namespace SocialPlatforms::Common

/// The links to the game's groups on social platforms.
class SocialPlatformsGroup : public GameDataItemOf<SocialPlatformsGroup> {
public:
    SocialPlatformsGroup() : GameDataItemOf("SocialPlatforms") {}
    bool TakePrefs(JsonPrefs& options) override;

    std::vector<SocialPlatforms::Common::SocialGroupLinkCommon> SocialGroupLinkCommon;
};

}  // namespace Novaru::Core::Engine
