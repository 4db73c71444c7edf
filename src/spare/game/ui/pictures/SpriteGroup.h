#pragma once
#include "engine/interface/Sprite.h"

/// Treats the visible sprites of an object and its descendants as one sprite.
class SpriteGroup {
public:
    /// Throws if the parent is null. A group without sprites is logged, and ignores changes.
    explicit SpriteGroup(engine::SceneObject* parent);

    /// Scale and colour are read from the first sprite.
    glm::vec3 SpriteScale() const { return _sprites.at(0)->Owner().Scale(); }
    void SetScale(const glm::vec3& scale);
    ui::Color SpriteColor() const { return _sprites.at(0)->Color(); }
    /// Sets the colour of the first sprite only.
    void SetSpriteColor(const ui::Color& color);
    /// Changes the image; this works only for a group of exactly one sprite.
    void SetSprite(std::string_view name);
    std::string CurrentSpriteName() const { return _sprites.size() == 1 ? _sprites[0]->ImageName() : ""; }

    engine::Ref<engine::SceneObject> GO;

private:
    std::vector<engine::Ref<ui::Sprite>> _sprites;
};
