#pragma once
#include "engine/interface/Easing.h"
#include "engine/interface/controls/ScrollArea.h"
#include "game/common/exchange/Services.h"

class DrawerPanel;
namespace ui {
class Interface;
}

/// Makes the right panel a drawer: its column slides down from the top at a click on the pull button, or is dragged. It
/// stays as the player has left it, also in the next run.
class RightPanelController : public engine::Component {
public:
    /// Whether a player has ever opened it on this device.
    static bool HasBeenOpened();

    bool IsShow() const { return _isShow; }
    /// How far the drawer is open: 0 when closed, the column's height when fully open.
    float PulledDistance() const;
    /// The longest column's height, not counting the pull button.
    float CalculateHeightPanel() const;
    void SetActiveArea(bool isActive) { _scrollableArea->SetEnabled(isActive); }

protected:
    void OnWake() override;
    void OnFrame() override;
    void OnLateFrame() override;

private:
    void OnHangarStarted();
    void SetVisibleArea(float length);
    void OnDown() { _isScrolling = true; }
    void OnUp();
    void OnClick() { _isShow ? SlideShut() : SlideOpen(); }
    void SlideOpen() { MoveContent(CalculateHeightPanel(), &RightPanelController::ShowPanel); }
    void SlideShut() { MoveContent(0, &RightPanelController::HidePanel); }
    void MoveContent(float destination, void (RightPanelController::*onArrival)());
    void PullTo(float distance);
    void ShowPanel() { SetShown(true); }
    void HidePanel();
    void SetShown(bool isShown);

    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Inject<ui::Interface> _interface;

    engine::Ref<ui::TouchItem> _btnPull;
    engine::Ref<ui::ScrollArea> _scrollableArea;
    engine::Ref<DrawerPanel> _verticalPanel;
    engine::Ref<engine::SceneObject> _btnBaseKit, _arrowSprite;
    engine::Ref<engine::SceneObject> _indicator;  // the pull button's badge: stands in for the hidden two below
    engine::Ref<engine::SceneObject> _chatIndicator, _wheelOfFortuneIndicator;

    bool _isShow = false;
    bool _isScrolling = false;  // a finger is down on the pull button
    engine::Subscription _moveStream;
    ui::Easing _slide{0};
};
