#pragma once
#include "engine/interface/Sprite.h"
#include "engine/interface/TextMesh.h"

/// Keeps a frame around the label of its object, and hides it while the label is empty.
class StretchImageByText : public engine::Component {
public:
    void StretchImage();
    /// How much longer the frame is than the text. A new value takes effect with the next `StretchImage`.
    float AddToTextLength() const { return _addToTextLength; }
    void SetAddToTextLength(float length) { _addToTextLength = length; }

protected:
    void OnWake() override;
    void OnEnabled() override { StretchImage(); }
    void OnStart() override { StretchImage(); }

private:
    void FindFrame();
    void CheckAnchors() const;
    void Fit(engine::SceneObject& frame) const;

    engine::OptionalRef<ui::Sprite> _sprite;  // defaults to the first sliced sprite in the children
    engine::Ref<ui::TextMesh> _textMesh;
    float _addToTextLength = 15, _addToTextHeight = 15;
    bool _dontStretchHeight = false;
};
