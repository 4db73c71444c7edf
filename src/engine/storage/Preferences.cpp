#include "engine/storage/Preferences.h"

#include <unistd.h>

#include <utility>

#include "engine/core/Log.h"
#include "engine/crypto/Digest.h"
#include "engine/storage/PreferencesDamage.h"
#include "engine/text/PlainNumber.h"

namespace engine {

// The file begins with a line that holds the checksum of the rest. An entry is a letter for its type, then its key and
// its value, each as "length:bytes", and a line's end.
namespace {
constexpr std::string_view TYPES = "ifs";

std::optional<std::string_view> TakeCounted(std::string_view& text) {
    std::size_t colon = text.find(':'), length = 0;
    if (colon == text.npos || !ReadPlainNumber(length, text.substr(0, colon)) || length >= text.size() - colon - 1)
        return {};
    auto bytes = text.substr(colon + 1, length);
    text.remove_prefix(colon + length + 2);  // with the blank or the line's end behind it
    return bytes;
}

std::string ChecksumLine(std::string_view entries) { return fmt::format("# {:.16}\n", Sha512Hex(entries)); }

Path BackupOf(Path file) { return file += ".backup"; }

/// Written as another user, such as root: the file is whole, so nothing may take its place.
bool IsOfAnotherUser(const Path& file) { return access(file.c_str(), R_OK) != 0 && errno == EACCES; }
}  // namespace

Preferences::Preferences(Path file) : _file(std::move(file)) {
    std::error_code ignored;
    if (IsOfAnotherUser(_file))
        throw std::runtime_error(fmt::format("{} belongs to another user, and cannot be read", _file.string()));
    const auto text = ReadFile(_file);
    const bool hasBackup = std::filesystem::exists(BackupOf(_file), ignored);
    if (text && Read(*text)) {
        _hasChanged = !hasBackup;
        return;
    }
    if (!hasBackup && !std::filesystem::exists(_file, ignored)) return;  // a new device

    auto readable = std::exchange(_values, {});
    const bool isRestored = Read(ReadFile(BackupOf(_file)).value_or(""));
    if (!isRestored) _values.merge(readable);
    const Path spare = Path(_file) += ".damaged";
    LogError("{} is damaged and is kept as {}; {} is used", _file.string(), spare.string(),
             isRestored ? "its last good copy" : "what could be read");
    std::filesystem::rename(_file, spare, ignored);
    SetInt(PREFERENCES_DAMAGE_KEY,
           std::to_underlying(isRestored ? PreferencesDamage::RestoredFromBackup : PreferencesDamage::PartlyLost));
    _hasChanged = true;
    Save();  // or a kill would lose what could be read
}

bool Preferences::Read(std::string_view text) {
    const std::string_view firstLine = text.substr(0, text.find('\n') + 1);
    text.remove_prefix(firstLine.size());
    const bool isIntact = firstLine == ChecksumLine(text);
    while (text.size() > 2) {
        char type = text.front();
        text.remove_prefix(2);
        auto key = TakeCounted(text), bytes = TakeCounted(text);
        if (!key || !bytes) return false;
        Value value;
        if (type == 's') value = std::string(*bytes);
        else if (!(type == 'i' && ReadPlainNumber(value.emplace<int>(), *bytes)) &&
                 !(type == 'f' && ReadPlainNumber(value.emplace<float>(), *bytes)))
            return false;
        _values.emplace(*key, std::move(value));
    }
    return isIntact && text.empty();
}

bool Preferences::Save() {
    if (!_hasChanged) return true;
    std::string text;
    for (auto& [key, value] : _values) {
        auto bytes = std::visit([](auto& each) { return fmt::format("{}", each); }, value);
        text += fmt::format("{} {}:{} {}:{}\n", TYPES[value.index()], key.size(), key, bytes.size(), bytes);
    }
    text.insert(0, ChecksumLine(text));
    try {
        WriteFile(_file, text);
        WriteFile(BackupOf(_file), text);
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
