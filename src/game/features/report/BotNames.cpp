/*
 * Builds a list of bot names, from the battle's answer or for the tutorial, and deals them out in
 * a circle. When no listed name will do, it makes up numbered ones, so a caller always gets a
 * name.
 */
#include "game/features/report/BotNames.h"

#include "engine/text/Strings.h"
#include "game/common/data/JsonPrefs.h"
#include "game/common/localization/Localizer.h"
#include "game/common/random/RandomTools.h"
#include "game/features/report/IRunningBattle.h"

namespace {
constexpr const char* NO_COUNTRY = "xx";
constexpr int TUTORIAL_BOTS = 4;

/// What is wrong with the answer's list as a whole; null if nothing is.
const char* FaultOf(const engine::Json& answer) {
    if (!answer.Has("bots")) return "There is no 'bots' section in parsed data";
    if (!answer["bots"].Has("names")) return "There is no 'names' section in parsed data";
    return answer["bots"]["names"].IsArray() ? nullptr : "Invalid bot names format!";
}
}  // namespace

BotNames::BotNames(const JsonPrefs& answer) {
    const engine::Json root = answer.GetDataAsDictionary();
    if (const char* fault = FaultOf(root)) {
        engine::LogError("{}", fault);
        return;
    }
    for (const engine::Json& entry : root["bots"]["names"].Items()) {
        if (!entry["name"].IsString() || !entry["countryCode"].IsString()) {
            engine::LogError("Error while parsing separate bot name");
            // Names read so far stay usable, in the answer's order, because returning here also
            // skips the shuffle.
            return;
        }
        _names.push_back({entry["name"].AsString(), engine::ToLowerAscii(entry["countryCode"].AsString())});
    }
    MiscToolsCommon::Shuffle(_names);
}

BotNames BotNames::GetDummyNames() {
    std::vector<BotName> names;
    for (int number = 1; number <= TUTORIAL_BOTS; ++number)
        names.push_back({fmt::format("{} {}", Localizer::Instance->GetText("tutorialBotName"), number), NO_COUNTRY});
    return BotNames(std::move(names));
}

bool BotNames::CheckBotNameForUnique(const std::string& name) {
    const auto battle = IRunningBattle::Current;
    // Without a running battle there is nobody to clash with, so every name counts as unique.
    return !battle || std::ranges::count(battle->Rows(), name, &PlayerStat::playerName) == 0;
}

BotName BotNames::GetName(bool isUniqueForBattle) {
    const auto isUsable = [&](const BotName& name) { return !isUniqueForBattle || CheckBotNameForUnique(name.Name); };
    for (std::size_t tries = 0; tries < _names.size(); ++tries) {
        // Moves the first name to the back and offers it: A, B, C becomes B, C, A and A is tried.
        // The next call starts with B, and one call tries each entry at most once.
        std::ranges::rotate(_names, _names.begin() + 1);
        if (isUsable(_names.back())) return _names.back();
    }
    while (true) {
        // The counter carries on between calls, so a number is not given twice by the same object;
        // numbers that are taken in the battle are skipped.
        BotName numbered{fmt::format("Player {}", ++_lastNumber), NO_COUNTRY};
        if (isUsable(numbered)) return numbered;
    }
}
