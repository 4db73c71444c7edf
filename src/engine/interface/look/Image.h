#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "engine/interface/Rect.h"

namespace ui {

/// What sprites show: white polygons of the look, sharp at any size, or pixels from a file or from outside.
struct Image {
    std::string name;
    glm::vec2 size{0};
    glm::vec2 border{0};                             // with one, a sprite stretches only what lies between its borders
    std::vector<std::vector<glm::vec2>> polygons{};  // y up; one inside of another is a hole
    int width = 0;                                   // of the pixels
    std::vector<std::uint32_t> pixels{};             // red in the lowest byte; the upper row first

    /// An icon of the look, a plate ("plate16" has cut corners of 16, "frame16_6" is only its rim, 6 wide), "disc",
    /// "fill", "bar16" (its ends lean, 16 high) or "octagon" ("octagon4" is only its rim). None if
    /// there is no such image.
    static std::shared_ptr<const Image> Named(std::string_view name);
    static std::shared_ptr<const Image> FromPixels(std::string name, int width, std::vector<std::uint32_t> pixels);
    /// A PNG or a JPEG, also one from outside. None if the bytes are neither, are damaged, or the picture is huge.
    static std::shared_ptr<const Image> FromBytes(std::string name, std::string_view bytes);
    static void SetIconFolder(std::string folder);
    /// Which size of its pictures the game loads on this device: "1x" or "2x".
    static const std::string& Variant();
    static void SetVariant(std::string name);

    bool IsPicture() const { return !pixels.empty(); }
};
using ImagePointer = std::shared_ptr<const Image>;
bool ReadText(ImagePointer& image, std::string_view name);

}  // namespace ui
