#pragma once
#include "game/features/soldier/StickerKit.h"

/// The root of a weapon's model, with the points by which a soldier holds it.
class WeaponKit : public StickerKit {
public:
    /// Which clips the hangar's soldier uses with it.
    int WeaponType() const { return _weaponType; }
    /// Whether it is displayed by itself in the shop, and not held.
    bool IsInShop() const { return _inshop > 0; }
    engine::SceneObject* LeftHandTarget() const { return _leftHandTarget.Get(); }
    engine::SceneObject* RightHandTarget() const { return _rightHandTarget.Get(); }
    engine::SceneObject* LookTarget() const { return _lookTarget.Get(); }
    /// The muzzle.
    engine::SceneObject* CannonEnd() const { return _cannonEnd.Get(); }

private:
    int _weaponType = 0;
    engine::OptionalRef<engine::SceneObject> _leftHandTarget, _rightHandTarget, _lookTarget, _cannonEnd;
    float _inshop = 0;
};
