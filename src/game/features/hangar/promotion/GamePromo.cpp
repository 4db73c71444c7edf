/*
 * Reads a promoted game from JSON. Missing texts become empty strings, while the game and network
 * names must be known.
 */
#include "game/features/hangar/promotion/GamePromo.h"

GamePromo GamePromo::fromDictionary(const engine::Json& entry) {
    GamePromo promo;
    promo.id = engine::FromName<Novaru::Identity::Game>(entry["id"].AsString()).value();
    promo.name = entry["displayName"].StringOr("");
    promo.iosScheme = entry["iosScheme"].StringOr("");
    promo.wsaPdpId = entry["wsaPdpId"].StringOr("");
    promo.wsaPhoneAppId = entry["wsaPhoneAppId"].StringOr("");
    promo.wsaAppId = entry["wsaAppId"].StringOr("");
    promo.iosId = entry["iosId"].StringOr("");
    promo.macId = entry["macId"].StringOr("");
    // A network whose address is not given still gets an entry, with an empty string, so finding
    // the key does not prove that there is an address.
    for (const auto& [network, address] : entry["webUrls"].AsObject())
        promo.webUrls[engine::FromName<Novaru::Social::SocialPlatform>(network).value()] = address.StringOr("");
    return promo;
}
