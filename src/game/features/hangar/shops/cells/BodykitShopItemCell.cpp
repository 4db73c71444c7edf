#include "game/features/hangar/shops/cells/BodykitShopItemCell.h"

#include <glm/packing.hpp>

#include "engine/graphics/models/Material.h"
#include "engine/graphics/pictures/Portrait.h"
#include "engine/interface/Sprite.h"
#include "engine/text/Strings.h"
#include "game/features/hangar/shops/ShopOf.h"
#include "game/features/hangar/showcase/HangarWeaponsHolder.h"
#include "game/features/soldier/WeaponKit.h"
#include "game/state/catalogue/items/Bodykit.h"
#include "game/state/catalogue/items/Pattern.h"

COMPONENT(BodykitShopItemCell);
COMPONENT(DecalShopItemCell);
COMPONENT(PatternShopItemCell);
COMPONENT(ShopOf<BodykitShopItemCell>);

namespace {
constexpr std::size_t ICON_PREFIX_LENGTH = 3;
constexpr glm::ivec2 SWATCH_SIZE{188, 144};

/// One repeat of the mask across the swatch. The strongest of a pixel's red, green and blue chooses its colour.
ui::ImagePointer DrawSwatch(Pattern& pattern) {
    const ui::ImagePointer& mask = pattern.TextureMask();
    if (!mask || !mask->IsPicture()) return {};
    std::array<std::uint32_t, 3> colors{};
    for (std::size_t index = 0; index < colors.size(); ++index) {
        const auto found = pattern.PropertyKeysToColors().find(std::string(engine::Material::PATTERN_COLORS[index]));
        if (found == pattern.PropertyKeysToColors().end()) continue;
        colors[index] = glm::packUnorm4x8({found->second.r, found->second.g, found->second.b, 1});
    }
    std::vector<std::uint32_t> pixels;
    for (int y = 0; y < SWATCH_SIZE.y; ++y)
        for (int x = 0; x < SWATCH_SIZE.x; ++x) {
            const glm::ivec2 at = glm::ivec2(x, y) * mask->width / SWATCH_SIZE.x;
            const glm::vec4 shares =
                glm::unpackUnorm4x8(mask->pixels[std::size_t(at.y * mask->width + at.x) % mask->pixels.size()]);
            pixels.push_back(colors[shares.r >= std::max(shares.g, shares.b) ? 0 : shares.g >= shares.b ? 1 : 2]);
        }
    return ui::Image::FromPixels("swatch" + pattern.IdString(), SWATCH_SIZE.x, std::move(pixels));
}
}  // namespace

void BodykitShopItemCell::Set(ShopPage& shop, Item shopItem) {
    if (const auto& icon = dynamic_cast<const Bodykit&>(*shopItem).IconSprite()) _sprImage->SetImage(icon->Image());
    ShopItemCell::Set(shop, std::move(shopItem));
}

void DecalShopItemCell::SetDescriptionLabels(const std::string& description) {
    if (!description.empty()) return ShopItemCell::SetDescriptionLabels(description.substr(0, description.find('_')));
    const std::string icon = _sprImage->ImageName();
    ShopItemCell::SetDescriptionLabels(
        engine::Replace(icon.substr(std::min(ICON_PREFIX_LENGTH, icon.size())), "_", " "));
}

void BodykitShopItemCell::SetOwnership(Ownership ownership) {
    if (std::exchange(_ownership, ownership) != ownership && IsWorking()) Refresh();
}

void BodykitShopItemCell::Refresh() {
    ShopItemCell::Refresh();
    if (_ownership == Ownership::Worn) ShowState({"lblShopInUse", "ready", "good"});
    if (_ownership == Ownership::Owned) ShowState({"lblShopOwned", "", "soft"});
    if (GetItem<Bodykit>()->IconSprite()) return;
    if (ui::ImagePointer picture = DrawPicture()) _sprImage->SetImage(std::move(picture));
}

// The pictures are kept for the run, since every opening of a page renews its cells.

ui::ImagePointer PatternShopItemCell::DrawPicture() const {
    static engine::PerRun<std::map<int, ui::ImagePointer>> swatches;
    ui::ImagePointer& swatch = (*swatches)[_shopItem->Id()];
    if (!swatch) swatch = DrawSwatch(*GetItem<Pattern>());
    return swatch;
}

ui::ImagePointer DecalShopItemCell::DrawPicture() const {
    static engine::PerRun<std::map<int, ui::ImagePointer>> portraits;
    static const engine::Portrait CAMERA{.size = {376, 288}, .angles = {8, 250, 0}};
    ui::ImagePointer& portrait = (*portraits)[_shopItem->Id()];
    if (portrait || !HangarWeaponsHolder::Instance) return portrait;
    if (const WeaponKit* weapon = HangarWeaponsHolder::Instance->Find(_shopItem->Id()))
        portrait = CAMERA.Of(weapon->Owner());
    return portrait;
}
