#pragma once
#include "engine/interface/Sprite.h"

/// Fitting pictures into their places, and the screen as a whole.
namespace MiscToolsCommon {

/// Shrinks the sprite's rectangle to the proportions of its image, and drops its borders.
/// A small image keeps its own size, unless it shall be stretched.
void ResizeSlicedSpriteAccordingToTextureProportions(ui::Sprite& sprite, bool stretchToMax = false);
void ResizeSlicedSpriteAccordingToTextureProportions(ui::Sprite& sprite, const glm::vec2& maxSize,
                                                     bool stretchToMax = false);
/// The greatest size in the image's proportions at which the sprite fits into the other's rectangle.
glm::vec2 GetLimitedSpriteSize(const engine::SceneObject* maxLimitSize, const ui::Sprite* currentSprite);

/// Whether it is the nameless little square that stands for a download that failed.
bool isErrorImage(const ui::ImagePointer& image);
/// Captures the screen; call it at the end of a frame.
ui::ImagePointer GetScreenshot();
/// Sets whether the screen rotates with the device.
void SetScreenAutoOrientation(bool activate);

}  // namespace MiscToolsCommon
