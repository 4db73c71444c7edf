#pragma once
#include <map>
#include <variant>

#include "engine/core/Single.h"
#include "engine/storage/Files.h"

namespace engine {

/// What the device remembers from run to run, for the main thread. A key of another type reads as the fallback.
class Preferences : public Single<Preferences> {
public:
    /// A file that is damaged or cannot be read is put aside, not written over.
    explicit Preferences(Path file);
    ~Preferences() { Save(); }

    int GetInt(std::string_view key, int fallback = 0) const;
    float GetFloat(std::string_view key, float fallback = 0) const;
    std::string GetString(std::string_view key, std::string_view fallback = {}) const;
    void SetInt(std::string_view key, int value) { Set(key, value); }
    void SetFloat(std::string_view key, float value) { Set(key, value); }
    void SetString(std::string_view key, std::string value) { Set(key, std::move(value)); }
    bool HasKey(std::string_view key) const { return _values.contains(key); }
    void DeleteKey(std::string_view key);

    /// Writes all of them or none; it also happens on pause and quit. False, and logged, if the disk refuses.
    bool Save();

private:
    using Value = std::variant<int, float, std::string>;
    template <class T> const T* Find(std::string_view key) const;
    void Set(std::string_view key, Value value);
    bool Read(std::string_view text);

    Path _file;
    std::map<std::string, Value, std::less<>> _values;
    bool _hasChanged = false;
};

}  // namespace engine
