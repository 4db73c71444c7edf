/*
 * Finds a key's label by asking one source after another: the keyboard layout, the translated
 * names, a table of short labels, and at last the key's enum name, reshaped. The first source that
 * knows the key wins.
 */
#include "engine/input/KeyNames.h"

namespace engine {

namespace {
using enum Key;

// clang-format off
constexpr std::pair<Key, std::string_view> LABELS[] = {
    {Return, "Enter"}, {Escape, "Esc"}, {Minus, "-"}, {Equals, "="}, {LeftBracket, "["}, {RightBracket, "]"},
    {Backslash, "\\"}, {Semicolon, ";"}, {Quote, "'"}, {BackQuote, "`"}, {Comma, ","}, {Period, "."}, {Slash, "/"},
    {RightArrow, "→"}, {LeftArrow, "←"}, {DownArrow, "↓"}, {UpArrow, "↑"},
    {KeypadDivide, "Num /"}, {KeypadMultiply, "Num *"}, {KeypadMinus, "Num -"}, {KeypadPlus, "Num +"},
    {KeypadPeriod, "Num ."}, {LeftControl, "Left Ctrl"}, {RightControl, "Right Ctrl"}};
// clang-format on

/// "PageUp" becomes "Page Up".
std::string SeparateWords(std::string_view name) {
    std::string words;
    for (const char letter : name) {
        // Only capitals start a new word, so "F10" stays whole.
        if (!words.empty() && letter >= 'A' && letter <= 'Z') words += ' ';
        words += letter;
    }
    return words;
}
}  // namespace

std::string KeyLabel(Key key) {
    if (const auto printed = keyboardLayout->find(key); printed != keyboardLayout->end()) return printed->second;
    if (const auto translated = translatedKeys->find(key); translated != translatedKeys->end())
        return translated->second;
    // The table must come before the prefix rules below, or KeypadPlus would read "Num Plus"
    // instead of "Num +".
    for (const auto& [named, label] : LABELS)
        if (named == key) return std::string(label);

    constexpr std::string_view DIGIT = "Digit", KEYPAD = "Keypad";
    const std::string_view name = NameOf(key);
    // Digit7 becomes "7" and Keypad7 "Num 7", which keeps the two apart.
    if (name.starts_with(DIGIT)) return std::string(name.substr(DIGIT.size()));
    if (name.starts_with(KEYPAD)) return fmt::format("Num {}", name.substr(KEYPAD.size()));
    return SeparateWords(name);
}

}  // namespace engine
