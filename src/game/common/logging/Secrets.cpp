#include "game/common/logging/Secrets.h"

#include <regex>

#include "engine/text/Strings.h"

std::string ExcerptWithoutSecrets(std::string_view text) {
    constexpr std::size_t MOST_CHARACTERS = 400;
    // A name that sounds secret, its ":" or "=", and a value with or without quotes. The text may end inside it.
    static const std::regex SECRET(
        R"(((?:token|passw|secret|sig|key|auth|session|receipt|otp|device\b)\w*[\\"']*\s*[:=]\s*)(?:"(?:[^"\\]|\\.)*"?|[^\s,&}]*))",
        std::regex::icase);

    const std::string excerpt(engine::FirstCharacters(text, MOST_CHARACTERS));
    return std::regex_replace(excerpt, SECRET, "$1***") + (excerpt.size() < text.size() ? "..." : "");
}
