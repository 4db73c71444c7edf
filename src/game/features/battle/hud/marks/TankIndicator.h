#pragma once
#include "engine/Engine.h"
#include "engine/interface/look/Color.h"

class ChatBubble;
class DamagePopup;
class IndicatorFlag;
class ProgressBar;
class VehicleController;
struct BattleChatPanelItemData;
namespace InterfaceExtensions {
class ConditionHelper;
}
namespace ui {
class Interface;
class Sprite;
class TextMesh;
}  // namespace ui

/// A consumable that a unit has just used.
struct UsedConsumableData {
    bool IsLive() const;

    int photonPlayerId = 0, consumableId = 0;
    double showingTime = 0;  // real time
};

/// The block over another unit: its name, clan and health, the damage that the player deals it, and its latest chat
/// command and consumable. It follows the unit while it is enabled and not hidden, and is faint while he is behind
/// cover.
class TankIndicator : public engine::Component {
public:
    /// Null while the block is free.
    VehicleController* Vehicle() const;
    /// Binds it to a unit, and forgets all that it has shown of another. It stays hidden.
    void ReStart(VehicleController& unit);
    /// Hides it, and frees it for another unit.
    void Release();

    bool Hidden() const { return !_wrapper->IsActive(); }
    void SetHidden(bool isHidden);
    int Award() const { return _award; }
    void SetAward(int award);
    void ShowKillerMark(bool isShown) { _sprKillerAim->SetActive(isShown); }

    /// Shows the unit's name, flag and side anew.
    void RestoreIndicatorProp();
    void Colorize();
    void RedrawHealthBar(int armor);
    void AnimateLblPopupDamage(int damage);

    bool HasChatBubble() const { return bool(_chatMessageWrapper); }
    bool HasConsumableHolder() const { return bool(_usedConsumableWrapper); }
    void SetupChatMessage(const BattleChatPanelItemData& message);
    /// A consumable that the catalogue lacks is ignored.
    void SetupUsedConsumable(const UsedConsumableData& used);

protected:
    void OnWake() override;
    void OnLateFrame() override;
    void OnDisabled() override { HidePopups(); }

private:
    void MoveIndicatorToHimPosition();
    void FadeBehindCover(const glm::vec3& eye);
    DamagePopup& TakePopup();
    void HidePopups();

    engine::Inject<ui::Interface> _interface;

    engine::Ref<engine::SceneObject> _wrapperTankIndicator;  // moves, and is off while the unit is not on the screen
    engine::Ref<engine::SceneObject> _wrapper;               // shrinks with the distance, and is off while hidden
    engine::Ref<ui::TextMesh> _playerName, _clanName, _lblAward;
    engine::OptionalRef<engine::SceneObject> _clanNameWrapper;
    engine::Ref<engine::SceneObject> _awardGroup, _sprKillerAim;
    engine::Ref<IndicatorFlag> _flag;
    engine::Ref<ProgressBar> _progressBar;
    /// State 0 is for friends, 1 for all other units. Without it the bar takes the four colours.
    engine::OptionalRef<InterfaceExtensions::ConditionHelper> _conditionHelper;
    ui::Color _friendProgressbarBgColor, _friendProgressbarFillerColor;
    ui::Color _enemyProgressbarBgColor, _enemyProgressbarFillerColor;
    engine::OptionalRef<ChatBubble> _chatMessageWrapper;
    engine::OptionalRef<engine::SceneObject> _usedConsumableWrapper;
    engine::OptionalRef<ui::Sprite> _usedConsumableSprite;
    bool _useConsumableSpritesWithFrame = true;
    engine::Ref<DamagePopup> _lblPopupDamageOriginal;
    int _popupItemsCount = 20;
    float _minScaleRatio = .5f, _pixelsIndicatorUpToPer1000M = 1;

    engine::Ref<VehicleController> _vehicle;
    std::string _shownName;  // before it was cut
    std::vector<engine::Ref<DamagePopup>> _lblPopupDamage;
    UsedConsumableData _usedConsumableData;
    int _award = 0;
    double _nextLook = 0;
    bool _isBehindCover = false;
    float _alpha = 1;
    bool _usePopupDamageAnimation = false;
};
