#include "engine/core/LogStream.h"

#include <fcntl.h>
#include <gtest/gtest.h>
#include <unistd.h>

#include <array>
#include <string>

namespace {

struct Pipe {
    Pipe() { EXPECT_EQ(pipe2(ends.data(), O_NONBLOCK | O_CLOEXEC), 0); }
    std::string Read() const {
        std::string text(1 << 20, '\0');
        text.resize(std::size_t(std::max<ssize_t>(read(ends[0], text.data(), text.size()), 0)));
        return text;
    }
    std::array<int, 2> ends{};
};

TEST(LogStream, DropsWhatNobodyReadsAndCountsItLater) {
    const Pipe pipe;
    engine::LogStream log(pipe.ends[1]);
    const std::string line(50'000, 'a');
    for (int i = 0; i < 4; ++i) log.Write(line);
    EXPECT_EQ(pipe.Read().substr(0, line.size() + 1), line + "\n");
    log.Drop();
    log.Write("later");
    log.Write("last");
    EXPECT_EQ(pipe.Read(), "\n(4 lines are missing here)\nlater\nlast\n");
    close(pipe.ends[0]);
    log.Write("to nobody");
}

}  // namespace
