#pragma once
#include "engine/interface/Sprite.h"

/// Fits pictures into rectangles, takes screenshots and controls the screen's rotation.
namespace MiscToolsCommon {

/// Shrinks the sprite's rectangle to the proportions of its image, and drops its borders. A small image keeps its own
/// size unless `stretchToMax` is set.
void ResizeSlicedSpriteAccordingToTextureProportions(ui::Sprite& sprite, bool stretchToMax = false);
void ResizeSlicedSpriteAccordingToTextureProportions(ui::Sprite& sprite, const glm::vec2& maxSize,
                                                     bool stretchToMax = false);
/// The largest size with the image's proportions at which the sprite, with its scale, fits into `maxLimitSize`.
glm::vec2 GetLimitedSpriteSize(const engine::SceneObject* maxLimitSize, const ui::Sprite* currentSprite);

/// Whether the image is the placeholder for a failed download: a small square without a name.
bool isErrorImage(const ui::ImagePointer& image);
/// Captures the screen; call it at the end of a frame.
ui::ImagePointer GetScreenshot();
/// Sets whether the screen rotates with the device.
void SetScreenAutoOrientation(bool activate);

}  // namespace MiscToolsCommon
