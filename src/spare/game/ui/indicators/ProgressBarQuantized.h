#pragma once
#include "engine/interface/Sprite.h"

/// A left-aligned bar of whole cells, drawn by the tiled sprites of its children "Filled" and "Empty".
class ProgressBarQuantized : public engine::Component {
public:
    /// How many cells are filled.
    int Position() const { return _position; }
    void SetPosition(int position);
    int Size() const { return _size; }
    void SetSize(int size);
    ui::Sprite* EmptyPart() const { return _emptyPart.Get(); }
    void SetEmptyPart(ui::Sprite* part) { _emptyPart = part; }

    void Repaint();
    /// Centres the bar in the space that a bar of ten cells would take.
    void Moving();

protected:
    void OnWake() override;

private:
    ui::Sprite* FindPart(std::string_view name) const;

    int _position = 0, _size = 1;
    engine::OptionalRef<engine::SceneObject> _center;  // is kept at the bar's middle
    engine::Ref<ui::Sprite> _filledPart, _emptyPart;
    glm::vec2 _filledSpriteSize{0}, _emptySpriteSize{0};
    glm::vec3 _startPos{0};
};
