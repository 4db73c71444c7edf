/*
 * Turns the scaled time since injection into a frame number, and that into a scale and offset of
 * the main texture. OnStart switches the component off without a material or with an empty sheet,
 * so OnFrame can divide by the frame count.
 */
#include "engine/graphics/MeshRenderer.h"

/// Steps the main texture of the renderer beside it through the frames of a sheet, left to right and top to bottom.
class Spritesheetplayer : public engine::Component {
protected:
    void OnInjected() override { _startTime = engine::Time().scaled; }
    void OnStart() override {
        _myRenderer = Owner().Get<engine::MeshRenderer>();
        if (!_myRenderer || !_myRenderer->Material() || _uvTieX < 1 || _uvTieY < 1) SetEnabled(false);
    }
    void OnFrame() override {
        const int count = _uvTieX * _uvTieY, frame = engine::ToInt((engine::Time().scaled - _startTime) * _fps);
        if (!_loop && frame >= count - 1) return SetEnabled(false);
        // Starting from -1, the index differs even for frame 0, so that is written too.
        if (std::exchange(_lastIndex, frame % count) != frame % count) ShowFrame(_lastIndex);
    }

private:
    static constexpr const char* TEXTURE = "_MainTex";

    void ShowFrame(int index) {
        engine::Material& material = *_myRenderer->MaterialInstance();
        engine::Material::Texture texture = material.FindTexture(TEXTURE);
        // Offsets count rows from the bottom, frames from the top. On a sheet of 4 by 2, frame 5
        // has column 1 and row 0 from below: offset (0.25, 0).
        const int column = index % _uvTieX, rowFromBelow = _uvTieY - 1 - index / _uvTieX;
        texture.scale = 1.f / glm::vec2(_uvTieX, _uvTieY);
        texture.offset = glm::vec2(column, rowFromBelow) * texture.scale;
        material.SetTexture(TEXTURE, std::move(texture));
    }

    int _uvTieX = 1, _uvTieY = 1;  // columns and rows
    int _fps = 10;
    bool _loop = false;

    engine::Ref<engine::MeshRenderer> _myRenderer;
    double _startTime = 0;
    int _lastIndex = -1;
};

COMPONENT(Spritesheetplayer, _uvTieX, _uvTieY, _fps, _loop);
