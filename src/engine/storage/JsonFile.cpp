#include "engine/storage/JsonFile.h"

#include <fmt/format.h>

namespace engine {

Json ReadJsonFile(const Path& file) {
    const auto text = ReadFile(file);
    if (!text) throw std::runtime_error(file.string() + " cannot be read");
    try {
        return Json::Parse(*text);
    } catch (const JsonError& mistake) {
        throw std::runtime_error(fmt::format("{}, {}", file.string(), mistake.what()));
    }
}

Json ReadSettingsFile(const Path& file) {
    Json settings = ReadJsonFile(file);
    if (!settings.IsObject()) throw std::runtime_error(file.string() + " holds no JSON object");
    return settings;
}

}  // namespace engine
