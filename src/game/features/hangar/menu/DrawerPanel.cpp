#include "game/features/hangar/menu/DrawerPanel.h"

#include <algorithm>
#include <vector>

COMPONENT(DrawerPanel, _btnPull, _tileWidth);

void DrawerPanel::AlignByTop() {
    const std::vector<PanelButton*> tiles = ShownTiles();
    const std::size_t perColumn = TilesPerColumn(tiles);
    _tilesHeight = 0;
    float depth = 0;
    for (std::size_t index = 0; index < tiles.size(); ++index) {
        const std::size_t column = index / perColumn;
        if (index % perColumn == 0) depth = 0;
        tiles[index]->Owner().SetPosition({-float(column) * (_tileWidth + _spaceBetweenButtons), -depth, 0});
        depth += StepOf(*tiles[index]);
        _tilesHeight = std::max(_tilesHeight, depth);
    }
    _btnPull->Owner().SetPosition({0, -_tilesHeight, 0});
    _contentLength = _tilesHeight + StepOf(*_btnPull);
}

std::vector<DrawerPanel::PanelButton*> DrawerPanel::ShownTiles() const {
    std::vector<PanelButton*> tiles;
    for (const auto& button : _buttons)
        if (button && button.Get() != _btnPull.Get() && button->Owner().IsActive()) tiles.push_back(button.Get());
    return tiles;
}

std::size_t DrawerPanel::TilesPerColumn(const std::vector<PanelButton*>& tiles) const {
    if (tiles.empty()) return 1;
    const PanelButton& tallest = *std::ranges::max(tiles, {}, &PanelButton::height);
    const float room = WindowHeight() - _spaceBetweenButtons - StepOf(*_btnPull);
    return std::size_t(std::max(1.f, room / StepOf(tallest)));
}
