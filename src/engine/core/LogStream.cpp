#include "engine/core/LogStream.h"

#include <fcntl.h>
#include <fmt/format.h>
#include <poll.h>
#include <unistd.h>

#include <csignal>
#include <string>

namespace engine {

namespace {
/// A reader that lives takes even a burst of lines, if it gets this time. One that has missed a line gets none.
constexpr int PATIENCE_MILLISECONDS = 5;

/// Opened anew, so that not to wait holds for this program alone. What cannot be opened so, such as a socket, is
/// shared.
int Reopened(int stream) {
    int file = -1;
    if (isatty(stream) || lseek(stream, 0, SEEK_CUR) < 0)
        file = open(fmt::format("/proc/self/fd/{}", stream).c_str(), O_WRONLY | O_NONBLOCK | O_NOCTTY | O_CLOEXEC);
    return file >= 0 ? file : fcntl(stream, F_DUPFD_CLOEXEC, STDERR_FILENO + 1);
}
}  // namespace

LogStream::LogStream(int file) : _file(file) {
    std::signal(SIGPIPE, SIG_IGN);  // the reader of a pipe may end before this program
}

LogStream LogStream::ToOutput() { return LogStream(Reopened(STDOUT_FILENO)); }

LogStream LogStream::ToErrors() { return LogStream(Reopened(STDERR_FILENO)); }

LogStream::~LogStream() {
    if (_file >= 0) close(_file);
}

void LogStream::Write(std::string_view line) {
    std::string text = _isCut ? "\n" : "";
    if (_missingLines > 0) text += fmt::format("({} lines are missing here)\n", _missingLines);
    text.append(line) += '\n';

    const std::string_view rest = Unwritten(text);
    if (rest.size() < text.size()) _isCut = text[text.size() - rest.size() - 1] != '\n';
    _missingLines = rest.empty() ? 0 : _missingLines + 1;
}

/// Writes what is taken at once. A terminal may take a text in two parts.
std::string_view LogStream::Unwritten(std::string_view text) const {
    for (int part = 0; part < 2 && !text.empty(); ++part) {
        pollfd writable{.fd = _file, .events = POLLOUT};
        if (poll(&writable, 1, _missingLines == 0 ? PATIENCE_MILLISECONDS : 0) <= 0) break;
        const ssize_t size = write(_file, text.data(), text.size());
        if (size < 0) break;
        text.remove_prefix(std::size_t(size));
    }
    return text;
}

}  // namespace engine
