/*
 * Builds one matchmaking rule from its JSON object: a battle limit and four weight tables, which
 * share one reader and differ only in the prefix of their keys.
 */
#include "game/state/config/sections/battle/MatchmakerRuleCommon.h"

#include "engine/text/Strings.h"

namespace Novaru::Core::Matchmaker::Common {

MatchmakerRuleCommon::MatchmakerRuleCommon(const JsonPrefs& rule)
    : BattlesLimit(rule.ValueInt("battlesLimit")),
      RoomChances(GetChancesDict(rule, "")),
      TargetBotRoomChances(GetChancesDict(rule, "targetBot")),
      FighterBotRoomChances(GetChancesDict(rule, "fighterBot")),
      AgressorBotRoomChances(GetChancesDict(rule, "agressorBot")) {}

MatchmakerRuleCommon::Chances MatchmakerRuleCommon::GetChancesDict(const JsonPrefs& rule, std::string_view prefix) {
    Chances chances;
    for (BotChanceKey room : engine::ValuesOf<BotChanceKey>()) {
        // The enumerators' names double as keys, so renaming one changes what is read.
        std::string key(engine::NameOf(room));
        // For example, "fighterBot" and "normalRoomChance" give "fighterBotNormalRoomChance".
        if (!prefix.empty()) key = fmt::format("{}{}{}", prefix, engine::ToUpperAscii(key.substr(0, 1)), key.substr(1));
        chances[room] = rule.ValueInt(key);
    }
    return chances;
}

}  // namespace Novaru::Core::Matchmaker::Common
