/*
 * Turns a dictionary of squad settings into SquadParameters, all or nothing: the keys are checked
 * first, and only a complete set is read.
 */
#include "game/state/config/rules/SquadParameters.h"

#include "engine/core/Log.h"
#include "game/common/data/JsonPrefs.h"

SquadParameters SquadParameters::FromDictionary(const engine::Json& dictionary) {
    for (const char* key :
         {"isEnabled", "isOnlyFriends", "lifetime", "maxPlayers", "playerLvl", "price", "roomLevel", "waitingTime"}) {
        if (dictionary.Has(key)) continue;
        engine::LogWarning("Squads are off: their settings lack '{}'.", key);
        // The first missing key ends the check: with isEnabled true but no price, the result is
        // still the default one, with squads off.
        return {};
    }
    const JsonPrefs prefs(dictionary);
    return {.isEnabled = prefs.ValueBool("isEnabled"),
            .isOnlyFriends = prefs.ValueBool("isOnlyFriends"),
            .lifeTime = prefs.ValueLong("lifetime"),
            .maxPlayers = prefs.ValueInt("maxPlayers"),
            .playerLevel = prefs.ValueInt("playerLvl"),
            .price = Novaru::Core::Prices::Common::Price::FromDictionary(dictionary["price"]),
            .roomLevel = prefs.ValueInt("roomLevel"),
            .waitingTime = prefs.ValueLong("waitingTime")};
}
