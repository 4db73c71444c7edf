#pragma once
#include "engine/Engine.h"
#include "engine/interface/look/Image.h"

namespace ui {
class Sprite;
}

/// The pictures of one kind of goods, by name. Patterns, weapons and soldiers are named by their ids, such as "03".
class SpriteCollection : public engine::Component {
public:
    NAMED_ENUM_MEMBER(Source, int, Icons, Crews, Patterns, Weapons, Soldiers)

    /// Null if there is no such picture.
    ui::ImagePointer Find(std::string_view name) const;
    /// The names that the scene lists for it.
    const std::vector<std::string>& SpriteNames() const { return _spriteNames; }
    /// Puts the picture on the sprite, money and VIP icons in their colours. Without a picture the sprite's object is
    /// switched off, and the result is false.
    bool Show(ui::Sprite& sprite, std::string_view name) const;

private:
    ui::ImagePointer PictureOfItem(int id) const;

    Source _source = Source::Icons;
    std::vector<std::string> _spriteNames;
};
