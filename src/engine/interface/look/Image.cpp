#include "engine/interface/look/Image.h"

#include <charconv>
#include <cmath>
#include <map>
#include <numbers>
#include <stdexcept>

#include "engine/interface/look/Pixels.h"
#include "engine/storage/Files.h"

namespace ui {

namespace {
using Polygon = std::vector<glm::vec2>;
std::map<std::string, ImagePointer, std::less<>> images;
std::string icons;  // their folder
std::string variant = "1x";

/// With a flat side at the top.
Polygon Regular(int corners, float middle, float radius) {
    Polygon polygon;
    for (int i = 0; i < corners; ++i) {
        float angle = float(2 * i + 1) / float(corners) * std::numbers::pi_v<float>;
        polygon.push_back(middle + radius * glm::vec2(std::cos(angle), std::sin(angle)));
    }
    return polygon;
}

/// The two cut corners of the look: upper left and lower right. The rim of a frame is as wide there as elsewhere.
Polygon Plate(float size, float cut, float inset) {
    float low = inset, high = size - inset, in = cut + inset * (std::numbers::sqrt2_v<float> - 1);
    return {{in, high}, {high, high}, {high, in}, {size - in, low}, {low, low}, {low, size - in}};
}

/// The icons are files of one path, of straight lines only: "M1 2L3 4L5 6z".
bool ReadIcon(Image& image) {
    if (image.name.contains('/')) return false;  // some names come from outside
    std::string text = engine::ReadFile(icons + "/" + image.name + ".svg").value_or("");
    auto begin = text.find(" d=\"");
    if (begin == text.npos) return false;
    image.size = {64, 64};
    const char* end = text.data() + text.size();
    for (const char* at = text.data() + begin + 4; *at != '"' && at < end;) {
        if (*at == 'M') image.polygons.emplace_back();
        if (*at == 'z' || *at == 'M' || *at == 'L' || *at == ' ') {
            ++at;
            continue;
        }
        glm::vec2 point;
        auto x = std::from_chars(at, end, point.x), y = std::from_chars(x.ptr + 1, end, point.y);
        if (y.ec != std::errc{} || image.polygons.empty()) return false;
        image.polygons.back().emplace_back(point.x, 64 - point.y);
        at = y.ptr;
    }
    return true;
}

bool Make(Image& image) {
    auto digits = image.name.find_first_of("0123456789");
    auto kind = image.name.substr(0, digits);
    float cut = 0, rim = 4;  // of a bar: its height; of an octagon: its rim
    std::sscanf(image.name.c_str() + kind.size(), "%f_%f", &cut, &rim);
    if (kind == "fill") {
        image.size = {4, 4};
        image.border = {2, 2};
        image.polygons = {{{0, 0}, {4, 0}, {4, 4}, {0, 4}}};
    } else if (kind == "disc") {
        image.size = {40, 40};
        image.border = {19, 19};
        image.polygons = {Regular(48, 20, 20)};
    } else if (kind == "octagon") {
        constexpr float CORNER = 1.0824f;  // how much further out than the sides
        image.size = {128, 128};
        image.polygons = {Regular(8, 64, 64 * CORNER)};
        if (cut > 0) image.polygons.push_back(Regular(8, 64, (64 - cut) * CORNER));
    } else if (kind == "plate" || kind == "frame") {
        image.border = glm::vec2(cut + 8);
        image.size = image.border * 2.f + 4.f;
        image.polygons = {Plate(image.size.x, cut, 0)};
        if (kind == "frame") image.polygons.push_back(Plate(image.size.x, cut, rim));
    } else if (kind == "bar") {
        float height = cut, lean = .4f * height, width = 2 * lean + 4;
        image.size = {width, height};
        image.border = {lean + 1, 0};
        image.polygons = {{{0, 0}, {width - lean, 0}, {width, height}, {lean, height}}};
    } else {
        return ReadIcon(image);
    }
    return true;
}
}  // namespace

ImagePointer Image::Named(std::string_view name) {
    auto found = images.find(name);
    if (found != images.end()) return found->second;
    Image image{.name = std::string(name)};
    if (!Make(image)) return nullptr;
    return images[std::string(name)] = std::make_shared<Image>(std::move(image));
}

ImagePointer Image::FromPixels(std::string name, int width, std::vector<std::uint32_t> pixels) {
    if (width < 1 || pixels.empty() || pixels.size() % std::size_t(width))
        throw std::runtime_error("no picture: " + name);
    glm::vec2 size(width, pixels.size() / std::size_t(width));
    return std::make_shared<Image>(
        Image{.name = std::move(name), .size = size, .width = width, .pixels = std::move(pixels)});
}

ImagePointer Image::FromBytes(std::string name, std::string_view bytes) {
    std::optional<Pixels> pixels = DecodePicture(bytes);
    return pixels ? FromPixels(std::move(name), pixels->width, std::move(pixels->colors)) : nullptr;
}

void Image::SetIconFolder(std::string folder) { icons = std::move(folder); }

const std::string& Image::Variant() { return variant; }
void Image::SetVariant(std::string name) { variant = std::move(name); }

bool ReadText(ImagePointer& image, std::string_view name) {
    image = Image::Named(name);
    return bool(image);
}

}  // namespace ui
