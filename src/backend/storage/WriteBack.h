#pragma once
#include <filesystem>
#include <thread>

namespace backend {

class World;

/// Keeps the database's own file up to date while the thread lives, so that a copy of it lacks the last minute at most.
/// SQLite alone could leave all changes in the file "-wal" for days. No request waits for it.
/// The first time is before it returns.
std::jthread WriteBackEveryMinute(const std::filesystem::path& databaseFile);
/// Has requests do it only where a minute brings very much. A disk may take half a second for it.
void LeaveWriteBack(World& world);

}  // namespace backend
