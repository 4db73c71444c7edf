#include "game/features/soldier/WeaponKit.h"

COMPONENT(StickerKit, _id);
COMPONENT(WeaponKit, _weaponType, _leftHandTarget, _rightHandTarget, _lookTarget, _cannonEnd, _inshop);
