#pragma once
#include "game/features/soldier/StickerKit.h"

/// One model for many stickers, which lie side by side in its material's picture.
class StickerKitALM : public StickerKit {
public:
    /// The material's numbers that say where in the picture the sticker begins.
    static constexpr const char* OFFSET_X = "_MainTex_OffsetX";
    static constexpr const char* OFFSET_Y = "_MainTex_OffsetY";

    struct StickerOffset {
        int id = 0;
        glm::vec2 value{0};
    };

    /// Hides the model, whatever the decal: it is chosen by a sticker's id.
    void TryActivate(const Decal*) override { Owner().SetActive(false); }
    /// Shows the sticker, or hides the model if its picture does not have that one.
    void TryActivate(int stickerId);

private:
    std::vector<StickerOffset> _offsets;
};
