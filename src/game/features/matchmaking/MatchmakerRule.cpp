/*
 * Builds a rule from JSON and formats its room weights as text. The room weights go into plain
 * fields, while the bot weights go into a map of maps, first by level relation and then by
 * behaviour. The JSON keys of the bot weights are composed from the behaviour's name and the
 * suffixes in the table below.
 */
#include "game/features/matchmaking/MatchmakerRule.h"

#include "engine/text/Strings.h"
#include "game/common/data/JsonPrefs.h"

using Novaru::Core::Enums::BotBehaviours;

namespace Matchmaking {

namespace {
// Each relation is paired with the tail of its JSON keys; the numbers become the outer keys of
// botTypeChances.
constexpr std::pair<int, const char*> BOT_CHANCE_KEYS[] = {{-2, "BeforeLastRoomChance"},
                                                           {-1, "LastRoomChance"},
                                                           {0, "NormalRoomChance"},
                                                           {1, "NextRoomChance"},
                                                           {2, "AfterNextRoomChance"}};
}  // namespace

MatchmakerRule MatchmakerRule::FromDictionary(const engine::Json& dictionary) {
    const JsonPrefs prefs(dictionary);
    // Negative numbers are raised to 0, so a weight of -5 counts the same as a missing one.
    const auto read = [&](const std::string& key) { return std::max(prefs.ValueInt(key, 0), 0); };
    MatchmakerRule rule;
    rule.battlesLimit = read("battlesLimit");
    rule.beforeLastChance = read("beforeLastRoomChance");
    rule.lastChance = read("lastRoomChance");
    rule.normalChance = read("normalRoomChance");
    rule.nextChance = read("nextRoomChance");
    rule.afterNextChance = read("afterNextRoomChance");
    // Fills 5 x 3 = 15 weights. For relation 0 and Fighter the key is
    // "fighterBotNormalRoomChance". Tutorial is not read, so it gets no entry in the map.
    for (const auto& [relation, relationName] : BOT_CHANCE_KEYS)
        for (const auto behaviour : {BotBehaviours::Target, BotBehaviours::Fighter, BotBehaviours::Agressor})
            rule.botTypeChances[relation][behaviour] =
                read(fmt::format("{0}Bot{1}", engine::ToLowerAscii(engine::NameOf(behaviour)), relationName));
    return rule;
}

// The bot weights are left out of the text.
std::string MatchmakerRule::ToString() const {
    return fmt::format("battlesLimit={0}, beforeLast={1}, last={2}, normal={3}, next={4}, afterNext={5}", battlesLimit,
                       beforeLastChance, lastChance, normalChance, nextChance, afterNextChance);
}

}  // namespace Matchmaking
