#pragma once
#include "engine/Engine.h"

/// A model that stands for a decal: a sticker or a weapon.
class StickerKit : public engine::Component {
public:
    /// The decal's id, which for a weapon is the weapon id.
    int Id() const { return _id; }

private:
    int _id = 0;
};
