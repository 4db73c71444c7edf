#include "engine/storage/LogFile.h"

#include <fmt/chrono.h>

#include "engine/async/Clock.h"

namespace engine {

namespace {
std::ofstream Begin(const Path& path) {
    std::error_code ignored;  // without a log the game goes on
    std::filesystem::create_directories(path.parent_path(), ignored);
    std::filesystem::rename(path, Path(path).replace_extension(".previous.log"), ignored);
    return std::ofstream(path);
}
}  // namespace

LogFile::LogFile(const Path& path)
    : _file(Begin(path)), _target([this](std::string_view line, Severity severity) {
          constexpr std::string_view NAMES[] = {"", "warning: ", "error: "};
          auto time = fmt::gmtime(std::chrono::system_clock::to_time_t(Now()));
          _file << fmt::format("{:%F %T} {}{}\n", time, NAMES[int(severity)], line) << std::flush;
      }) {}

}  // namespace engine
