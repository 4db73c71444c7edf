#include "backend/storage/WriteBack.h"

#include <condition_variable>
#include <mutex>

#include "backend/World.h"
#include "engine/core/Log.h"

namespace backend {

std::jthread WriteBackEveryMinute(const std::filesystem::path& databaseFile) {
    auto database = std::make_unique<Database>(databaseFile);
    database->WriteBack();
    return std::jthread([database = std::move(database)](const std::stop_token& stop) {
        std::mutex mutex;
        std::unique_lock lock(mutex);
        std::condition_variable_any pause;
        while (true) {
            pause.wait_for(lock, stop, std::chrono::minutes(1), [] { return false; });
            if (stop.stop_requested()) return;
            try {
                database->WriteBack();
            } catch (const std::exception&) {
                engine::LogFailure("writing the database's file");
            }
        }
    });
}

void LeaveWriteBack(World& world) { world.database.Run("PRAGMA wal_autocheckpoint = 10000"); }  // in pages of 4 KB

}  // namespace backend
