/*
 * Shows, hides or destroys a model according to the decal in use.
 */
#include "game/features/soldier/StickerKit.h"

#include "game/features/soldier/IWeaponDisplay.h"
#include "game/state/catalogue/items/Decal.h"

COMPONENT(StickerKit, _id);

void StickerKit::TryActivate(const Decal* decal) {
    const bool isInUse = decal && decal->id == _id;
    // Without a display, or once it is entering a battle, an unused model is destroyed.
    const bool mayBeNeededLater = IWeaponDisplay::Current && !IWeaponDisplay::Current->IsBattleEntering();
    if (isInUse || mayBeNeededLater) Owner().SetActive(isInUse);
    else Owner().Destroy();
}
