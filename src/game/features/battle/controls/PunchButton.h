#pragma once
#include "engine/Engine.h"

class GameData;
class HintManager;
struct KillEvent;
struct PunchOfferEvent;
namespace ui {
class Sprite;
}

/// The melee button. It is offered for a few seconds when an enemy is within reach, and shows the strike's cooldown.
class PunchButton : public engine::Component {
public:
    /// The button's cool-down has run out; a strike clears it.
    static inline engine::PerRun<bool> IsPunchReady;
    static inline engine::PerRun<bool> IsVisible;

    void OnClick() const;

protected:
    void OnWake() override;
    void OnStart() override;
    void OnFrame() override;

private:
    void OnPunchActivated();
    void OnTankKilled(const KillEvent& kill) const;
    void SetActivePunchButton(const PunchOfferEvent& offer);
    void SetShown(bool isShown);
    void VisualizeReloadPunch();
    void ShowCooldown(float share) const;

    engine::Inject<GameData> _gameData;
    engine::Ref<engine::SceneObject> _button;
    engine::Ref<ui::Sprite> _reloadSprite;
    engine::OptionalRef<HintManager> _hintManager;
    int _soldierId = -1;
    double _hideAt = 0;
    std::optional<double> _struckAt;  // while the cooldown runs
};
