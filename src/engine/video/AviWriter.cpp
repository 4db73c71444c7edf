#include <numeric>
#include <span>

#include "engine/video/Film.h"

namespace engine {

namespace {

constexpr std::uint32_t HAS_INDEX = 0x10, IS_INTERLEAVED = 0x100, IS_KEY_FRAME = 0x10;
constexpr int MICROSECONDS = 1'000'000, RATE_SCALE = 1000;

std::string Number(std::size_t number, int size = 4) {
    std::string bytes;
    for (int i = 0; i < size; ++i) bytes += char(number >> (8 * i) & 0xFF);
    return bytes;
}

std::string Numbers(std::initializer_list<std::size_t> numbers) {
    std::string bytes;
    for (const std::size_t number : numbers) bytes += Number(number);
    return bytes;
}

std::string Chunk(std::string_view name, std::string_view content) {
    std::string chunk = std::string(name) + Number(content.size());
    chunk += content;
    return content.size() % 2 ? chunk + '\0' : chunk;
}

std::string List(std::string_view kind, std::string_view content) {
    return Chunk("LIST", std::string(kind).append(content));
}

std::string FileHeader(const Film& film) {
    return Chunk("avih", Numbers({std::size_t(MICROSECONDS / film.framesPerSecond), 0, 0, HAS_INDEX | IS_INTERLEAVED,
                                  film.frames.size(), 0, film.sound ? 2u : 1u, 0, std::size_t(film.size.x),
                                  std::size_t(film.size.y), 0, 0, 0, 0}));
}

std::string PictureStream(const Film& film) {
    const auto rate = std::size_t(std::lround(film.framesPerSecond * RATE_SCALE));
    const auto width = std::size_t(film.size.x), height = std::size_t(film.size.y);
    const std::string frame = Number(0, 4) + Number(width, 2) + Number(height, 2);
    const std::string header =
        "vidsMJPG" + Numbers({0, 0, 0, RATE_SCALE, rate, 0, film.frames.size(), 0, ~0u, 0}) + frame;
    const std::string format = Numbers({40, width, height}) + Number(1, 2) + Number(24, 2) + "MJPG" +
                               Numbers({width * height * 3, 0, 0, 0, 0});
    return List("strl", Chunk("strh", header) + Chunk("strf", format));
}

std::string SoundStream(const Samples& sound) {
    const auto block = std::size_t(sound.channels) * 2, rate = std::size_t(sound.rate);
    const std::string header =
        "auds" + Numbers({0, 0, 0, 0, block, rate * block, 0, sound.values.size() * 2 / block, 0, ~0u, block, 0, 0});
    const std::string format = Number(1, 2) + Number(std::size_t(sound.channels), 2) + Numbers({rate, rate * block}) +
                               Number(block, 2) + Number(16, 2);
    return List("strl", Chunk("strh", header) + Chunk("strf", format));
}

/// The share of the sound that belongs to a frame.
std::string SoundOfFrame(const Film& film, std::size_t frame) {
    const std::size_t channels = std::size_t(film.sound->channels), blocks = film.sound->values.size() / channels;
    const std::size_t count = film.frames.size(), begin = blocks * frame / count, end = blocks * (frame + 1) / count;
    std::string bytes;
    for (const std::int16_t value : std::span(film.sound->values).subspan(begin * channels, (end - begin) * channels))
        bytes += Number(std::uint16_t(value), 2);
    return bytes;
}

}  // namespace

std::string WriteAvi(const Film& film) {
    std::string pictures, index;
    const auto add = [&](std::string_view name, std::string_view content) {
        index += std::string(name) + Numbers({IS_KEY_FRAME, pictures.size() + 4, content.size()});
        pictures += Chunk(name, content);
    };
    for (std::size_t frame = 0; frame < film.frames.size(); ++frame) {
        add("00dc", film.frames[frame]);
        if (film.sound) add("01wb", SoundOfFrame(film, frame));
    }
    const std::string streams = PictureStream(film) + (film.sound ? SoundStream(*film.sound) : "");
    return Chunk("RIFF",
                 "AVI " + List("hdrl", FileHeader(film) + streams) + List("movi", pictures) + Chunk("idx1", index));
}

}  // namespace engine
