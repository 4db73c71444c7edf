#pragma once
#include "engine/interface/Ui.h"
#include "game/ui/controls/AbstractClassForButtons.h"

/// The button that switches between the usual view and the one through the sight.
class ZoomButton : public AbstractClassForButtons {
public:
    /// The current instance; null outside a battle.
    static inline engine::Ref<ZoomButton> Instance;

    ui::TouchItem& UIItem() const { return *_sprZoom; }
    ui::Rect Coord() const override;
    bool NeedDeadzone() const override { return true; }

protected:
    void OnWake() override;

private:
    void OnZoomStateChanged(bool isZoomed);
    void ChangeZoomState() const;
    void OnZoomBtnDown() const;

    engine::Ref<ui::TouchItem> _sprZoom;
    engine::Ref<ui::Sprite> _zoomSprite;
    ui::Color _inZoomColor{1, 1, 1, .5f}, _nonZoomColor{1, 1, 1, 1};
};
