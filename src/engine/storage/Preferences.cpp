#include "engine/storage/Preferences.h"

#include <charconv>

#include "engine/core/Log.h"

namespace engine {

// An entry of the file is a letter for its type, then its key and its value, each as "length:bytes", and a line's end.
namespace {
constexpr std::string_view TYPES = "ifs";

template <class Number> bool ReadNumber(Number& number, std::string_view text) {
    auto [end, error] = std::from_chars(text.begin(), text.end(), number);
    return error == std::errc() && end == text.end();
}

std::optional<std::string_view> TakeCounted(std::string_view& text) {
    std::size_t colon = text.find(':'), length = 0;
    if (colon == text.npos || !ReadNumber(length, text.substr(0, colon)) || length >= text.size() - colon - 1)
        return {};
    auto bytes = text.substr(colon + 1, length);
    text.remove_prefix(colon + length + 2);  // with the blank or the line's end behind it
    return bytes;
}
}  // namespace

Preferences::Preferences(Path file) : _file(std::move(file)) {
    std::error_code ignored;
    auto text = ReadFile(_file);
    if (text ? Read(*text) : !std::filesystem::exists(_file, ignored)) return;
    Path spare = Path(_file) += ".damaged";
    LogError("{} is damaged; what could be read is used, the rest is kept as {}", _file.string(), spare.string());
    std::filesystem::rename(_file, spare, ignored);
    _hasChanged = true;
    Save();  // or a kill would lose what could be read
}

bool Preferences::Read(std::string_view text) {
    while (text.size() > 2) {
        char type = text.front();
        text.remove_prefix(2);
        auto key = TakeCounted(text), bytes = TakeCounted(text);
        if (!key || !bytes) return false;
        Value value;
        if (type == 's') value = std::string(*bytes);
        else if (!(type == 'i' && ReadNumber(value.emplace<int>(), *bytes)) &&
                 !(type == 'f' && ReadNumber(value.emplace<float>(), *bytes)))
            return false;
        _values.emplace(*key, std::move(value));
    }
    return text.empty();
}

bool Preferences::Save() {
    if (!_hasChanged) return true;
    std::string text;
    for (auto& [key, value] : _values) {
        auto bytes = std::visit([](auto& each) { return fmt::format("{}", each); }, value);
        text += fmt::format("{} {}:{} {}:{}\n", TYPES[value.index()], key.size(), key, bytes.size(), bytes);
    }
    try {
        WriteFile(_file, text);
        _hasChanged = false;
    } catch (const std::exception&) {
        LogFailure("Preferences::Save");
    }
    return !_hasChanged;
}

template <class T> const T* Preferences::Find(std::string_view key) const {
    auto found = _values.find(key);
    return found == _values.end() ? nullptr : std::get_if<T>(&found->second);
}

int Preferences::GetInt(std::string_view key, int fallback) const {
    auto* value = Find<int>(key);
    return value ? *value : fallback;
}

float Preferences::GetFloat(std::string_view key, float fallback) const {
    auto* value = Find<float>(key);
    return value ? *value : fallback;
}

std::string Preferences::GetString(std::string_view key, std::string_view fallback) const {
    auto* value = Find<std::string>(key);
    return value ? *value : std::string(fallback);
}

void Preferences::Set(std::string_view key, Value value) {
    auto [place, isNew] = _values.try_emplace(std::string(key));
    _hasChanged |= isNew || place->second != value;
    place->second = std::move(value);
}

void Preferences::DeleteKey(std::string_view key) { _hasChanged |= _values.erase(std::string(key)) > 0; }

}  // namespace engine
