#pragma once
#include "engine/interface/Ui.h"

struct AimEvent;
struct KillEvent;

/// The cross-hair in the middle of the screen. It kicks at each own shot, takes the hit colour at a hit and after a
/// kill, and is gone during a reload and after the battle.
class StaticGunSightCRV : public engine::Component {
public:
    /// Null outside a battle scene.
    static inline engine::Ref<StaticGunSightCRV> Instance;

    /// Called when an own shot has hit a unit. The colour changes with the next update, which the same shot causes.
    void TargetTakesHit();
    void SetReloading(bool isReloading);
    /// Places it over a point of the world, as the main camera sees that.
    void MoveStaticGunsight(const glm::vec3& point);

protected:
    void OnInjected() override { Instance = this; }
    void OnWake() override;
    void OnFrame() override;

private:
    void OnTargetAimed(const AimEvent& aim);
    void OnMyTankShots();
    void OnTankKilled(const KillEvent& kill);
    bool RunsOut(float& secondsLeft) const;
    void UpdateColor();
    void ShowWhite() { Show({}); }
    void Show(const ui::Color& color);
    void Hide() { _sprStaticGunSight->Owner().SetActive(false); }
    void Shrink();

    engine::Inject<ui::Interface> _interface;
    engine::Ref<ui::Sprite> _sprStaticGunSight;
    ui::Color _shotColor;
    float _timeOfShotColor = .2f, _timeOfKillColor = 1;
    float _scaleBig = 2.5f, _scaleNormal = 1;

    float _currentTimeToShotColor = 0, _currentTimeToKillColor = 0;
    bool _reloading = false, _aimed = false, _iDamageTarget = false;
};
