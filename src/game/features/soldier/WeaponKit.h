#pragma once
#include "game/features/soldier/StickerKit.h"

namespace engine {
class AudioClip;
class AudioSource;
class MeshRenderer;
class Tracer;
}  // namespace engine
class IKHangarController;
class IWeaponBearer;
class SoundSetItem;
class WeaponHoldSettings;

/// The root of a weapon's model: the points by which a soldier holds it, its places in his hands and on the shop's
/// stand, and the sounds and effects of its shots.
class WeaponKit : public StickerKit {
public:
    /// Selects the animation clips of the hangar's soldier.
    int WeaponType() const { return _weaponType; }
    float WeaponOffset() const { return _weaponOffset; }
    const std::shared_ptr<::WeaponHoldSettings>& WeaponHoldSettings() const { return _settings; }
    engine::SceneObject* LeftHandTarget() const { return _leftHandTarget.Get(); }
    engine::SceneObject* RightHandTarget() const { return _rightHandTarget.Get(); }
    engine::SceneObject* LookTarget() const { return _lookTarget.Get(); }
    /// The muzzle.
    engine::SceneObject* CannonEnd() const { return _cannonEnd.Get(); }
    /// Where the left hand takes the magazine and the bolt.
    engine::SceneObject* Horn() const { return _horn.Get(); }
    engine::SceneObject* Shutter() const { return _shutter.Get(); }
    /// The magazine, which is hidden for a part of a reload.
    engine::SceneObject* HornObject() const { return _hornObject.Get(); }

    // ---- in the hangar
    /// Whether it is displayed by itself in the shop, and not held.
    bool IsInShop() const { return _inshop > 0; }
    /// Puts it into the hands of a soldier, under his wrapper, and shows it.
    WeaponKit& TakeWeapon(IKHangarController* ikController, engine::SceneObject& wrapper);
    /// Both put it on the weapon stand: the first shows it there, the second hides it.
    void ReleaseWeapon();
    void DeactivateWeapon();
    /// Places it under a holder, or with none under the weapon stand.
    void SetParent(engine::SceneObject* holder);
    /// Changes between the shop's placement and that in the hands, under the present holder.
    void SwitchToShopMode(bool enterShop);
    void ResetWeaponTransform() { SetParent(Owner().Parent()); }
    /// Reads again whether the hold settings prescribe its placement, without moving it.
    void GetFixPos();

    void DebugWeaponState() const;
    void DebugPositions() const;
    void TestSwitchToShop() { TestSwitch(true); }
    void TestSwitchToHands() { TestSwitch(false); }

    // ---- in battle
    /// Binds it to the soldier under whose holder it stands.
    void GetWeaponParams(IWeaponBearer& soldier);
    bool IsWeaponParametersSet() const { return _isWeaponParametersSet; }
    void SetIsWeaponParametersSet(bool isSet) { _isWeaponParametersSet = isSet; }
    bool IsInitialized() const { return _isInitialized; }
    void SetIsInitialized(bool isInitialized) { _isInitialized = isInitialized; }
    void ResetLocalPosition();
    /// Moves it to the soldier's shoulder, or into his right hand.
    void Aiming(bool isAiming);
    /// Moves it to a holder's origin, and keeps it there for 20 frames. Ignored during those.
    void LerpToGunLocation(engine::SceneObject& holder);
    /// Weapons have no physics, so a dropped one stays in the hand.
    void SetGravity(bool /*hasGravity*/) {}
    virtual bool IsVisible() const;
    virtual void SetIsVisible(bool isVisible);

    void PlayShotSound();
    void PlayReloadSound(bool isStart);
    /// The pooled effect of its muzzle flash.
    const std::string& ShotPrefabPath() const { return _shotPrefabPath; }
    /// Draws its tracer from the muzzle to a point of the world.
    void ShowTracer(const glm::vec3& target);

protected:
    void OnWake() override;

private:
    struct LocalPlace {
        glm::vec3 position{0}, angles{0};
    };
    void PutOnStand(bool isShown);
    LocalPlace ChoosePlace(bool hasHolder) const;
    std::optional<LocalPlace> FindFixedPlace() const;
    void TestSwitch(bool enterShop);
    engine::Routine HoldAtOrigin();

    int _weaponType = 0;
    std::shared_ptr<::WeaponHoldSettings> _settings;
    engine::OptionalRef<engine::SceneObject> _positionBias, _positionWeaponsShop;
    float _weaponOffset = 0;
    engine::OptionalRef<engine::SceneObject> _leftHandTarget, _rightHandTarget, _lookTarget, _cannonEnd;
    engine::OptionalRef<engine::SceneObject> _horn, _shutter, _hornObject;
    float _inshop = 0;
    std::optional<LocalPlace> _fixedPlace;  // what the hold settings prescribe
    glm::vec3 _defaultPosition{0}, _defaultRotation{0};
    engine::Ref<IKHangarController> _ikController;

    engine::OptionalRef<engine::AudioSource> _reloadProperties, _reloadSource, _shotSource;
    std::shared_ptr<const engine::AudioClip> _reloadOnSound, _reloadOffSound;
    engine::OptionalRef<SoundSetItem> _shotSoundsSet;
    float _pitchDelta = .1f;  // despite its name, the spread of a shot's volume
    std::string _shotPrefabPath;
    engine::OptionalRef<engine::Tracer> _tracer;

    engine::Ref<IWeaponBearer> _soldier;
    engine::Ref<engine::SceneObject> _gunLocation, _rightHand;
    std::vector<engine::Ref<engine::MeshRenderer>> _weaponRenderers;
    engine::Routine _moveWeaponStream;
    bool _isInitialized = false, _isWeaponParametersSet = false;
};
