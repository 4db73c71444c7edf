#pragma once
#include "engine/interface/Interface.h"
#include "engine/interface/controls/ScrollArea.h"
#include "game/ui/alignment/VerticalPanel.h"

/// A scrolling column of buttons that reaches down to the hangar's bottom panel. Buttons are sorted by priority; those
/// of equal priority are shuffled each time.
class ScrollableVerticalPanel : public Novaru::ButtonsPanel::VerticalPanel {
public:
    void Align() override;

    engine::OptionalRef<ui::ScrollArea> scrollableArea;

protected:
    void OnStart() override;
    void OnLateFrame() override;
    void AlignByTop() override;
    /// How much of the column can be seen, down to the bottom panel.
    float WindowHeight() const { return _mainLayout->Size().y; }

    float _contentLength = 0;

private:
    void FitVertically();
    void SortButtons();

    engine::Inject<ui::Interface> _interface;
    engine::Ref<engine::SceneObject> _mainLayout, _bottomGuiPanel;
    engine::OptionalRef<engine::SceneObject> _bottomMask;
    int _lastCamHeight = 0;  // the screen's lower edge at the last fit
};
