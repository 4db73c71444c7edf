#pragma once
#include <string_view>

namespace backend {

/// What the game and its server write in their data folder, whatever else lies there.
inline constexpr std::string_view FILES_OF_THE_GAME[] = {"lock",
                                                         "preferences",
                                                         "preferences.backup",
                                                         "client.log",
                                                         "client.previous.log",
                                                         "server",
                                                         "battles",
                                                         "purchases",
                                                         "temporary",
                                                         "push-device.txt",
                                                         "reminders.json",
                                                         "installed-apps.json",
                                                         "attribution.jsonl",
                                                         "analytics.jsonl",
                                                         "crash-reports.jsonl"};

}  // namespace backend
