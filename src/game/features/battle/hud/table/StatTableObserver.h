#pragma once
#include "engine/Engine.h"

class LabelLocalizationAgent;
namespace ui {
class Sprite;
}

/// Lets a dead player slide the score table aside and watch the battle.
class StatTableObserver : public engine::Component {
public:
    /// Brings the table back if it is slid away.
    void ShowTable() { SetObserving(false); }
    bool IsHideRight() const { return _isHideRight; }

protected:
    void OnWake() override;

private:
    void OnClickHide();
    void SetObserving(bool isObserving);

    engine::Ref<LabelLocalizationAgent> _observerOrGoBackToStatTable;
    engine::Ref<ui::Sprite> _observeIcon;
    /// The dimmed screen behind the table, and the two strips that take its place.
    engine::Ref<engine::SceneObject> _bgAllScreen, _bgUp, _bgDown;
    std::vector<engine::Ref<engine::SceneObject>> _rowsForHide;
    float _rowHideXOffset = 3000;
    bool _isHideRight = false;
};
