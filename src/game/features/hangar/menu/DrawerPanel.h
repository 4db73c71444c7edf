#pragma once
#include "game/ui/scrolling/ScrollableVerticalPanel.h"

/// The drawer's tiles. Those that do not fit into one column stand in more columns to its left, so that the open drawer
/// shows them all. A column is filled before the next begins: a new last tile moves no other. The pull button hangs
/// below the first column.
class DrawerPanel : public ScrollableVerticalPanel {
public:
    /// The height of the longest column with its gaps, not counting the pull button.
    float TilesHeight() const { return _tilesHeight; }

protected:
    void AlignByTop() override;

private:
    using PanelButton = Novaru::ButtonsPanel::PanelButton;

    std::vector<PanelButton*> ShownTiles() const;
    std::size_t TilesPerColumn(const std::vector<PanelButton*>& tiles) const;
    float StepOf(const PanelButton& button) const { return button.height + _spaceBetweenButtons; }

    engine::Ref<PanelButton> _btnPull;
    float _tileWidth = 140;
    float _tilesHeight = 0;
};
