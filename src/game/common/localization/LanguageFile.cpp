/*
 * Turns the content of a language file into a map from key to text. Parse drops blank lines and
 * comments, splits the others at "=", and uses PathOf to name the file when a key repeats.
 */
#include "game/common/localization/LanguageFile.h"

#include "engine/text/Strings.h"
#include "game/common/logging/Log.h"
#include "game/common/logging/legacy/DT.h"

using Novaru::Core::Analysis::Log;

namespace {

constexpr std::string_view BYTE_ORDER_MARK = "\xEF\xBB\xBF";

// A line of at most one character counts as blank. A "#" may be the first or the second character,
// so " # note" is a comment too.
bool IsBlankOrComment(std::string_view line) {
    return engine::FirstCharacters(line, 1) == line || engine::FirstCharacters(line, 2).contains('#');
}

}  // namespace

std::string LanguageFile::PathOf(Language language) { return engine::Format("languages/{0}.txt", language); }

LanguageFile::Texts LanguageFile::Parse(std::string_view content, Language language) {
    // Left in place, the mark would become part of the first line and so of its key.
    if (content.starts_with(BYTE_ORDER_MARK)) content.remove_prefix(BYTE_ORDER_MARK.size());
    const auto lines = engine::Split(content, '\n');
    Texts texts(lines.size());
    for (const std::string_view line : lines) {
        if (IsBlankOrComment(line)) continue;
        const auto parts = engine::Split(line, '=');
        if (parts.size() < 2) {
            DT::Log("Localization loading error ({0}): line = {1}", language, line);
            continue;
        }
        const std::string_view key = engine::Trim(parts[0]);
        // A backslash in the file stands for a line break: "hi=One\Two" gives two lines. For a
        // repeated key, emplace keeps the first text.
        if (!texts.emplace(key, engine::Trim(engine::Replace(parts[1], "\\", "\n"))).second)
            Log::Error(fmt::format("Localization key {} already exists in file {}", key, PathOf(language)));
    }
    return texts;
}
