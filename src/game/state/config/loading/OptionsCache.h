#pragma once
#include <string_view>

class OptionsReader;

/// The last options answer, kept in the preferences for a start without the server.
namespace OptionsCache {

/// All of the answer but its access token. A failure is logged.
void SaveServerDataToCache(std::string_view answer);
/// Fills GameData from an answer that is at most seven days old. The container and the clock stay as they are.
bool TryLoadCachedServerData(OptionsReader& reader);

}  // namespace OptionsCache
