#pragma once
#include "engine/interface/Interface.h"
#include "engine/interface/controls/ScrollArea.h"
#include "game/ui/alignment/VerticalPanel.h"

/// A column of buttons that scrolls and reaches down to the hangar's bottom panel. Buttons stand by priority, equal
/// ones in an order that is drawn anew each time.
class ScrollableVerticalPanel : public Novaru::ButtonsPanel::VerticalPanel {
public:
    void Align() override;

    engine::OptionalRef<ui::ScrollArea> scrollableArea;

protected:
    void OnStart() override;
    void OnLateFrame() override;
    void AlignByTop() override;

private:
    void FitVertically();
    void SortButtons();

    engine::Inject<ui::Interface> _interface;
    engine::Ref<engine::SceneObject> _mainLayout, _bottomGuiPanel;
    engine::OptionalRef<engine::SceneObject> _bottomMask;
    float _contentLength = 0;
    int _lastCamHeight = 0;  // the screen's lower edge at the last fit
};
