#include "game/state/config/OptionRecords.h"

namespace Novaru::Core::Engine {

using engine::Json;

std::optional<JsonPrefs> FindSection(const JsonPrefs& options, std::string_view key) {
    if (!options.Contains(key)) return {};
    return JsonPrefs(options.Value(key));
}

void ForEachEntry(const JsonPrefs& prefs, std::string_view key, const std::function<void(const Json&)>& read) {
    const Json list = prefs.Value(key);
    std::size_t index = 0;
    try {
        for (; index < list.Items().size(); ++index) read(list[index]);
    } catch (const std::exception& failure) {
        throw OptionsError(fmt::format("{}[{}]: {}", key, index, failure.what()));
    }
}

std::vector<std::string> GetTexts(const JsonPrefs& prefs, std::string_view key) {
    std::vector<std::string> texts;
    ForEachEntry(prefs, key, [&](const Json& entry) { ConvertJson(entry, texts.emplace_back()); });
    return texts;
}

std::map<std::string, std::string> GetTextsByName(const JsonPrefs& prefs, std::string_view key) {
    std::map<std::string, std::string> texts;
    for (const auto& [name, value] : prefs.ValueObjectDict(key).Members()) ConvertJson(value, texts[name]);
    return texts;
}

const Json& RequireObject(const Json& entry) {
    if (!entry.IsObject()) throw OptionsError("an object is expected");
    return entry;  // NOLINT(bugprone-return-const-ref-from-parameter): callers use it within the same expression
}

bool GetFlag(const JsonPrefs& prefs, std::string_view key) { return prefs.ValueInt(key) > 0; }

}  // namespace Novaru::Core::Engine
