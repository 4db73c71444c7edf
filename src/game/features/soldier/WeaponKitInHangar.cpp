// The part of WeaponKit that places a weapon in the hangar: in a soldier's hands, or on the weapon stand.
#include "game/features/soldier/IKHangarController.h"
#include "game/features/soldier/IWeaponDisplay.h"
#include "game/features/soldier/WeaponKit.h"

using namespace engine;

namespace {
std::string VectorText(const glm::vec3& vector) {
    return fmt::format("({:.2f}, {:.2f}, {:.2f})", vector.x, vector.y, vector.z);
}

std::string MarkerText(const SceneObject* marker) {
    return marker ? fmt::format("{}, angles {}", VectorText(marker->Position()), VectorText(marker->Angles())) : "null";
}

// Returns the empty optional itself, so that a caller can log its reason and leave in one
// statement.
std::nullopt_t NoneBecause(std::string_view reason) {
    LogLine(reason);
    return std::nullopt;
}
}  // namespace

WeaponKit& WeaponKit::TakeWeapon(IKHangarController* ikController, SceneObject& wrapper) {
    LogInfo("[WeaponKit] TakeWeapon {}, wrapper={}, ikController={}", Name(), wrapper.Name(),
            ikController ? ikController->Name() : "null");
    // Set before SetParent, which chooses the place by this flag. The model is activated last,
    // when it already stands in its place and the controller has its targets.
    _inshop = 0;
    SetParent(&wrapper);
    if (ikController) ikController->SetTargets(*this);
    Owner().SetActive(true);
    return *this;
}

void WeaponKit::ReleaseWeapon() {
    LogInfo("[WeaponKit] ReleaseWeapon {}", Name());
    PutOnStand(true);
}

void WeaponKit::DeactivateWeapon() {
    LogInfo("[WeaponKit] DeactivateWeapon {}", Name());
    PutOnStand(false);
}

void WeaponKit::PutOnStand(bool isShown) {
    _inshop = 1;
    // The controller must be reset before SetParent, which replaces `_ikController` with whatever
    // it finds above the stand.
    if (_ikController) _ikController->ResetPosition();
    SetParent(nullptr);
    Owner().SetActive(isShown);
}

void WeaponKit::SwitchToShopMode(bool enterShop) {
    const bool wasInShop = IsInShop();
    _inshop = enterShop ? 1 : 0;
    // Leaving the shop resets the controller even if the weapon was not in shop mode; the weapon
    // itself is placed again only when the mode changes.
    if (!enterShop && _ikController) _ikController->ResetPosition();
    if (wasInShop != enterShop) SetParent(Owner().Parent());
}

// Every change of place in the hangar passes through here. The order matters: the new parent
// decides which controller is found, the controller supplies the settings, and the settings decide
// the fixed place that ChoosePlace may use.
void WeaponKit::SetParent(SceneObject* holder) {
    // Without a holder there must be a current display, as its stand becomes the parent.
    SceneObject& parent = holder ? *holder : IWeaponDisplay::Current->WeaponStand();
    if (&parent != Owner().Parent()) Owner().SetParent(parent, Keep::Local);
    _ikController = Owner().GetAbove<IKHangarController>();
    // Where no controller is found above, as may be the case on the stand, the settings from the
    // last one are kept.
    if (_ikController) _settings = _ikController->GetWeaponHoldSettings();
    GetFixPos();

    const LocalPlace place = ChoosePlace(holder != nullptr);
    Owner().SetScale(glm::vec3(1));
    Owner().SetPosition(place.position);
    Owner().SetAngles(place.angles);
    // The shop's place is not recorded, so ResetLocalPosition still leads to the last place
    // outside the shop.
    if (IsInShop()) return;
    _defaultPosition = place.position;
    _defaultRotation = place.angles;
}

void WeaponKit::GetFixPos() { _fixedPlace = FindFixedPlace(); }

std::optional<WeaponKit::LocalPlace> WeaponKit::FindFixedPlace() const {
    if (!_settings) return NoneBecause("WeaponHoldSettings не назначены!");
    if (!IWeaponDisplay::Current) return NoneBecause("HangarWeaponsHolder.Instance не назначен!");
    const WeaponKit* current = IWeaponDisplay::Current->CurrentWeapon();
    if (!current) return NoneBecause("Текущее оружие не найдено!");
    // The item is looked up by the id of the display's current weapon, not by this object's own
    // id.
    const auto* item = _settings->GetSettingItem(current->Id());
    if (!item) return NoneBecause(fmt::format("SettingsItem для оружия с ID {} не найден!", current->Id()));
    // An ordinary case, and therefore not logged: the item exists but leaves the placement to the
    // model's markers.
    if (!item->Usefixtype) return std::nullopt;
    return LocalPlace{item->WeapoTypePos, item->WeapoTypeAngle};
}

// In the shop the marker's position is negated, which brings the marked point to the parent's
// origin while the angles are zero. With a marker at (0, 1, 0.5) and an offset of 0.2 under a
// holder, the shop gives (0, -1, -0.7) and the hands give (0, 1, 0.7). The angles are taken as
// they are in both cases.
WeaponKit::LocalPlace WeaponKit::ChoosePlace(bool hasHolder) const {
    const glm::vec3 offset(0, 0, hasHolder ? _weaponOffset : 0);
    if (IsInShop()) {
        if (!_positionWeaponsShop) return {};
        return {-_positionWeaponsShop->Position() - offset, _positionWeaponsShop->Angles()};
    }
    // A fixed place overrides the marker and takes no weapon offset.
    if (_fixedPlace) {
        LogInfo("WeapoTypePos: {}", VectorText(_fixedPlace->position));
        return *_fixedPlace;
    }
    if (_positionBias) return {_positionBias->Position() + offset, _positionBias->Angles()};
    return {offset, {}};
}

void WeaponKit::DebugWeaponState() const {
    LogInfo("[WeaponKit] {}: InShop={}, LocalPos={}, Parent={}, FixType={}", Name(), _inshop,
            VectorText(Owner().Position()), Owner().Parent()->Name(), _fixedPlace.has_value());
}

void WeaponKit::DebugPositions() const {
    LogInfo("InShop: {}", _inshop);
    LogInfo("LocalPos: {}", VectorText(Owner().Position()));
    LogInfo("Parent: {}", Owner().Parent()->Name());
    LogInfo("positionBias: {}", MarkerText(_positionBias.Get()));
    LogInfo("positionWeaponsShop: {}", MarkerText(_positionWeaponsShop.Get()));
    // Negated as in ChoosePlace, but without the weapon offset.
    if (_positionWeaponsShop) LogInfo("Shop position: {}", VectorText(-_positionWeaponsShop->Position()));
    LogInfo("weaponOffset: {}", _weaponOffset);
    LogInfo("FixType: {}", _fixedPlace.has_value());
}

void WeaponKit::TestSwitch(bool enterShop) {
    LogLine(enterShop ? "=== Testing Switch to Shop ===" : "=== Testing Switch to Hands ===");
    DebugPositions();
    SwitchToShopMode(enterShop);
    LogLine("After switch:");
    DebugPositions();
}
