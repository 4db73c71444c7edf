#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace ui {

/// A decoded picture: red in the lowest byte, the upper row first.
struct Pixels {
    static constexpr unsigned LONGEST_SIDE = 4096;

    int width = 0;
    std::vector<std::uint32_t> colors;
};

/// Reads a PNG or a JPEG. None if it is neither, is damaged or is too large. May run on a worker.
std::optional<Pixels> DecodePicture(std::string_view bytes);
/// The bytes of a PNG file. Throws if it fails. May run on a worker.
std::string EncodePng(const Pixels& pixels);
/// The bytes of a JPEG file, which has no transparency. Throws if it fails. May run on a worker.
std::string EncodeJpeg(const Pixels& pixels, int quality = 75);

}  // namespace ui
