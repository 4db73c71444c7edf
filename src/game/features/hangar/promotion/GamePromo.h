#pragma once

#include <map>
#include <string>

#include "engine/data/Json.h"
#include "game/common/identity/SocialPlatform.h"
#include "game/state/project/Game.h"

/// One of the maker's other games.
struct GamePromo {
    /// Throws for an unknown "id", and for "webUrls" that are missing or name an unknown network.
    static GamePromo fromDictionary(const engine::Json& entry);

    Novaru::Identity::Game id = Novaru::Identity::Game::Undefined;
    std::string name;
    std::string iosScheme;  // on Android, the package's name
    std::string wsaPdpId, wsaPhoneAppId, wsaAppId, iosId, macId;
    std::map<Novaru::Social::SocialPlatform, std::string> webUrls;
};
