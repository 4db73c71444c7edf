#include "engine/storage/LogFile.h"

#include <fcntl.h>
#include <fmt/chrono.h>

#include "engine/async/Clock.h"

namespace engine {

namespace {
int Begin(const Path& path) {
    std::error_code ignored;  // without a log the game goes on
    std::filesystem::create_directories(path.parent_path(), ignored);
    std::filesystem::rename(path, Path(path).replace_extension(".previous.log"), ignored);
    return open(path.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_APPEND | O_CLOEXEC, 0644);
}
}  // namespace

LogFile::LogFile(const Path& path)
    : _stream(Begin(path)), _target([this](std::string_view line, Severity severity) {
          constexpr std::string_view NAMES[] = {"", "warning: ", "error: "};
          auto time = fmt::gmtime(std::chrono::system_clock::to_time_t(Now()));
          _stream.Write(fmt::format("{:%F %T} {}{}", time, NAMES[int(severity)], line));
      }) {}

}  // namespace engine
