/*
 * Shows one notice at a time, and separately the warning for leaving the map. The static calls
 * find a row of _bonusesData by the bonus type's name, build the text and hand both to Show, which
 * stores the notice, starts the animations and schedules Disappear. Showing and hiding both go
 * through SetBonusVisible, which also cancels a pending disappearance. Opening the score table or
 * the battle's settings hides the notice.
 */
#include "game/features/battle/hud/Notifier.h"

#include "engine/interface/Ui.h"
#include "engine/tweens/Tweens.h"
#include "game/common/localization/Localizer.h"
#include "game/common/logging/Log.h"
#include "game/common/scene/MiscTools.h"
#include "game/features/battle/core/BattleController.h"
#include "game/features/battle/hud/StatTable.h"
#include "game/features/battle/units/VehicleController.h"
#include "game/features/events/Dispatcher.h"
#include "game/features/sound/AudioDispatcher.h"
#include "game/state/config/GameData.h"
#include "game/ui/animation/Fading.h"

using engine::Ease;
using engine::On;
using engine::SceneObject;
using Novaru::Core::Enums::BonusType;
namespace tweens = engine::tweens;

COMPONENT(Notifier, _bonusNotify, _topText, _bottomText, _outOfMapNotify, _bottomSprite, _bgSprite, _bonusesData,
          _bonusGetSound);

namespace {
constexpr float SHOWING_SECONDS = 3, COUNTING_SECONDS = .6f, TYPING_SECONDS = .2f, OUT_OF_MAP_PULSE_SECONDS = 2;
/// The animation has two beats: the parts swell, then they settle.
constexpr float SWELL_SECONDS = .2f, SETTLE_SECONDS = .4f, ANIMATION_SECONDS = SWELL_SECONDS + SETTLE_SECONDS;
constexpr float JOLT_SECONDS = .05f;
constexpr float ICON_SIZE = 40;
constexpr glm::vec2 CLOSED_PLATE{98, 98}, OPEN_PLATE{400, 98};

bool IsOneOf(BonusType type, std::initializer_list<BonusType> types) { return std::ranges::count(types, type) > 0; }

bool IsStreak(BonusType type) {
    using enum BonusType;
    return IsOneOf(type, {Multikill, Megakill, Ultrakill, Expendable});
}

engine::Tween Unfold(SceneObject& plate) {
    plate.SetSize(CLOSED_PLATE);
    return tweens::Resize(plate, OPEN_PLATE, SETTLE_SECONDS).SetDelay(SWELL_SECONDS);
}

// With a scale of 2 the object grows from 1 to 2 in the first 0.2 seconds and is back at 1 after
// 0.6; the easing makes the way back start slowly.
void Swell(SceneObject& object, float scale) {
    object.SetScale(glm::vec3(1));
    tweens::Scale(object, {scale, scale, 1}, SWELL_SECONDS);
    tweens::Scale(object, glm::vec3(1), SETTLE_SECONDS).SetDelay(SWELL_SECONDS).SetEase(Ease::InQuart);
}

engine::Tween Rise(SceneObject& label, float from, float to, float seconds) {
    label.SetPosition({0, from, 0});
    return tweens::Move(label, {0, to, 0}, seconds);
}

void Jolt(SceneObject& object, float height, float delay) {
    tweens::Move(object, {0, height, 0}, JOLT_SECONDS).SetRelative().SetLoops(2).SetDelay(delay);
}
}  // namespace

void Notifier::OnWake() {
    SetBonusVisible(false);
    Dispatcher::Subscribe({EventId::OnStatTableChangeVisibility, EventId::OnBattleSettingsChangeVisibility},
                          On<&Notifier::OnWindowChangeVisibility>(this));
}

void Notifier::ShowBonus(BonusType type, int amount) {
    const BonusData* entry = Instance->FindEntry(type);
    if (!entry) return;
    // The sound needs the unit for its place, but the notice shows without one. The sound also
    // plays when the score table keeps Show from showing anything.
    if (const VehicleController* own = BattleController::MyVehicle())
        AudioDispatcher::PlayClipAtPosition(Instance->_bonusGetSound, own->Owner().WorldPosition());
    Instance->Show(*entry, {type, Localizer::Instance->GetText(entry->locKey), amount});
}

void Notifier::ShowBonus_Extrakill(BonusType type) {
    // No amount is given, so it stays 0 and the bottom label stays empty.
    if (const BonusData* entry = IsStreak(type) ? Instance->FindEntry(type) : nullptr)
        Instance->Show(*entry, {type, Localizer::Instance->GetText(entry->locKey)});
}

void Notifier::ShowBonus_OnMySideAtk(const std::string& victimName) {
    Instance->ShowVictim(BonusType::Kill, victimName);
}

void Notifier::ShowBonus_OnMySideAssistAtk(const std::string& victimName) {
    Instance->ShowVictim(BonusType::KillAssist, victimName);
}

void Notifier::ShowVictim(BonusType type, const std::string& victimName) {
    if (const BonusData* entry = FindEntry(type))
        Show(*entry, {type, Localizer::Instance->GetText(entry->locKey, victimName)});
}

const BonusData* Notifier::FindEntry(BonusType type) const {
    const std::string name = engine::ToText(type);
    const BonusData* entry = BonusData::Find(_bonusesData, name);
    if (!entry) Novaru::Core::Analysis::Log::Error("Cant show Notifier for bonus " + name);
    return entry;
}

void Notifier::Show(const BonusData& entry, Notice notice) {
    // Under the score table a notice is dropped, not kept for later, and LastNotice still returns
    // the one before.
    if (StatTable::OnScreen()) return;
    _notice = std::move(notice);
    // This switches off the objects of all rows, so it has to come before this row's own are
    // switched on.
    HideAdditionalBonusObjects();
    MiscTools::SetObjectsActivity(entry.objectsToActivate, true);
    IconOf(entry).SetImage(entry.sprite);

    SetLabelValue(0);
    // Counts the bottom label up from 0 to the amount in 0.6 seconds; an amount of 50 passes 25 on
    // the way.
    tweens::Number(
        *this, [] { return 0.f; }, [this](float amount) { SetLabelValue(engine::RoundToInt(amount)); },
        float(_notice.amount), COUNTING_SECONDS);
    _topText->SetText("");
    tweens::Type(*_topText, _notice.description, TYPING_SECONDS);
    _topText->SetColor(IsStreak(_notice.type) ? ui::Color(1, 0, 0) : ui::Color(1, 1, 1));

    SetBonusVisible(true);
    // Must follow SetBonusVisible, which cancels the pending call. A notice that replaces another
    // after 2 seconds thus gets its own full 3.
    engine::CallLater(On<&Notifier::Disappear>(this), SHOWING_SECONDS);
    // A streak moves like a kill; only its red text sets it apart here.
    BonusAnimation(entry, IsStreak(_notice.type) ? BonusType::Kill : _notice.type);
}

void Notifier::SetLabelValue(int amount) {
    _bottomText->SetText(amount < 1 ? "" : MiscTools::GetCultureSpecificFormatOfNumber(amount, _gameData->cultureInfo));
}

void Notifier::BonusAnimation(const BonusData& entry, BonusType type) {
    using enum BonusType;
    SceneObject& icon = IconOf(entry).Owner();
    // Pick-ups of these five types get an icon of 80, the others 40. A kill's icon swells to twice
    // its size, so it peaks at 80 too.
    icon.SetSize(glm::vec2(ICON_SIZE * (IsOneOf(type, {Silver, Gold, Experience, Fuel, Health}) ? 2.f : 1.f)));
    Swell(icon, type == Kill ? 2 : 1.5f);

    if (_bgSprite) Unfold(*_bgSprite);
    // The first object of a row has to be its plate, and a row without objects makes at() throw.
    SceneObject& plate = *entry.objectsToActivate.at(0);
    _unfolding.Stop();  // else the previous notice would widen the plate while it spins
    _unfolding = Unfold(plate);
    plate.SetAngles({0, 0, 0});
    tweens::Spin(plate, {0, 0, 180}, SWELL_SECONDS);

    // These types take 0.6 seconds to rise and speed up on the way; the others take 0.2 and slow
    // down.
    const bool risesSlowly = IsOneOf(type, {Fuel, Boost, Attack, Health, KillAssist, Kill});
    Rise(_topText->Owner(), -130, -100, risesSlowly ? ANIMATION_SECONDS : SWELL_SECONDS)
        .SetEase(risesSlowly ? Ease::InQuad : Ease::OutQuad);
    Rise(_bottomText->Owner(), -180, -150, ANIMATION_SECONDS);
    Swell(_bottomText->Owner(), 1.5f);

    // The jolts are relative moves, so the notice is first put back to a fixed place. They start
    // after 0.6 and 0.65 seconds, once the swelling has settled.
    Owner().SetPosition({0, 0, 0});
    Jolt(Owner(), 6, ANIMATION_SECONDS);
    Jolt(Owner(), 3, ANIMATION_SECONDS + JOLT_SECONDS);
}

void Notifier::SetBonusVisible(bool isVisible) {
    engine::StopCalling(On<&Notifier::Disappear>(this));
    _bonusNotify->SetActive(isVisible);
    // When showing, the objects are left alone, because Show has just switched on those of the new
    // row.
    if (!isVisible) HideAdditionalBonusObjects();
    Dispatcher::Send(EventId::OnNotifierChangeVisibility, EventInfo_B(isVisible));
}

void Notifier::HideAdditionalBonusObjects() {
    for (const BonusData& entry : _bonusesData) MiscTools::SetObjectsActivity(entry.objectsToActivate, false);
}

void Notifier::OnWindowChangeVisibility(bool isShown) {
    // Closing the window does not bring the notice back.
    if (isShown) SetBonusVisible(false);
}

void Notifier::ShowOutOfMapNotify() {
    _outOfMapNotify->Owner().SetActive(true);
    // Repeated calls while the player stays outside keep the running pulse and do not start a
    // second one.
    if (!_outOfMapRoutine.IsRunning())
        _outOfMapRoutine = MiscToolsCommon::FadingRoutine(*this, _outOfMapNotify, OUT_OF_MAP_PULSE_SECONDS, 0);
}

void Notifier::StopOutOfMapNotify() {
    _outOfMapNotify->Owner().SetActive(false);
    // With the routine stopped, the next warning can start a new pulse.
    _outOfMapRoutine.Stop();
}
