#pragma once
#include "engine/Engine.h"

class RadialFill;
namespace ui {
class TextMesh;
}

/// The ring of a running reload, with the seconds that are left.
class ReloadIndicator : public engine::Component {
public:
    float ReloadTime() const { return _reloadTime; }
    void SetReloadTime(float seconds) { _reloadTime = seconds; }
    float Percentage() const { return _percentage; }
    /// The ring shows between 0 and 1, unless the score table is open or the battle is over.
    void SetPercentage(float percentage);

protected:
    void OnWake() override;

private:
    void OnStatTableChangeVisibility(bool isShown);
    void OnBattleEnd() { _isBattleOver = true; }

    engine::Ref<RadialFill> _image;
    engine::Ref<ui::TextMesh> _counter;
    engine::OptionalRef<engine::SceneObject> _cross;  // shown whenever the ring is not
    float _reloadTime = 0, _percentage = 0;
    bool _isStatTableShow = false, _isBattleOver = false;
};
