#include "game/features/battle/hud/marks/TankIndicator.h"

#include "engine/graphics/Camera.h"
#include "engine/interface/Ui.h"
#include "engine/physics/Physics.h"
#include "engine/text/Strings.h"
#include "game/common/logging/legacy/DT.h"
#include "game/features/battle/core/BattleController.h"
#include "game/features/battle/hud/marks/ChatBubble.h"
#include "game/features/battle/hud/marks/DamagePopup.h"
#include "game/features/battle/hud/marks/IndicatorFlag.h"
#include "game/features/battle/units/VehicleController.h"
#include "game/state/catalogue/consumables/ConsumableInfo.h"
#include "game/state/config/GameData.h"
#include "game/ui/elements/ConditionHelper.h"
#include "game/ui/indicators/ProgressBar.h"

using namespace engine;

COMPONENT(TankIndicator, _wrapperTankIndicator, _wrapper, _playerName, _clanName, _lblAward, _clanNameWrapper,
          _awardGroup, _sprKillerAim, _flag, _progressBar, _conditionHelper, _friendProgressbarBgColor,
          _friendProgressbarFillerColor, _enemyProgressbarBgColor, _enemyProgressbarFillerColor, _chatMessageWrapper,
          _usedConsumableWrapper, _usedConsumableSprite, _useConsumableSpritesWithFrame, _lblPopupDamageOriginal,
          _popupItemsCount, _minScaleRatio, _pixelsIndicatorUpToPer1000M);

namespace {
constexpr float OFFSET = 2.134f;           // metres above the unit's feet
constexpr float VANISHING_DISTANCE = 180;  // at which the block would have shrunk to nothing
constexpr float SCALE_STEP = .01f;         // a finer scale would lay the block out anew in every frame
constexpr float SCREEN_MARGIN = .15f;      // the share of the screen by which a block may lie outside and still show
constexpr std::size_t LONGEST_NAME = 14;
constexpr double USED_CONSUMABLE_SHOWING_TIME = 2;
constexpr float HEAD = 1.7f, CHEST = .9f;  // metres above his feet
constexpr float FAINT = .35f;
constexpr float FADE_SECONDS = .2f;
constexpr double LOOK_INTERVAL = .1;  // a ray for every block in every frame would cost too much
}  // namespace

bool UsedConsumableData::IsLive() const { return Time().real < showingTime + USED_CONSUMABLE_SHOWING_TIME; }

void TankIndicator::OnWake() {
    _usePopupDamageAnimation = _popupItemsCount > 0 && _lblPopupDamageOriginal->HasValidParameters();
    if (!_usePopupDamageAnimation) DT::LogError("Wrong Parameters for PopupDamage!");
    Release();
}

VehicleController* TankIndicator::Vehicle() const { return _vehicle.Get(); }

void TankIndicator::Release() {
    _vehicle = nullptr;
    SetHidden(true);
    SetEnabled(false);
}

void TankIndicator::ReStart(VehicleController& unit) {
    _vehicle = &unit;
    Owner().SetName(unit.PlayerName());
    _clanName->SetText(unit.Data().clanName);
    (_clanNameWrapper ? *_clanNameWrapper : _clanName->Owner()).SetActive(!unit.Data().clanName.empty());
    SetAward(0);
    ShowKillerMark(false);
    if (_chatMessageWrapper) _chatMessageWrapper->Hide();
    if (_usedConsumableWrapper) _usedConsumableWrapper->SetActive(false);
    RestoreIndicatorProp();
    RedrawHealthBar(unit.Armor());
}

void TankIndicator::RestoreIndicatorProp() {
    _shownName = _vehicle->PlayerName();
    _playerName->SetText(std::string(FirstCharacters(_shownName, LONGEST_NAME)));
    _flag->Show(*_vehicle);
    Colorize();
}

void TankIndicator::Colorize() {
    const bool isFriend = _vehicle->IsMainsFriend();
    if (_conditionHelper) return _conditionHelper->SetState(isFriend ? 0 : 1);
    _progressBar->SetBarColor(isFriend ? _friendProgressbarFillerColor : _enemyProgressbarFillerColor);
    _progressBar->SetBGColor(isFriend ? _friendProgressbarBgColor : _enemyProgressbarBgColor);
}

void TankIndicator::RedrawHealthBar(int armor) {
    _progressBar->SetPercentage(InverseLerp(0, float(_vehicle->MaxArmor()), float(armor)));
}

void TankIndicator::SetAward(int award) {
    _award = std::max(award, 0);
    _awardGroup->SetActive(_award > 0);
    if (_award > 0) _lblAward->SetText(std::to_string(_award));
}

// ---- following the unit

void TankIndicator::SetHidden(bool isHidden) {
    _wrapper->SetActive(!isHidden);
    if (isHidden) HidePopups();
    else MoveIndicatorToHimPosition();
}

void TankIndicator::OnLateFrame() {
    if (Hidden()) return;
    MoveIndicatorToHimPosition();
    if (_usedConsumableWrapper && _usedConsumableWrapper->IsActive() && !_usedConsumableData.IsLive())
        _usedConsumableWrapper->SetActive(false);
}

void TankIndicator::MoveIndicatorToHimPosition() {
    const Camera* camera = Camera::Main();
    const VehicleController* own = BattleController::MyVehicle();
    const glm::vec3 seen = camera && own && _vehicle
                               ? camera->WorldToViewport(_vehicle->Position() + glm::vec3(0, OFFSET, 0))
                               : glm::vec3(0);
    const glm::vec2 fromMiddle = glm::vec2(seen) - .5f;
    const bool isOnScreen =
        seen.z > 0 && std::max(std::abs(fromMiddle.x), std::abs(fromMiddle.y)) < .5f + SCREEN_MARGIN;
    if (_wrapperTankIndicator->IsActive() != isOnScreen) _wrapperTankIndicator->SetActive(isOnScreen);
    if (!isOnScreen) return;

    const float lift = glm::distance(own->Position(), _vehicle->Position()) * _pixelsIndicatorUpToPer1000M / 1000;
    _wrapperTankIndicator->SetPosition({fromMiddle * _interface->Size() + glm::vec2(0, lift), 0});
    if (_shownName != _vehicle->PlayerName()) RestoreIndicatorProp();
    const float scale = Round((1 - seen.z / VANISHING_DISTANCE) / SCALE_STEP) * SCALE_STEP;
    _wrapper->SetScale(glm::vec3(Clamp(scale, _minScaleRatio, 1)));
    FadeBehindCover(camera->Owner().WorldPosition());
}

/// His comrades may see a unit that the player cannot hit from where he stands.
void TankIndicator::FadeBehindCover(const glm::vec3& eye) {
    if (Time().scaled >= _nextLook) {
        _nextLook = Time().scaled + LOOK_INTERVAL;
        const auto isCovered = [&](float height) {
            return Physics::Current()
                .Linecast(eye, _vehicle->Position() + glm::vec3(0, height, 0), LayerMask::Of({"Terrain", "Default"}))
                .has_value();
        };
        _isBehindCover = isCovered(HEAD) && isCovered(CHEST);
    }
    const float change = float(Time().delta) / FADE_SECONDS;
    _alpha = MoveTowards(_alpha, _isBehindCover ? FAINT : 1, change);
    _wrapperTankIndicator->SetAlpha(_alpha);
}

// ---- what it shows for a while

void TankIndicator::AnimateLblPopupDamage(int damage) {
    if (_usePopupDamageAnimation && _wrapper->IsActiveInScene()) TakePopup().Show(damage);
}

/// Returns an idle popup, else a new one, else the one that has faded most.
DamagePopup& TankIndicator::TakePopup() {
    const auto faintest = std::ranges::min_element(_lblPopupDamage, {}, [](const auto& each) { return each->Alpha(); });
    if (faintest != _lblPopupDamage.end() &&
        ((*faintest)->Alpha() == 0 || std::ssize(_lblPopupDamage) >= _popupItemsCount))
        return **faintest;
    const SceneObject& original = _lblPopupDamageOriginal->Owner();
    return *_lblPopupDamage.emplace_back(original.CopyTo(*original.Parent()).Get<DamagePopup>());
}

void TankIndicator::HidePopups() {
    for (const auto& popup : _lblPopupDamage)
        if (popup) popup->Owner().SetActive(false);
}

void TankIndicator::SetupChatMessage(const BattleChatPanelItemData& message) { _chatMessageWrapper->Show(message); }

void TankIndicator::SetupUsedConsumable(const UsedConsumableData& used) {
    const ConsumableInfo* consumable = GameData::Instance->consumableInfos.Find(used.consumableId);
    if (!consumable) return;
    _usedConsumableData = used;
    _usedConsumableSprite->SetImage(consumable->GetIcon(_useConsumableSpritesWithFrame));
    _usedConsumableWrapper->SetActive(true);
}
