#pragma once
#include <filesystem>

#include "backend/storage/Accounts.h"
#include "backend/storage/Database.h"
#include "engine/data/Json.h"

namespace backend {

/// All that the paths work on: the game's rules and catalogues, and what is stored. For one thread at a time.
class World {
public:
    /// The content is the folder with "settings.json", "options/" and "profile.json".
    World(const std::filesystem::path& content, const std::filesystem::path& databaseFile);

    /// What the signatures of requests and answers begin with.
    const std::string salt;
    /// The sections of the options by name, each from the file of that name.
    engine::Json options;
    Database database;
    Accounts accounts;
};

/// The server's time in seconds since 1970.
std::int64_t UnixTime();
/// The server's time as profiles count it: in seconds since 1971.
std::int64_t GameTimeStamp();

}  // namespace backend
