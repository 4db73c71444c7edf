#include "engine/graphics/Camera.h"
#include "engine/graphics/Screen.h"
#include "engine/input/InputMap.h"
#include "engine/input/KeyNames.h"
#include "engine/interface/Element.h"
#include "engine/interface/TextMesh.h"
#include "engine/navigation/NavAgent.h"
#include "engine/navigation/NavMesh.h"
#include "engine/physics/Physics.h"
#include "game/common/exchange/SignalManager.h"
#include "game/common/exchange/Signals.h"
#include "game/common/localization/Localizer.h"
#include "game/features/battle/bots/BotDispatcher.h"
#include "game/features/battle/camera/BattleCamera.h"
#include "game/features/battle/controls/GUIControlSpriteGroups.h"
#include "game/features/battle/controls/JoystickManager.h"
#include "game/features/battle/core/BattleController.h"
#include "game/features/battle/hud/BattleGUI.h"
#include "game/features/battle/input/JoystickController.h"
#include "game/features/battle/pickups/BonusDispatcher.h"
#include "game/features/battle/pickups/BonusItem.h"
#include "game/features/battle/tutorial/BattleTutorial.h"
#include "game/features/battle/units/VehicleController.h"
#include "game/features/battle/weapons/shooting/ShootingController.h"
#include "game/features/events/Dispatcher.h"
#include "game/features/events/EventPayloads.h"
#include "game/state/profile/BattleStatistics.h"
#include "game/state/project/GameIdentity.h"

using namespace engine;
using Game = GameIdentity::Game;
using Groups = GUIControlSpriteGroups;

namespace {
constexpr std::string_view FIRE = "Fire Primary", WALK = "Move Forward/Backward", SIDESTEP = "Turn Left/Right";
constexpr double GREETING_SECONDS = 4, REMINDER_SECONDS = 2;
constexpr int SOLDIERS_TO_KILL = 2;
constexpr float TARGETS_PACE = .2f;
constexpr glm::vec3 UP{0, 1, 0};
constexpr float ARROW_SCALE = .15f;
/// The share of its way to the target that the arrow turns in a physics step.
constexpr float ARROW_EASING = .1f;
/// How steeply the arrow's own camera looks down at it, in degrees.
constexpr float ARROW_TILT = 50;
/// The distance up to which the battle's own camera shows the arrow.
constexpr float NOWHERE = .001f;
/// Up to the name over a soldier's head, and to the top of a supply.
constexpr float SOLDIER_HEIGHT = 2.4f, SUPPLY_HEIGHT = 1;
/// A message can be read for so long before its frame fades over a target.
constexpr double READING_SECONDS = 4;
/// How visible the frame stays over a target, and the share of the way to that in a physics step.
constexpr float FADED_FRAME = .6f, FRAME_EASING = .15f;

/// Of those that still exist; the earlier one wins a tie.
Ref<SceneObject> ClosestToOwnUnit(const std::vector<Ref<SceneObject>>& candidates) {
    const VehicleController* own = BattleController::MyVehicle();
    Ref<SceneObject> closest;
    float least = INFINITY;
    for (const Ref<SceneObject>& candidate : candidates) {
        if (!own || !candidate) continue;
        const float distance = glm::distance(candidate->WorldPosition(), own->Owner().WorldPosition());
        if (distance >= least) continue;
        least = distance;
        closest = candidate;
    }
    return closest;
}

bool IsWallBetween(const glm::vec3& from, const glm::vec3& to) {
    return Physics::Current().Linecast(from, to, LayerMask::Of({"Terrain", "Default"})).has_value();
}

bool IsBehindWall(const glm::vec3& point) { return IsWallBetween(Camera::Main()->Owner().WorldPosition(), point); }

/// Whether the player sees a point well: near the middle of the picture, and with no wall before it.
bool IsInView(const glm::vec3& point) {
    const glm::vec3 seen = Camera::Main() ? Camera::Main()->WorldToViewport(point) : glm::vec3(0);
    return seen.z > 0 && ui::Rect({.4f, .15f}, {.8f, .85f}).Holds(seen) && !IsBehindWall(point);
}

bool IsReachable(const glm::vec3& from, const glm::vec3& to) {
    return NavMesh::FindPath(from, to).status == NavPath::Status::Complete;
}

/// A place that the soldier can walk to and the player sees. Before a wall it lies at his side or behind him, and not
/// beyond the house. The first distance is the best.
std::optional<glm::vec3> FindPlace(const VehicleController& own, std::initializer_list<float> distances,
                                   const std::optional<glm::vec3>& taken = {}) {
    const glm::vec3 here = own.Owner().WorldPosition();
    const float yaw = ToEuler(BattleCamera::Instance->CamTransform().WorldRotation()).y;
    std::optional<glm::vec3> nearby, beyond;
    for (const float distance : distances)
        for (const float turn : {4.f, 0.f, 8.f, -4.f, 13.f, -8.f, 18.f, 60.f, -60.f, 120.f, -120.f, 180.f}) {
            const glm::vec3 way = AngleAxis(yaw + turn, {0, 1, 0}) * glm::vec3(0, 0, distance);
            const std::optional<glm::vec3> ground = NavMesh::Sample(here + way, 1);
            if (!ground || std::abs(ground->y - here.y) > 1 || !IsReachable(here, *ground)) continue;
            if (taken && glm::distance(*taken, *ground) < 2) continue;
            if (IsInView(*ground + UP)) return ground;
            auto& other = IsWallBetween(here + UP, *ground + UP) ? beyond : nearby;
            if (!other) other = ground;
        }
    return nearby ? nearby : beyond;
}

/// Puts a supply before the player, and removes those that are nearer: the arrow points at the nearest.
void BringSupply() {
    const VehicleController* own = BattleController::MyVehicle();
    const auto place = own ? FindPlace(*own, {8, 6.5f, 5, 10, 4}) : std::nullopt;
    if (!place) return;
    const glm::vec3 here = own->Owner().WorldPosition();
    const std::vector others(BonusDispatcher::BonusItems().begin(), BonusDispatcher::BonusItems().end());
    for (const auto& item : others) {
        if (glm::distance(here, item->Owner().WorldPosition()) > glm::distance(here, *place) + 1) continue;
        if (item->Info().pointIndex > 0) BonusDispatcher::Instance->AddToRoomCount(1);  // so that none replaces it
        item->RemoveFromRoom();
    }
    BonusDispatcher::Instance->DropMedkit(*place + UP);
}

/// The two soldiers stroll before the player, who has only just learnt to look round: he would lose them in the town.
void BringTargets() {
    const VehicleController* own = BattleController::MyVehicle();
    std::optional<glm::vec3> taken;
    for (const auto& [playerId, unit] : *BattleController::allVehicles) {
        if (!own || !unit || !unit->IsBot()) continue;
        unit->SetSpeed(unit->Speed() * TARGETS_PACE);
        const auto place = FindPlace(*own, {11, 9, 13, 8, 6}, taken);
        if (place && unit->Owner().Get<NavAgent>()->Warp(*place)) taken = place;
    }
}

/// A touch player who has switched the automatic fire off cannot shoot without it.
void ShowFireButtonIfNeeded() {
    const VehicleController* own = BattleController::MyVehicle();
    if (own && !own->Part<ShootingController>().IsAutoFire())
        Groups::SetActiveSpriteGroups(Groups::PrimaryFireBtnSprites(), true);
}

/// Empty if the player has taken the keyboard's keys away from the action.
std::string KeyFor(std::string_view action, Pole pole = Pole::Positive) {
    const std::optional<Key> key = KeyboardKeyOf(action, pole);
    return key ? KeyLabel(*key) : "";
}

/// How this player fires: with the mouse or a key, with a button, or not at all.
std::string_view HowToFire() {
    if (!BattleGUI::IsTargetPlatformForShowingJoysticks())
        return KeyFor(FIRE).empty() ? "tutorialMessage_9" : "tutorialMessageKey_9";
    const VehicleController* own = BattleController::MyVehicle();
    return own && own->Part<ShootingController>().IsAutoFire() ? "tutorialMessageAutoFire" : "tutorialMessage_9";
}
}  // namespace

std::string BattleTutorial::WordsOf(std::string_view key) {
    return Localizer::Instance->GetText(key, KeyFor(FIRE), KeyFor(WALK), KeyFor(SIDESTEP, Pole::Negative),
                                        KeyFor(WALK, Pole::Negative), KeyFor(SIDESTEP));
}

void BattleTutorial::SendAccomplished(BattleLessons lesson) {
    Dispatcher::Send(EventId::BattleLessonAccomplished, EventInfo_I(int(lesson)));
}

void BattleTutorial::Report(BattleLessons lesson) {
    SignalManager::Bus->TryFire(BattleTutorialStepCompletedSignal{int(lesson)});
    SendAccomplished(lesson);
}

Routine BattleTutorial::GreetingsCommander() {
    co_await ShowTutorMessage(KeyGreetings(), std::nullopt);
    RequestVoice(VoiceEventKey::GreetingsComander);
    co_await Seconds(GREETING_SECONDS);
    Report(BattleLessons::greetings);
    co_await HideTutorMessage();
}

Routine BattleTutorial::ShowReminder() {
    co_await ShowTutorMessage(KeyReminder(), KeyVoiceReminder());
    co_await Seconds(REMINDER_SECONDS);
    co_await HideTutorMessage();
    co_await Seconds(SlideSeconds());
}

// ---- walking

void BattleTutorial::SwitchMoveJoystickOn() {
    if (JoystickManager::Instance) JoystickManager::Instance->Items().at(0)->SetIsOn(true);
}

Routine BattleTutorial::MoveLesson() {
    SetCurrentBattleLesson(BattleLessons::move);
    co_await ShowTutorMessage(KeyMove(), VoiceEventKey::TankMoveLessonJoystick);
    Groups::SetActiveSpriteGroups(Groups::MoveJoystickSprites(), true);
    InitBlinkingRoutines(Groups::MoveJoystickSprites(), BlinkingMode::hard);
    SwitchMoveJoystickOn();
    co_await CheckIfMoveLessonIsDone();
    co_await HideTutorMessage();
}

Routine BattleTutorial::CheckIfMoveLessonIsDone() {
    const Ref<VehicleController> own = BattleController::MyVehicle();
    if (!own) co_return;
    glm::vec3 position = own->Owner().WorldPosition();
    for (float odometer = 0; own && odometer < _goalDistanceMoveLesson; co_await NextFrame()) {
        const glm::vec3 step = own->Owner().WorldPosition() - position;
        odometer += std::hypot(step.x, step.z);
        position += step;
    }
    EndBlinking(Groups::MoveJoystickSprites());
    Report(BattleLessons::move);
}

// ---- the pick-up

Routine BattleTutorial::PickUpBonusLesson() {
    SetCurrentBattleLesson(BattleLessons::pickUpBonus);
    co_await ShowTutorMessage(KeyPickUpBonus(), VoiceEventKey::BonusPickUpLesson);
    co_await CheckIfPickUpBonusLessonIsDone();
    co_await HideTutorMessage();
}

Routine BattleTutorial::CheckIfPickUpBonusLessonIsDone() {
    BringSupply();
    _bonusFindingRoutine = GetClosestBonus();
    Dispatcher::Subscribe(EventId::ItemTaken, On<&BattleTutorial::OnPickUpBonus>(this));
    SetUpArrow();
    for (; !_bonusLessonIsDone; co_await PhysicsStep()) TurnArrow(_closestBonus);
    HideArrow();
    _bonusFindingRoutine.Stop();
    Report(BattleLessons::pickUpBonus);
    Dispatcher::Unsubscribe(EventId::ItemTaken, On<&BattleTutorial::OnPickUpBonus>(this));
}

void BattleTutorial::OnPickUpBonus(const PickUpEvent& item) {
    if (item.playerId == BattleController::MyPlayerId()) _bonusLessonIsDone = true;
}

Routine BattleTutorial::GetClosestBonus() {
    for (;; co_await Seconds(DIRECTION_CHECK_TIME))
        if (const auto closest = ClosestToOwnUnit(BonusDispatcher::Instance->BonusObjects())) {
            _closestBonus = closest;
            _targets = {closest};
        }
}

// ---- shooting

void BattleTutorial::AllowFiring() {
    if (VehicleController* own = BattleController::MyVehicle()) own->SetPrimaryFireIsOn(true);
    Groups::SetActiveSpriteGroups(Groups::GunSightCircleSprites(), true);
}

bool BattleTutorial::HasShotEnough() const {
    const std::int64_t* shots = BattleStatistics::BattleStats->Find("Shoots");
    return shots && *shots >= _goalShoots;
}

Routine BattleTutorial::FireLesson() {
    SetCurrentBattleLesson(BattleLessons::fire);
    co_await ShowTutorMessage(KeyFire(), VoiceEventKey::FireLessonJoystick);
    Groups::SetActiveSpriteGroups(Groups::PrimaryFireBtnSprites(), true);
    InitBlinkingRoutines(Groups::PrimaryFireBtnSprites(), BlinkingMode::hard);
    AllowFiring();
    while (!HasShotEnough()) co_await NextFrame();
    Report(BattleLessons::fire);
    EndBlinking(Groups::PrimaryFireBtnSprites());
    co_await HideTutorMessage();
}

int BattleTutorial::GoalBotKills() const {
    return GameIdentity::IsGame(Game::Marrowgate) || GameIdentity::IsGame(Game::Vantorra) ? SOLDIERS_TO_KILL
                                                                                          : _goalBotKills;
}

Routine BattleTutorial::KillEnemiesLesson() {
    Groups::SetActiveSpriteGroups(Groups::GunSightCircleSprites(), true);
    ShowFireButtonIfNeeded();
    for (int bot = 0; bot < GoalBotKills(); ++bot) BotDispatcher::Instance->CreateBotForCurrentProject();
    BringTargets();
    _enemyFindingRoutine = GetClosestEnemy();
    SetCurrentBattleLesson(BattleLessons::killEnemies);
    co_await ShowTutorMessage(KeyKillEnemies(), VoiceEventKey::KillEnemiesLesson);
    _lblTutorMessage->SetText(_lblTutorMessage->Text() + " " + WordsOf(HowToFire()));
    SetUpArrow();
    for (; !_allBotsDead; co_await PhysicsStep()) TurnArrow(_closestEnemy);
    HideArrow();
    _enemyFindingRoutine.Stop();
    Report(BattleLessons::killEnemies);
    co_await HideTutorMessage();
}

void BattleTutorial::CountBotKills() { _allBotsDead = ++_botKills >= GoalBotKills(); }

Routine BattleTutorial::GetClosestEnemy() {
    for (;; co_await Seconds(DIRECTION_CHECK_TIME)) {
        std::vector<Ref<SceneObject>> enemies;
        for (const auto& [playerId, unit] : *BattleController::allVehicles)
            if (unit && unit->IsAvailable() && !unit->IsMain() && unit->Armor() >= 1)
                enemies.emplace_back(&unit->Owner());
        _closestEnemy = ClosestToOwnUnit(enemies);
        _targets = std::move(enemies);
    }
}

// ---- the arrow

glm::vec3 BattleTutorial::ArrowPosition() {
    return GameIdentity::IsGame(Game::Marrowgate) ? glm::vec3(.94f, .427f, -1.215f) : glm::vec3(0, .38f, 1.5f);
}

SceneObject* BattleTutorial::ArrowTarget() const {
    if (!_arrow->IsActive()) return nullptr;
    return (CurrentBattleLesson() == BattleLessons::killEnemies ? _closestEnemy : _closestBonus).Get();
}

void BattleTutorial::SetUpArrow() {
    _arrow->SetParent(BattleCamera::Instance->Owner(), Keep::Local);
    _arrow->SetPlace({.position = ArrowPosition(), .scale = glm::vec3(ARROW_SCALE)});
    _arrowCamera->Owner().SetParent(*Camera::Main()->Owner().Parent(), Keep::Local);
    Camera::Main()->SetCullDistance(_arrow->Layer(), NOWHERE);
}

void BattleTutorial::HideArrow() {
    _arrow->SetActive(false);
    _arrowCamera->Owner().SetActive(false);
    _messageFrame->SetAlpha(1);
}

/// The message's frame fades while a target that the player could see lies behind it; the words stay.
void BattleTutorial::UncoverTargets() {
    const ui::Rect covered = ui::BoundsOf(*_messageFrame);
    const auto isCovered = [&](const Ref<SceneObject>& target) {
        if (!target) return false;
        const auto seen = [&](float height) {
            return Camera::Main()->WorldToScreen(target->WorldPosition() + glm::vec3(0, height, 0));
        };
        if (seen(0).z <= 0) return false;
        const float height = target->Get<VehicleController>() ? SOLDIER_HEIGHT : SUPPLY_HEIGHT;
        const glm::vec2 feet = Screen::Current().ToInterface(seen(0)),
                        top = Screen::Current().ToInterface(seen(height));
        const glm::vec2 side((top.y - feet.y) * .3f, 0);
        return !covered.Common({feet - side, top + side}).IsEmpty() && !IsBehindWall(target->WorldPosition() + UP);
    };
    const bool isRead = Time().scaled - _messageShownAt >= READING_SECONDS;
    const float goal = isRead && std::ranges::any_of(_targets, isCovered) ? FADED_FRAME : 1;
    _messageFrame->SetAlpha(Lerp(_messageFrame->Place().alpha, goal, FRAME_EASING));
}

/// Keeps the arrow's place in the picture, but looks at it from above. So it points up to what lies ahead of the
/// player, and down to what lies behind him.
void BattleTutorial::LookDownAtArrow() {
    SceneObject& eye = _arrowCamera->Owner();
    eye.SetPlace(
        {.position = BattleCamera::Instance->DefaultCameraLocalPos(), .rotation = Camera::Main()->Owner().Rotation()});
    const glm::quat tilt = AngleAxis(ARROW_TILT, eye.Right());
    const glm::vec3 arrow = _arrow->WorldPosition();
    eye.SetWorldPosition(arrow + tilt * (eye.WorldPosition() - arrow));
    eye.SetWorldRotation(tilt * eye.WorldRotation());
}

/// Without a target the arrow is hidden.
void BattleTutorial::TurnArrow(const Ref<SceneObject>& target) {
    UncoverTargets();
    _arrow->SetActive(bool(target));
    _arrowCamera->Owner().SetActive(bool(target));
    if (!target) return;
    LookDownAtArrow();
    const glm::quat now = _arrow->WorldRotation();
    const glm::quat goal = LookRotation(Normalized(target->WorldPosition() - _arrow->WorldPosition()));
    _arrow->SetWorldRotation(glm::normalize(glm::lerp(now, glm::dot(now, goal) < 0 ? -goal : goal, ARROW_EASING)));
}
