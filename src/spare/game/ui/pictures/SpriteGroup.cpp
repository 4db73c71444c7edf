/*
 * Collects the sprites below a parent once, at construction, and passes changes on to them: the
 * scale to each sprite, the colour to the first, and an image only to a sole sprite.
 */
#include "game/ui/pictures/SpriteGroup.h"

#include "game/common/logging/Log.h"

SpriteGroup::SpriteGroup(engine::SceneObject* parent) {
    if (!parent) throw std::invalid_argument("Null as parentTransform SpriteGroup constructor");
    for (ui::Sprite* sprite : parent->GetAllBelow<ui::Sprite>()) _sprites.emplace_back(sprite);
    // GO is set only if sprites were found, so a null GO marks an empty group.
    if (!_sprites.empty()) GO = parent;
    else Novaru::Core::Analysis::Log::Error(fmt::format("There are no sprites for SpriteGroup {0}", parent->Name()));
}

void SpriteGroup::SetScale(const glm::vec3& scale) {
    for (const auto& sprite : _sprites) sprite->Owner().SetScale(scale);
}

void SpriteGroup::SetSpriteColor(const ui::Color& color) {
    if (!_sprites.empty()) _sprites[0]->SetColor(color);
}

void SpriteGroup::SetSprite(std::string_view name) {
    if (_sprites.size() == 1) _sprites[0]->SetImage(name);
}
