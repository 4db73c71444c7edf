#include "game/state/config/loading/OptionsCache.h"

#include "engine/async/UnixTime.h"
#include "engine/text/Strings.h"
#include "game/state/config/loading/OptionsReader.h"

namespace OptionsCache {
namespace {

constexpr std::string_view ANSWER_KEY = "ServerDataCache";
constexpr std::string_view TIME_KEY = "ServerDataCacheTime";
constexpr std::int64_t MAX_AGE_SECONDS = 7 * 24 * 3600;

bool IsTooOld(const engine::Preferences& preferences) {
    if (!preferences.HasKey(TIME_KEY)) return false;
    const auto storedAt = engine::ParseSigned(preferences.GetString(TIME_KEY));
    if (!storedAt) throw std::invalid_argument("its time is no number");
    return *storedAt < engine::UnixTime() - MAX_AGE_SECONDS;
}

}  // namespace

void SaveServerDataToCache(std::string_view answer) {
    try {
        engine::Json tree = engine::Json::Parse(answer);
        auto& preferences = engine::Preferences::Current();
        preferences.SetString(ANSWER_KEY, tree.Remove("token") ? tree.ToText() : std::string(answer));
        preferences.SetString(TIME_KEY, std::to_string(engine::UnixTime()));
        if (!preferences.Save()) throw std::runtime_error("the preferences cannot be written");
        engine::LogInfo("[GameData] Server data cached successfully");
    } catch (const std::exception& failure) {
        engine::LogError("[GameData] Failed to cache server data: {}", failure.what());
    }
}

bool TryLoadCachedServerData(OptionsReader& reader) {
    const auto& preferences = engine::Preferences::Current();
    if (!preferences.HasKey(ANSWER_KEY)) return false;
    try {
        if (IsTooOld(preferences)) {
            engine::LogWarning("[GameData] Cache is too old, not using it");
            return false;
        }
        JsonPrefs options(engine::Json::Parse(preferences.GetString(ANSWER_KEY)));
        options.BeginGroup("options");
        reader.LoadServerOptions(options);
        engine::LogInfo("[GameData] Successfully loaded cached server data");
        return true;
    } catch (const std::exception& failure) {
        engine::LogError("[GameData] Failed to load cached data: {}", failure.what());
        return false;
    }
}

}  // namespace OptionsCache
