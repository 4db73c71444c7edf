/*
 * Picks a sticker by moving the picture's offset in the model's material, using a list of offsets
 * by id.
 */
#include "game/features/soldier/StickerKitALM.h"

#include "engine/graphics/MeshRenderer.h"

RECORD(StickerKitALM::StickerOffset, id, value);
COMPONENT(StickerKitALM, _offsets);

void StickerKitALM::TryActivate(int stickerId) {
    // The first entry with this id wins; without one the model is hidden and its material left
    // alone.
    const auto offset = std::ranges::find(_offsets, stickerId, &StickerOffset::id);
    Owner().SetActive(offset != _offsets.end());
    auto* renderer = Owner().Get<engine::MeshRenderer>();
    if (offset == _offsets.end() || !renderer || !renderer->Material()) return;
    renderer->MaterialInstance()->SetNumber(OFFSET_X, offset->value.x);
    renderer->MaterialInstance()->SetNumber(OFFSET_Y, offset->value.y);
}
