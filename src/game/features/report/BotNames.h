#pragma once

#include "engine/Engine.h"

class JsonPrefs;

/// A bot's name, and the country whose flag it shows.
struct BotName {
    bool operator==(const BotName&) const = default;

    std::string Name;
    std::string Country;  // a code in lower case
};

/// The names for the bots of one battle, handed out in turn.
class BotNames {
public:
    /// From the answer to a battle's start. A malformed entry ends the list.
    explicit BotNames(const JsonPrefs& answer);
    explicit BotNames(std::vector<BotName> names) : _names(std::move(names)) {}

    /// The four names of the battle tutorial, in the player's language.
    static BotNames GetDummyNames();
    /// Whether no unit of the running battle bears the name.
    static bool CheckBotNameForUnique(const std::string& name);

    /// The next name; a numbered one if the list has none to give.
    BotName GetName(bool isUniqueForBattle);

private:
    std::vector<BotName> _names;
    int _lastNumber = 0;
};
