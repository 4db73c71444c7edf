/*
 * Finds the picture for a name and puts it on a sprite. Show relies on Find, which looks crews up
 * by the name itself and sends other names that parse as integers to PictureOfItem. Null travels
 * back through all three, and Show turns it into a hidden object and false.
 */
#include "game/features/hangar/offers/pictures/SpriteCollection.h"

#include "engine/interface/Sprite.h"
#include "engine/text/Strings.h"
#include "game/features/hangar/crews/views/CrewDisplay.h"
#include "game/features/hangar/shops/cells/ItemPictures.h"
#include "game/features/hangar/shops/pools/BodykitPool.h"
#include "game/features/hangar/showcase/HangarVehiclesHolder.h"
#include "game/state/catalogue/units/HangarVehicle.h"

COMPONENT(SpriteCollection, _source, _spriteNames);

static ui::Color ColorOf(const ui::Image& image) {
    if (image.IsPicture()) return ui::Color("#FFFFFF");
    // Matches by prefix, so an icon named "gold_3" takes the colour "gold"; an icon that matches
    // none becomes "paper".
    for (const std::string_view goods : {"gold", "silver", "vip"})
        if (image.name.starts_with(goods)) return ui::Color(goods);
    return ui::Color("paper");
}

ui::ImagePointer SpriteCollection::Find(std::string_view name) const {
    if (name.empty()) return nullptr;
    if (_source == Source::Crews) return Novaru::SubCore::Crews::CrewDisplay::FindPreview(name);
    const auto id = engine::ParseInteger(name);
    // A numeric name never falls back to Image::Named: with Source::Icons, PictureOfItem has no
    // branch for it and gives null.
    return id ? PictureOfItem(*id) : ui::Image::Named(name);
}

ui::ImagePointer SpriteCollection::PictureOfItem(int id) const {
    if (_source == Source::Weapons) return ItemPictures::OfWeapon(id);
    if (_source == Source::Patterns) {
        const auto pattern = PatternPool::Find(id);
        return pattern ? ItemPictures::OfPattern(*pattern) : nullptr;
    }
    if (_source != Source::Soldiers || !HangarVehiclesHolder::Instance) return nullptr;
    const HangarVehicle* soldier = HangarVehiclesHolder::Instance->GetByIdOrDefault(id);
    return soldier ? ItemPictures::OfSoldier(soldier->TechnicalName()) : nullptr;
}

bool SpriteCollection::Show(ui::Sprite& sprite, std::string_view name) const {
    const ui::ImagePointer image = Find(name);
    // Runs before the early return, so an object hidden by an earlier miss is switched on again by
    // the next hit.
    sprite.Owner().SetActive(image != nullptr);
    if (!image) return false;
    sprite.SetImage(image);
    sprite.SetColor(ColorOf(*image));
    return true;
}
