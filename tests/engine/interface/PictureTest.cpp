#include "engine/interface/look/Pictures.h"

#include <sys/resource.h>
#include <zlib.h>

#include "support/Fuzz.h"
#include "support/Stage.h"

namespace {
std::string BytesOf(std::string_view picture) {
    return engine::ReadFile(engine::Resources::FindFolder() / "../tests/data/resources" / picture).value();
}
constexpr std::string_view PNG = "Marrowgate/Textures/1x/evening.png", JPEG = "Pictures/orange.jpg";
}  // namespace

TEST(Picture, IsReadFromPngAndJpegBytes) {
    auto evening = ui::Image::FromBytes("evening", BytesOf(PNG)),
         orange = ui::Image::FromBytes("orange", BytesOf(JPEG));
    ASSERT_TRUE(evening && orange);
    EXPECT_EQ(evening->pixels.front(), 0xFF9C6F3Fu);  // the sky is at the top
    EXPECT_EQ(evening->pixels.back(), 0xFF91C3DCu);
    EXPECT_EQ(orange->size, glm::vec2(24, 16));
    EXPECT_LT(glm::distance(glm::unpackUnorm4x8(orange->pixels.back()), glm::vec4(1, .545f, .18f, 1)), .02f);

    std::string huge = BytesOf(JPEG);
    huge.replace(huge.find("\xFF\xC0") + 5, 4, "\x7F\xFF\x7F\xFF");
    for (const std::string& bytes : {std::string(), std::string("<html>"), BytesOf(PNG).substr(0, 60), huge,
                                     BytesOf(JPEG).substr(0, BytesOf(JPEG).size() - 8)})
        EXPECT_FALSE(ui::Image::FromBytes("bad", bytes));
}

TEST(Picture, IsLoadedFromTheResources) {
    Stage stage;
    EXPECT_EQ(ui::LoadPicture("Pictures/orange")->width, 24);
    EXPECT_EQ(stage.Await(ui::LoadPictureAsync("Common/white"))->width, 4);
    EXPECT_FALSE(ui::LoadPicture("Pictures/absent"));
    EXPECT_THROW(ui::LoadPicture("Pictures/broken"), std::runtime_error);
    EXPECT_FALSE(stage.Await(ui::LoadPictureAsync("Pictures/broken")));
}

// Each scan takes 12 bytes, and passes over the whole picture.
TEST(Picture, IsRefusedIfItHasFarMoreScansThanUsual) {
    using namespace std::string_literals;
    const auto pictureWith = [](int scans) {
        std::string bytes =
            "\xFF\xD8\xFF\xDB\0\x43\0"s + std::string(64, '\1') + "\xFF\xC2\0\x0B\x08\0\x40\0\x40\1\1\x11\0"s;
        for (const char* table : {"\0\0", "\x10\xE0"})
            bytes += "\xFF\xC4\0\x14"s + table[0] + '\1' + std::string(15, '\0') + table[1];
        bytes += "\xFF\xDA\0\x08\1\1\0\0\0\0"s + std::string(8, '\0');
        for (int scan = 1; scan < scans; ++scan) bytes += "\xFF\xDA\0\x08\1\1\0\1\x3F\0\0\1"s;
        return bytes + "\xFF\xD9";
    };
    EXPECT_TRUE(ui::Image::FromBytes("usual", pictureWith(12)));
    EXPECT_FALSE(ui::Image::FromBytes("bad", pictureWith(100)));
}

// A text in it takes some KB, and a thousand times as much when it is unpacked.
TEST(Picture, TakesNoMemoryForItsTexts) {
    using namespace std::string_literals;
    const std::string text(7'900'000, 'a');
    std::string chunk(compressBound(text.size()), '\0');
    uLongf size = chunk.size();
    compress(reinterpret_cast<Bytef*>(chunk.data()), &size, reinterpret_cast<const Bytef*>(text.data()), text.size());
    chunk = "zTXtnote\0\0"s + chunk.substr(0, size);
    const auto number = [](std::size_t value) {
        return std::string{char(value >> 24), char(value >> 16), char(value >> 8), char(value)};
    };
    const std::size_t sum = crc32(0, reinterpret_cast<const Bytef*>(chunk.data()), uInt(chunk.size()));
    chunk = number(chunk.size() - 4) + chunk + number(sum);
    std::string bytes = BytesOf(PNG);
    constexpr std::size_t END_OF_HEADER = 33;
    for (int i = 0; i < 30; ++i) bytes.insert(END_OF_HEADER, chunk);

    const auto peakMegabytes = [] {
        rusage usage{};
        getrusage(RUSAGE_SELF, &usage);
        return usage.ru_maxrss >> 10;
    };
    const auto before = peakMegabytes();
    EXPECT_TRUE(ui::Image::FromBytes("evening", bytes));
    EXPECT_LT(peakMegabytes() - before, 100);
}

FUZZ(Picture, FromBytes, BytesOf(PNG), BytesOf(JPEG)) {
    if (auto picture = ui::Image::FromBytes("any", input))
        EXPECT_EQ(picture->pixels.size(), picture->size.x * picture->size.y);
}
