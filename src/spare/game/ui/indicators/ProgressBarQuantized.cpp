/*
 * Draws a bar by sizing a filled and an empty sprite to whole multiples of their image sizes.
 * OnWake finds both parts and records their sizes and the bar's start position, which the later
 * calls build on. The setters store a value and repaint, and Repaint brings the values into range
 * first.
 */
#include "game/ui/indicators/ProgressBarQuantized.h"

COMPONENT(ProgressBarQuantized, _position, _size, _center);

static constexpr int LONGEST = 10;

void ProgressBarQuantized::OnWake() {
    _filledPart = FindPart("Filled");
    _emptyPart = FindPart("Empty");
    if (!_filledPart || !_emptyPart) return Owner().SetActive(false);
    _filledSpriteSize = _filledPart->Image()->size;
    _emptySpriteSize = _emptyPart->Image()->size;
    _startPos = Owner().Position();
    Repaint();
}

ui::Sprite* ProgressBarQuantized::FindPart(std::string_view name) const {
    engine::SceneObject* child = Owner().Below(name);
    ui::Sprite* sprite = child ? child->Get<ui::Sprite>() : nullptr;
    // A sprite without an image counts as missing, because OnWake reads the image's size.
    return sprite && sprite->Image() ? sprite : nullptr;
}

void ProgressBarQuantized::SetPosition(int position) {
    _position = position;
    Repaint();
}

void ProgressBarQuantized::SetSize(int size) {
    _size = size;
    Repaint();
}

void ProgressBarQuantized::Repaint() {
    // The size is corrected first because it is the upper bound of the clamp, which must not lie
    // below 0. A position of 7 with a size of 5 becomes 5.
    _size = std::max(_size, 0);
    _position = std::clamp(_position, 0, _size);
    // Values set before OnWake has found the parts are kept and painted by it.
    if (!_filledPart || !_emptyPart) return;

    engine::SceneObject &filled = _filledPart->Owner(), &empty = _emptyPart->Owner();
    filled.SetSize(_filledSpriteSize * glm::vec2(_position, 1));
    // At position 3 of 5 with cells 8 wide, the filled part is 24 wide and the empty one 16,
    // placed 24 further right.
    empty.SetSize(_emptySpriteSize * glm::vec2(_size - _position, 1));
    empty.SetPosition(filled.Position() + glm::vec3(filled.Size().x, 0, 0));
    if (!_center) return;
    glm::vec3 middle = _center->WorldPosition();
    middle.x = (ui::RectOf(filled).min.x + ui::RectOf(empty).max.x) / 2;
    _center->SetWorldPosition(middle);
}

void ProgressBarQuantized::Moving() {
    // The offset is added to the recorded start, so repeated calls do not add up. Six cells of
    // width 8 move the bar by 8 * 4 / 2 = 16.
    if (_filledPart) Owner().SetPosition(_startPos + glm::vec3(_filledSpriteSize.x * float(LONGEST - _size) / 2, 0, 0));
}
