#include "engine/interface/Layout.h"

COMPONENT(ui::Layout, _columns, _gap, _padding, _widest);

namespace ui {

void Layout::SetGap(const glm::vec2& gap) {
    _gap = gap;
    OnReshaped();
}

void Layout::OnReshaped() {
    if (std::exchange(_isArranging, true)) return;
    std::vector<engine::SceneObject*> shown;
    for (auto* child : Owner().Children())
        if (child->IsActive() && !child->IsBeingDestroyed() && child->Size() != glm::vec2(0)) shown.push_back(child);

    auto sizeOf = [](auto* child) { return child->Size() * glm::vec2(child->Place().scale); };
    std::size_t columns = _columns > 0 ? std::size_t(_columns) : std::max<std::size_t>(shown.size(), 1);
    std::vector<float> widths(std::min(columns, shown.size())), heights((shown.size() + columns - 1) / columns);
    for (std::size_t i = 0; i < shown.size(); ++i) {
        float &width = widths[i % columns], &height = heights[i / columns];
        width = std::max(width, sizeOf(shown[i]).x);
        height = std::max(height, sizeOf(shown[i]).y);
    }
    auto sum = [](auto& lengths, float gap) {
        float all = lengths.empty() ? 0 : -gap;
        for (float length : lengths) all += length + gap;
        return all;
    };
    glm::vec2 total = 2.f * _padding + glm::vec2(sum(widths, _gap.x), sum(heights, _gap.y));
    Owner().SetSize(total);
    if (_widest != 0) {
        float widest = _widest > 0 ? _widest : _widest + Owner().Parent()->Size().x;
        Owner().SetScale(glm::vec3(total.x > widest ? std::max(widest / total.x, .1f) : 1));
    }

    glm::vec2 start = glm::vec2(-total.x, total.y) * .5f + glm::vec2(_padding.x, -_padding.y), corner = start;
    for (std::size_t i = 0; i < shown.size(); ++i) {
        glm::vec2 cell(widths[i % columns], heights[i / columns]);
        glm::vec2 side = DirectionOf(shown[i]->Place().align);
        glm::vec2 at = corner + glm::vec2(cell.x, -cell.y) * .5f + side * (cell - total) * .5f;
        shown[i]->SetPosition({at, shown[i]->Position().z});
        corner.x += cell.x + _gap.x;
        if (i % columns == columns - 1) corner = {start.x, corner.y - cell.y - _gap.y};
    }
    _isArranging = false;
}

}  // namespace ui
