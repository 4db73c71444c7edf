#pragma once
#include "engine/Engine.h"

class Decal;

/// A model that stands for a decal: a sticker or a weapon.
class StickerKit : public engine::Component {
public:
    /// The decal's id, which for a weapon is the weapon id.
    int Id() const { return _id; }
    /// Shows the model if it stands for the decal in use. Otherwise the hangar hides it, and a battle destroys it.
    virtual void TryActivate(const Decal* decal);

private:
    int _id = 0;
};
