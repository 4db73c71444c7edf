/*
 * Reads the links to the game's groups from a list that is itself the section's value.
 */
#include "game/state/config/sections/social/SocialPlatformsGroup.h"

namespace Novaru::Core::Engine {

SocialPlatforms::Common::SocialGroupLinkCommon::SocialGroupLinkCommon(const JsonPrefs& link)
    : Name(link.ValueString("name")),
      Icon(link.ValueString("icon")),
      IconCdn(link.ValueString("iconCdn")),
      Url(link.ValueString("url")),
      LocalizationKey(link.ValueString("localizationKey")) {}

bool SocialPlatformsGroup::TakePrefs(JsonPrefs& options) {
    if (!options.Contains(ParsingKey())) return true;
    // emplace_back only appends, so without this a second load would add its links to the earlier
    // ones.
    SocialGroupLinkCommon.clear();
    // An entry that is not an object is passed over, and the rest are still read.
    for (const engine::Json& link : options.ValueObjectList(ParsingKey()).Items())
        if (link.IsObject()) SocialGroupLinkCommon.emplace_back(JsonPrefs(link));
    SetIsSet(true);
    return true;
}

}  // namespace Novaru::Core::Engine
