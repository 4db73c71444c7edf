#include "platform/JsonLines.h"

#include <fmt/format.h>
#include <gtest/gtest.h>

#include <latch>

#include "support/TempFolder.h"

using engine::Json;

namespace {

Json Line(int number, std::size_t size = 0) { return Json::Object({{"n", number}, {"text", std::string(size, 'x')}}); }

}  // namespace

TEST(JsonLines, KeepTheNewestInTwoFilesOfAMegabyte) {
    const TempFolder folder;
    const engine::Path file = folder.path / "calls.jsonl", older = folder.path / "calls.jsonl.old";
    {
        platform::JsonLines lines(file, 4000);
        for (int number = 0; number < 4000; ++number) lines.Append(Line(number, 1000));
    }
    const std::string newest = engine::ReadFile(file).value();
    EXPECT_TRUE(newest.ends_with(Line(3999, 1000).ToText() + "\n"));
    EXPECT_LT(newest.size(), 1'050'000u);
    EXPECT_NEAR(double(std::filesystem::file_size(older)), 1'049'000, 1'100);
}

TEST(JsonLines, DropWhatASlowDiskCannotTake) {
    const TempFolder folder;
    std::latch begun(1), goesOn(1);
    {
        platform::JsonLines lines(folder.path / "calls.jsonl", 2);
        lines.Append([&] {
            begun.count_down();
            goesOn.wait();
            return Line(0);
        });
        begun.wait();
        for (int number = 1; number < 5; ++number) lines.Append(Line(number));
        goesOn.count_down();
    }
    EXPECT_EQ(engine::ReadFile(folder.path / "calls.jsonl"),
              fmt::format("{}\n{}\n{}\n", Line(0).ToText(), Line(1).ToText(), Line(2).ToText()));
}
