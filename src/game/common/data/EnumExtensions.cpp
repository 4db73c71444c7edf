/*
 * Splits or shortens the names of enumerators by looking at ASCII letters and their neighbours.
 */
#include "game/common/data/EnumExtensions.h"

namespace {

bool IsCapital(char letter) { return letter >= 'A' && letter <= 'Z'; }
bool IsSmall(char letter) { return letter >= 'a' && letter <= 'z'; }
bool IsLetter(char letter) { return IsCapital(letter) || IsSmall(letter); }

bool BeginsWord(char before, char letter, char after) {
    // In a run of capitals only the last can begin a word, and only before a small letter:
    // "UIPage" breaks at P, not at I.
    if (IsCapital(letter)) return !IsCapital(before) || IsSmall(after);
    return IsLetter(before) && !IsLetter(letter);
}

}  // namespace

std::string EnumExtensions::SplitIntoWords(std::string_view name, bool firstWordBeginUpperCase) {
    std::string words;
    for (std::size_t i = 0; i < name.size(); ++i) {
        // The space stands for the end of the name, so "PageUI" becomes "Page UI".
        if (i > 0 && BeginsWord(name[i - 1], name[i], i + 1 < name.size() ? name[i + 1] : ' ')) words += ' ';
        words += name[i];
    }
    return firstWordBeginUpperCase ? engine::Culture().ToUpperFirst(words) : words;
}

std::string EnumExtensions::Abbreviate(std::string_view name) {
    std::string initials;
    // The first character counts even if it is small, so "level2" gives "l".
    for (std::size_t i = 0; i < name.size(); ++i)
        if (IsCapital(name[i]) || (i == 0 && name[i] != '-')) initials += name[i];
    return initials;
}
