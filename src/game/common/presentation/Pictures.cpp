/*
 * Fits images into rectangles by the tighter of the two side ratios, which keeps their
 * proportions, and passes screenshots and rotation on to the current screen. A sprite without an
 * image counts as 0 x 0 and keeps that size through the fitting.
 */
#include "game/common/presentation/Pictures.h"

#include "engine/graphics/Screen.h"

namespace {

constexpr glm::vec2 ERROR_IMAGE_SIZE{8, 8};

glm::vec2 ImageSizeOf(const ui::Sprite& sprite) { return sprite.Image() ? sprite.Image()->size : glm::vec2(0); }

/// An empty size is returned unchanged.
glm::vec2 FitInto(const glm::vec2& size, const glm::vec2& room) {
    if (size.x == 0 || size.y == 0) return size;
    // Enlarges as well as shrinks: 200 x 100 in a room of 100 x 100 gives 100 x 50, and 10 x 10
    // gives 100 x 100.
    return size * std::min(room.x / size.x, room.y / size.y);
}

}  // namespace

void MiscToolsCommon::ResizeSlicedSpriteAccordingToTextureProportions(ui::Sprite& sprite, bool stretchToMax) {
    // The current size is the limit, so a later call with another image fits it into the rectangle
    // that the earlier call left.
    ResizeSlicedSpriteAccordingToTextureProportions(sprite, sprite.Owner().Size(), stretchToMax);
}

void MiscToolsCommon::ResizeSlicedSpriteAccordingToTextureProportions(ui::Sprite& sprite, const glm::vec2& maxSize,
                                                                      bool stretchToMax) {
    const glm::vec2 image = ImageSizeOf(sprite);
    const glm::vec2 fitted = FitInto(image, maxSize);
    sprite.Owner().SetSize(!stretchToMax && image.x < fitted.x && image.y < fitted.y ? image : fitted);
    sprite.SetBorder({0, 0});
}

glm::vec2 MiscToolsCommon::GetLimitedSpriteSize(const engine::SceneObject* maxLimitSize,
                                                const ui::Sprite* currentSprite) {
    if (!maxLimitSize || !currentSprite) return {1, 1};
    const glm::vec2 image = ImageSizeOf(*currentSprite);
    const glm::vec2& room = maxLimitSize->Size();
    const glm::vec2 scale = currentSprite->Owner().Scale();
    if (room.x == 0 || room.y == 0 || scale.x == 0 || scale.y == 0) return image;
    // The room is divided by the scale because the scale multiplies the result again: 100 x 100 at
    // scale 2 leaves 50 x 50.
    return FitInto(image, room / scale);
}

bool MiscToolsCommon::isErrorImage(const ui::ImagePointer& image) {
    return image && image->name.empty() && image->size == ERROR_IMAGE_SIZE;
}

ui::ImagePointer MiscToolsCommon::GetScreenshot() { return engine::Screen::Current().ReadPixels(); }

void MiscToolsCommon::SetScreenAutoOrientation(bool activate) {
    auto& screen = engine::Screen::Current();
    // Only the two landscape directions are switched.
    screen.autorotateToLandscapeLeft = screen.autorotateToLandscapeRight = activate;
}
