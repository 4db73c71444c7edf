#include "game/state/config/rules/SquadParameters.h"

#include "game/common/data/JsonPrefs.h"

SquadParameters SquadParameters::FromDictionary(const engine::Json& dictionary) {
    const auto required = [&](std::string_view key) {
        if (!dictionary.Has(key)) throw std::invalid_argument(fmt::format("the squad settings lack '{}'", key));
        return key;
    };
    const JsonPrefs prefs(dictionary);
    return {.isEnabled = prefs.ValueBool(required("isEnabled")),
            .isOnlyFriends = prefs.ValueBool(required("isOnlyFriends")),
            .lifeTime = prefs.ValueLong(required("lifetime")),
            .maxPlayers = prefs.ValueInt(required("maxPlayers")),
            .playerLevel = prefs.ValueInt(required("playerLvl")),
            .price = Novaru::Core::Prices::Common::Price::FromDictionary(dictionary[required("price")]),
            .roomLevel = prefs.ValueInt(required("roomLevel")),
            .waitingTime = prefs.ValueLong(required("waitingTime"))};
}
