#pragma once
#include "game/features/battle/units/soldier/SoldierPart.h"
#include "game/features/battle/weapons/IShootable.h"

class SoldierShots;

/// A soldier's firearm: when he can fire, his magazine, and its reload. Every client runs it for every soldier. It
/// fires after the camera has moved and the soldiers are posed, so a shot hits what that frame shows.
class FirearmsController : public SoldierPart, public IShootable {
public:
    /// The fire discipline of a bot.
    struct FireRules {
        /// Called before each shot. False refuses it, and restarts the time between shots.
        std::function<bool()> proccessShotByBurstRule;
        /// Called by chance after a shot that leaves no more than so many cartridges.
        std::function<void()> botFastReload;
        int shotsRemainForFastReload = 0;
        float chanceOfFastReload = 0;
    };

    /// The soldier keeps his firing pose for so many seconds after a burst.
    static constexpr float PAUSE_BEFORE_STOP_FIRE = 1.5f;

    // ---- firing
    bool IsWeaponReady() const;
    bool IsReady() const override;
    float GetReloadingTime() const override { return FIRE_RATE_SECONDS / Unit().ROF(); }
    /// True if a shot has left and hit something.
    bool Fire() override;
    void FireStart() override;
    void FireStop() override;
    engine::SceneObject* CannonEnd() const override { return Unit().CannonEnd(); }
    void SetFireRules(FireRules rules) { _rules = std::move(rules); }

    // ---- the magazine
    int Counter() const { return _shotCounter; }
    /// How full the magazine is, from 0 to 1.
    float Progress() const;
    void FillReloadingData(const TankData& data) override;
    bool ReloadingState() const override { return _reloading; }
    float WeaponReloadingProgress() const override { return _reloadingProgress; }
    float ReloadRemainingSeconds(ShellType) const override { return GetReloadingTime() * (1 - _reloadingProgress); }
    /// On the owner: has all clients reload, unless the magazine is full or he is busy.
    void ForceReload() override;
    void Reload(float seconds) override;
    /// Leaves the magazine empty and the unit marked as reloading: the caller starts the reload again.
    void CancelReload(int playerId);
    void InstantReload() override;
    void FullInstantReload() override { InstantReload(); }
    void SetProgressBar(SelfTankProgressBars* bar) override;

    void OnUnitCreated() override;
    void OnRespawned(bool) override { InstantReload(); }
    void OnExploded() override;

    engine::Event<> registerShotEvent;

protected:
    void OnLateFrame() override;

private:
    bool MayFire() const;
    void RegisterShot();
    void RequestReload() const;
    engine::Routine Reloading(float seconds);
    void BeginReload(float seconds);
    void EndReload(bool isAiming);
    void SetReloading(bool isReloading);
    void ShowSight();
    void ShowProgress(float progress);

    engine::Ref<SoldierShots> _shots;
    engine::Ref<SelfTankProgressBars> _progressBar;
    FireRules _rules;

    int _shotCounter = 0, _correctOwnerMagazine = 0;
    float _reloadingProgress = 0;
    double _lastShotTime = 0, _timeAfterShoot = 0;
    bool _reloading = false, _isSightHidden = false;
    bool _isFirstShotDue = false;  // a copy can get a burst's start and its stop in one frame
    engine::Routine _reloadingRoutine;
};
