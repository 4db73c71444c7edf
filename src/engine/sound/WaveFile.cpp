#include "engine/sound/WaveFile.h"

namespace engine {

namespace {
constexpr std::size_t FILE_HEADER = 12, CHUNK_HEADER = 8;
constexpr std::uint32_t MU_LAW = 7, LOWEST_RATE = 4000, HIGHEST_RATE = 48000;

std::string_view Slice(std::string_view bytes, std::size_t at, std::size_t size) {
    if (at + size > bytes.size()) throw std::runtime_error("it is cut short");
    return bytes.substr(at, size);
}

std::uint32_t LittleEndian(std::string_view bytes, std::size_t at, std::size_t size) {
    std::uint32_t number = 0;
    for (const char byte : Slice(bytes, at, size) | std::views::reverse) number = number << 8 | std::uint8_t(byte);
    return number;
}

std::string_view FindChunk(std::string_view file, std::string_view name) {
    for (std::size_t at = FILE_HEADER;;) {
        const std::size_t size = LittleEndian(file, at + name.size(), 4);
        if (Slice(file, at, name.size()) == name) return Slice(file, at + CHUNK_HEADER, size);
        at += CHUNK_HEADER + size + size % 2;
    }
}

/// The byte is the complement of a sign, three bits of exponent and four of mantissa (ITU-T G.711).
std::int16_t ExpandMuLaw(char byte) {
    constexpr int BIAS = 0x84;
    const int code = ~byte & 0xFF;
    const int magnitude = ((((code & 0x0F) << 3) + BIAS) << (code >> 4 & 7)) - BIAS;
    return std::int16_t(code & 0x80 ? -magnitude : magnitude);
}
}  // namespace

Samples ReadWaveFile(std::string_view bytes) {
    if (Slice(bytes, 0, 4) != "RIFF" || Slice(bytes, 8, 4) != "WAVE") throw std::runtime_error("it is no WAV file");
    const std::string_view format = FindChunk(bytes, "fmt "), data = FindChunk(bytes, "data");
    const std::uint32_t encoding = LittleEndian(format, 0, 2), channels = LittleEndian(format, 2, 2);
    const std::uint32_t rate = LittleEndian(format, 4, 4);
    if (encoding != MU_LAW || channels != 1) throw std::runtime_error("it is not one channel in μ-law");
    if (rate < LOWEST_RATE || rate > HIGHEST_RATE) throw std::runtime_error(fmt::format("its rate is {}", rate));
    if (data.empty()) throw std::runtime_error("it has no samples");

    Samples samples{.values = std::vector<std::int16_t>(data.size()), .rate = int(rate)};
    std::ranges::transform(data, samples.values.begin(), ExpandMuLaw);
    return samples;
}

}  // namespace engine
