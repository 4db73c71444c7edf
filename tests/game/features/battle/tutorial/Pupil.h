/*
 * Turns intentions such as walk, turn and fire into raw key, mouse or finger reports, so that
 * tests can play the tutorial through the same input as a player. Practise and FollowArrow decide
 * anew in each frame what to do, and Walk, Fire and Turn pass that on. For touch, the fingers that
 * are down and the offset of the looking thumb are remembered between frames, because a report
 * depends on the one before. Tutor and Me need a running tutorial battle.
 */
#pragma once
#include "engine/graphics/Screen.h"
#include "engine/input/Input.h"
#include "engine/input/Mouse.h"
#include "engine/navigation/NavMesh.h"
#include "game/features/battle/camera/BattleCamera.h"
#include "game/features/battle/combat/Sight.h"
#include "game/features/battle/core/BattleController.h"
#include "game/features/battle/tutorial/BattleTutorial.h"
#include "game/features/battle/units/VehicleController.h"
#include "support/NewPlayer.h"

/// A new player in the tutorial battle, with keys and a mouse or with two thumbs.
class Pupil : public NewPlayer {
public:
    using Lesson = BattleTutorial::BattleLessons;
    enum class Hands { KeysAndMouse, Touch };

    explicit Pupil(Hands hands = Hands::KeysAndMouse, const engine::Path& dataFolder = {})
        : NewPlayer(Tutorials::battleTutorial, dataFolder), _isTouch(hands == Hands::Touch) {
        // Laid over the settings after the base class has set them up, and before a test enters
        // the battle.
        if (_isTouch) settings.LayOver(resources.ReadJson("handheld.json"));
    }

    static BattleTutorial& Tutor() { return *BattleTutorial::Instance; }
    static VehicleController& Me() { return *BattleController::MyVehicle(); }

    /// Runs until the lesson's message has slid in.
    void AwaitMessageOf(Lesson lesson) {
        // Both conditions are needed, as the lesson changes before its message is visible.
        RunUntil([&] { return BattleTutorial::CurrentBattleLesson() == lesson && Tutor().TutorMessageVisible(); }, 10);
        Run(.4);
    }

    /// Does something, frame after frame, until the lesson's message goes.
    void Practise(const std::function<void()>& action, double seconds) {
        // While the message is visible the comma expression runs the action and yields false, so
        // the loop goes on. Once it has gone, the action is not run again.
        RunUntil([&] { return !Tutor().TutorMessageVisible() || (action(), false); }, seconds);
        // Keys and fingers stay down until they are reported up, so both are let go here, whatever
        // the action did.
        Walk(false);
        Fire(false);
    }

    void Walk(bool isWalking) {
        if (!_isTouch) return engine::Input::Current().ReportKey(engine::Key::W, isWalking);
        const glm::vec2 stick = Find("Joystick").WorldPosition();
        // The first report puts the thumb on the middle of the stick, and later ones hold it 150
        // higher. A touch that began up there would not be a push from the middle.
        Touch(STICK, isWalking, IsDown(STICK) ? stick + glm::vec2(0, 150) : stick);
    }

    void Fire(bool isFiring) {
        if (!_isTouch) return engine::Input::Current().ReportKey(engine::Key::MouseLeft, isFiring);
        // The button is looked up only when needed, since it does not exist in the early lessons
        // and Practise calls Fire(false) in those too.
        if (isFiring || IsDown(TRIGGER)) Touch(TRIGGER, isFiring, Find("btnFire").WorldPosition());
    }

    /// Turns the view by about so many degrees to the right and down.
    void Turn(const glm::vec2& degrees) {
        if (!_isTouch) {
            const glm::vec2 units = degrees * COUNTS_PER_DEGREE * engine::MOUSE_UNITS_PER_COUNT;
            engine::Input::Current().ReportAxis(engine::Axis::MouseX, units.x);
            return engine::Input::Current().ReportAxis(engine::Axis::MouseY, -units.y);
        }
        // A swipe of 2 degrees a frame moves the thumb by 10. After 25 such moves it is 250 from
        // its start and has no room left, so it is lifted and reset, and the next call puts it
        // down at the start again.
        const bool hasRoom = glm::length(_thumb) < SWIPE_ROOM;
        if (IsDown(LOOK) && hasRoom) _thumb += degrees * glm::vec2(SWIPE_PER_DEGREE, -SWIPE_PER_DEGREE);
        Touch(LOOK, hasRoom, glm::vec2(300, 50) + _thumb);
        if (!hasRoom) _thumb = glm::vec2(0);
    }

    /// Walks round the houses to what the arrow points at; stops and shoots at a soldier who is near and in view.
    void FollowArrow() {
        const engine::SceneObject* target = Tutor().ArrowTarget();
        if (!target) return Walk(false), Fire(false);
        const auto* enemy = target->Get<VehicleController>();
        const glm::vec3 here = Me().Owner().WorldPosition(), there = target->WorldPosition();
        // A supply has no VehicleController, so it is never in range and the pupil drives right
        // into it.
        const bool isInRange = enemy && glm::distance(here, there) < 14 && Sight::CanSee(Me(), *enemy);
        const engine::SceneObject& lens = BattleCamera::Instance->CamTransform();
        // Aims from the lens at a point 1.1 above the soldier's origin; otherwise the view follows
        // the path.
        const glm::vec3 way = isInRange ? there + glm::vec3(0, 1.1f, 0) - lens.WorldPosition() : WayTo(there);
        const glm::vec3 now = engine::ToEuler(lens.WorldRotation()),
                        wanted = engine::ToEuler(engine::LookRotation(way));
        const glm::vec2 error(engine::DeltaAngle(now.y, wanted.y), engine::DeltaAngle(now.x, wanted.x));
        // Takes 40 percent of the error each frame: 10 degrees off gives a turn of 4, and from 20
        // on the limit of 8 holds. This closes in without swinging past the target.
        Turn(glm::clamp(error * .4f, -8.f, 8.f));
        // Walks only when roughly facing the way, so that it does not run into a corner while
        // still turning.
        Walk(!isInRange && std::abs(error.x) < 25);
        Fire(isInRange && glm::length(error) < 4);
    }

private:
    static constexpr int STICK = 1, LOOK = 2, TRIGGER = 3;
    static constexpr float COUNTS_PER_DEGREE = 16, SWIPE_PER_DEGREE = 5, SWIPE_ROOM = 250;

    static glm::vec3 WayTo(glm::vec3 goal) {
        const glm::vec3 here = Me().Owner().WorldPosition();
        // The path needs points on the mesh. If none is found nearby, the raw position is used
        // instead.
        const auto start = engine::NavMesh::Sample(here, 2), end = engine::NavMesh::Sample(goal, 3);
        const auto corners = engine::NavMesh::FindPath(start.value_or(here), end.value_or(goal)).corners;
        // Corners within .7 are taken as reached, which also passes over the start of the path. If
        // none is left, the goal itself is the direction.
        const auto next =
            std::ranges::find_if(corners, [&](glm::vec3 corner) { return glm::distance(corner, here) > .7f; });
        if (next != corners.end()) goal = *next;
        return {goal.x - here.x, 0, goal.z - here.z};
    }

    bool IsDown(int finger) const { return _fingers.contains(finger); }

    void Touch(int finger, bool isDown, const glm::vec2& point) {
        using enum engine::Touch::Phase;
        // Lifting a finger that is not down reports nothing, so letting go twice does no harm.
        if (!isDown && !_fingers.erase(finger)) return;
        // The insertion succeeds only for a finger that was not down, which tells Began from Held.
        const auto phase = !isDown ? Ended : _fingers.insert(finger).second ? Began : Held;
        engine::Input::Current().ReportFinger(finger, phase, engine::Screen::Current().ToPixels(point));
    }

    bool _isTouch;
    std::set<int> _fingers;
    // Offset of the looking thumb from where its swipe starts, in interface units.
    glm::vec2 _thumb{0};
};
