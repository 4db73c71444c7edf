#pragma once
#include "engine/graphics/View.h"
#include "engine/graphics/effects/Sketch.h"

namespace engine {

class EffectRenderer;
class Light;
class OctagonShadow;

/// Gathers one camera's view of one frame, leaving out what it cannot see. Call its steps in the order of this file.
class ViewBuilder {
public:
    /// The drawing scale is the share of the camera's pixels with which the view is drawn.
    ViewBuilder(const Camera& camera, const Daylight* daylight, float drawingScale);

    void Add(const Piece& piece);
    void Add(const EffectRenderer& effect);
    void Add(const Light& light);

    /// False when the sun is too low for shadows to have an end.
    bool BeginShadows(float distance);
    void SetSceneryShadows(std::shared_ptr<const ShadowMap> map, bool isSmooth) {
        _view.sceneryShadows = std::move(map);
        _view.smoothsSceneryShadows = isSmooth;
    }
    /// Places the map for the shadows of moving things around the view. `side` is its size in texels.
    void BeginMovingShadows(int side, bool maySmooth);
    void AddCaster(const Piece& piece);
    void AddOctagons(std::span<const Ref<OctagonShadow>> octagons);

    View Finish();

private:
    bool Sees(const Extent& extent, int layer) const;
    bool SeesShadowOf(const Extent& extent, int layer) const;
    float MetresPerPixel(float distance) const;
    void Place(Piece piece);
    void AddOutline(const Piece& piece);
    glm::vec3 ShadowFocus() const;

    const Camera& _camera;
    const Daylight* _daylight;
    float _pixelsHigh;
    Sketch::Viewer _viewer;
    View _view;
};

}  // namespace engine
