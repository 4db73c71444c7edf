/*
 * Makes the pictures for shop cells: soldiers and weapons are portrayed from their models, and
 * swatches are computed pixel by pixel from a pattern's mask and colours. Each lookup takes a
 * reference to its entry in a map, so assigning the picture also stores it. An entry that is still
 * null is tried again at the next call, since its source may have become available.
 */
#include "game/features/hangar/shops/cells/ItemPictures.h"

#include <glm/packing.hpp>

#include "engine/graphics/models/Material.h"
#include "engine/graphics/pictures/Portrait.h"
#include "game/features/hangar/showcase/HangarWeaponsHolder.h"
#include "game/features/soldier/WeaponKit.h"
#include "game/state/catalogue/items/Pattern.h"

namespace {
// Portraits are twice as wide and as high as swatches, so both have the same shape.
constexpr glm::ivec2 SWATCH_SIZE{188, 144}, PORTRAIT_SIZE{376, 288};

/// One repeat of the mask across the swatch. The strongest of a pixel's red, green and blue chooses its colour.
ui::ImagePointer DrawSwatch(Pattern& pattern) {
    const ui::ImagePointer& mask = pattern.TextureMask();
    if (!mask || !mask->IsPicture()) return {};
    // A colour that the pattern lacks stays 0, which is fully transparent.
    std::array<std::uint32_t, 3> colors{};
    for (std::size_t index = 0; index < colors.size(); ++index) {
        const auto found = pattern.PropertyKeysToColors().find(std::string(engine::Material::PATTERN_COLORS[index]));
        if (found == pattern.PropertyKeysToColors().end()) continue;
        // Red goes into the lowest byte and the full alpha into the highest, so pure red is
        // 0xFF0000FF.
        colors[index] = glm::packUnorm4x8({found->second.r, found->second.g, found->second.b, 1});
    }
    std::vector<std::uint32_t> pixels;
    for (int y = 0; y < SWATCH_SIZE.y; ++y)
        for (int x = 0; x < SWATCH_SIZE.x; ++x) {
            // Both axes are scaled by the widths, which keeps the mask's proportions. With a mask
            // 256 pixels wide, the swatch's last pixel (187, 143) reads (254, 194). Multiplying
            // before the integer division keeps the precision.
            const glm::ivec2 at = glm::ivec2(x, y) * mask->width / SWATCH_SIZE.x;
            const glm::vec4 shares =
                glm::unpackUnorm4x8(mask->pixels[(std::size_t(at.y) * mask->width + at.x) % mask->pixels.size()]);
            // Red wins a tie, and green wins one against blue: shares of .5, .5 and .2 choose the
            // first colour.
            pixels.push_back(colors[shares.r >= std::max(shares.g, shares.b) ? 0 : shares.g >= shares.b ? 1 : 2]);
        }
    return ui::Image::FromPixels("swatch" + pattern.IdString(), SWATCH_SIZE.x, std::move(pixels));
}
}  // namespace

ui::ImagePointer ItemPictures::OfSoldier(const std::string& technicalName) {
    static engine::PerRun<std::map<std::string, ui::ImagePointer>> portraits;
    // Unlike the camera in OfWeapon, this one sets a frame, which limits the picture to a part of
    // the model.
    static const engine::Portrait CAMERA{
        .size = PORTRAIT_SIZE, .angles = {4, 195, 0}, .frame = {.min = {-.2f, 1.36f, 0}, .max = {.2f, 1.97f, 0}}};
    ui::ImagePointer& portrait = (*portraits)[technicalName];
    if (portrait) return portrait;
    if (const auto model = engine::Template::Find("Soldiers/" + technicalName)) portrait = CAMERA.Of(model);
    return portrait;
}

ui::ImagePointer ItemPictures::OfPattern(Pattern& pattern) {
    static engine::PerRun<std::map<int, ui::ImagePointer>> swatches;
    ui::ImagePointer& swatch = (*swatches)[pattern.Id()];
    if (!swatch) swatch = DrawSwatch(pattern);
    return swatch;
}

ui::ImagePointer ItemPictures::OfWeapon(int weaponId) {
    static engine::PerRun<std::map<int, ui::ImagePointer>> portraits;
    static const engine::Portrait CAMERA{.size = PORTRAIT_SIZE, .angles = {8, 250, 0}};
    ui::ImagePointer& portrait = (*portraits)[weaponId];
    // Until the weapons' holder exists the result is null, and a later call looks again.
    if (portrait || !HangarWeaponsHolder::Instance) return portrait;
    if (const WeaponKit* weapon = HangarWeaponsHolder::Instance->Find(weaponId)) portrait = CAMERA.Of(weapon->Owner());
    return portrait;
}
