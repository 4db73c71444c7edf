#include "engine/interface/Layout.h"

#include <numeric>

#include "engine/interface/TextMesh.h"

COMPONENT(ui::Layout, _columns, _gap, _padding, _least, _widest, _flexible);

namespace ui {

static constexpr float SMALLEST_SCALE = .1f;

void Layout::OnReshaped() {
    if (!_isArranging) Batch::Arrange(*this, engine::On<&Layout::Arrange>(this));
}

void Layout::Arrange() {
    _isArranging = true;
    LimitText();
    Objects shown = Shown();
    Grid grid = Measure(shown);
    glm::vec2 size(Fit(grid.widths, 0), Fit(grid.heights, 1));
    Owner().SetSize(size);
    Shrink();
    Put(shown, grid);
    _isArranging = false;
}

Layout::Objects Layout::Shown() const {
    Objects shown;
    for (auto* child : Owner().Children()) {
        if (!child->IsActive() || child->IsBeingDestroyed() || child->Size() == glm::vec2(0)) continue;
        if (child->Place().stretch.x == 0 || child->Place().stretch.y == 0) shown.push_back(child);
    }
    return shown;
}

Layout::Grid Layout::Measure(const Objects& shown) const {
    std::size_t columns = _columns > 0 ? std::size_t(_columns) : std::max<std::size_t>(shown.size(), 1);
    Grid grid;
    grid.widths.resize(std::min(columns, shown.size()));
    grid.heights.resize((shown.size() + columns - 1) / columns);
    for (std::size_t i = 0; i < shown.size(); ++i) {
        const engine::Placement& place = shown[i]->Place();
        glm::vec2 size = place.size * glm::abs(glm::vec2(place.scale));  // without what it takes from the layout
        float &width = grid.widths[i % columns], &height = grid.heights[i / columns];
        width = std::max(width, size.x);
        height = std::max(height, size.y);
    }
    return grid;
}

/// The layout's length along an axis. The cells share what it is longer than they need.
float Layout::Fit(std::vector<float>& lengths, int axis) const {
    float gaps = lengths.empty() ? 0 : _gap[axis] * float(lengths.size() - 1);
    float needed = std::accumulate(lengths.begin(), lengths.end(), gaps + 2 * _padding[axis]);
    float length = Owner().Place().stretch[axis] != 0 ? Owner().Size()[axis] : std::max(needed, _least[axis]);
    for (float& cell : lengths) cell += (length - needed) / float(lengths.size());
    return length;
}

float Layout::Widest() const { return _widest > 0 ? _widest : _widest + Owner().Parent()->Size().x; }

/// The text gets what those beside it leave, but at least half of the room.
void Layout::LimitText() {
    if (!_flexible || _widest == 0) return;
    float room = Widest() - 2 * _padding.x, taken = 0;
    for (auto* child : Shown())
        if (_columns != 1 && child != &_flexible->Owner()) taken += child->Size().x * child->Scale().x + _gap.x;
    _flexible->SetWidest(std::max({room - taken, room / 2, 1.f}));
}

void Layout::Shrink() {
    if (_widest == 0) return;
    float width = Owner().Size().x, widest = Widest();
    Owner().SetScale(glm::vec3(width > widest ? std::max(widest / width, SMALLEST_SCALE) : 1));
}

void Layout::Put(const Objects& shown, const Grid& grid) {
    std::size_t columns = grid.widths.size();
    glm::vec2 total = Owner().Size();
    glm::vec2 start = glm::vec2(-total.x, total.y) * .5f + glm::vec2(_padding.x, -_padding.y), corner = start;
    for (std::size_t i = 0; i < shown.size(); ++i) {
        glm::vec2 cell(grid.widths[i % columns], grid.heights[i / columns]);
        glm::vec2 side = DirectionOf(shown[i]->Place().align);
        glm::vec2 at = corner + glm::vec2(cell.x, -cell.y) * .5f + side * (cell - total) * .5f;
        shown[i]->SetPosition({at, shown[i]->Position().z});
        corner.x += cell.x + _gap.x;
        if (i % columns == columns - 1) corner = {start.x, corner.y - cell.y - _gap.y};
    }
}

}  // namespace ui
