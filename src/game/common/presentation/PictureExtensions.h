#pragma once
#include "engine/interface/Element.h"

/// Helpers that work on both sprites and text meshes.
namespace SpriteExtensions {

inline void SetAlpha(ui::Element& element, float alpha) { element.SetAlpha(alpha); }

}  // namespace SpriteExtensions

/// Helpers for downloaded pictures.
namespace NV::Extensions::TextureExtensions {

/// Resizes a picture that is wider or higher than this to exactly this size; the aspect ratio is not kept.
void ScaleDownTexture(ui::ImagePointer& texture, int width, int height);

}  // namespace NV::Extensions::TextureExtensions
