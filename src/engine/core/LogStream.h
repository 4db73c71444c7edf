#pragma once
#include <string_view>

namespace engine {

/// Writes lines to a file, a terminal or a pipe, for a LogTarget. Nothing fails or waits because of it: a line that
/// cannot be written is dropped, and counted with the next one that can.
class LogStream {
public:
    /// Takes the open file over. A negative number is none, and drops everything.
    explicit LogStream(int file);
    /// The program's own streams, which other programs may share.
    static LogStream ToOutput();
    static LogStream ToErrors();
    LogStream(const LogStream&) = delete;
    ~LogStream();

    void Write(std::string_view line);
    /// Only counts a line, as one that could not be written.
    void Drop() { ++_missingLines; }

private:
    std::string_view Unwritten(std::string_view text) const;

    int _file;
    int _missingLines = 0;
    bool _isCut = false;  ///< the last line was written in part
};

}  // namespace engine
