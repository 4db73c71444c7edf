#pragma once
#include "engine/Engine.h"
#include "engine/sound/AudioClip.h"
#include "game/common/exchange/Services.h"
#include "game/common/status/IStatusSource.h"
#include "game/features/sound/VoiceEventKey.h"

class BattleTutorial_PC_Part;
class ProfileInfo;
class SkipLessonButton;
struct PickUpEvent;
namespace engine {
class Animation;
class Camera;
}  // namespace engine
namespace realtime {
class Client;
}
namespace ui {
class Anchor;
class Sprite;
class TextMesh;
}  // namespace ui

/// The guided first battle: takes the controls away, teaches one skill at a time, and then ends the battle. A variant
/// supplies the order of the lessons, which lie in BattleTutorialLessons.cpp.
class BattleTutorial : public engine::Component, public IStatusSource {
public:
    NAMED_ENUM_MEMBER(BattleLessons, int, greetings, move, turret, throttle, upDown, pickUpBonus, fire, useDefense,
                      killEnemies)
    enum class AnimDirections { straight, reversed };
    enum class BlinkingMode { hard, smooth };

    /// Null outside the tutorial battle.
    static inline engine::Ref<BattleTutorial> Instance;

    static BattleLessons CurrentBattleLesson() { return *_currentBattleLesson; }
    /// Also announces the lesson's start on the battle's event bus.
    static void SetCurrentBattleLesson(BattleLessons lesson);
    /// Announces the lesson's end on the battle's event bus.
    static void SendAccomplished(BattleLessons lesson);
    /// Where the arrow floats, measured from the battle camera's object. The lens hangs further back.
    static glm::vec3 ArrowPosition();

    bool IsCompleted() const;
    /// Whether the lessons have got past the greeting, and so go on only when the player acts.
    bool IsWaitingForPlayer() const;
    /// Whether the player has done all that he is asked for.
    bool IsPassed() const { return _allBotsDead; }
    int GoalBotKills() const;
    int GoalShoots() const { return _goalShoots; }
    engine::Animation& Emersion() const { return *_emersion; }
    ui::TextMesh& LblTutorMessage() const { return *_lblTutorMessage; }
    bool TutorMessageVisible() const { return _tutorMessageVisible; }
    /// What the arrow points at; null while it is hidden.
    engine::SceneObject* ArrowTarget() const;

    /// Ends the battle as soon as the message has slid out.
    void Skip();
    /// "lesson: move"
    std::vector<std::string> StatusLines() const override;

    // ---- the keys of the messages
    std::string KeyGreetings() const { return "tutorialMessage_5"; }
    std::string KeyMove() const { return "tutorialMessage_86"; }
    std::string KeyTurret() const { return "tutorialMessage_87"; }
    std::string KeyUpDown() const { return "tutorialMessage_7"; }
    std::string KeyPickUpBonus() const { return "tutorialMessage_8"; }
    std::string KeyFire() const { return "tutorialMessage_9"; }
    std::string KeyKillEnemies() const { return "tutorialMessage_11"; }
    std::string KeyReminder() const { return "tutorialMessage_82"; }
    VoiceEventKey KeyVoiceReminder() const { return VoiceEventKey::TanksAndFlightHealthbarLesson; }

    // ---- messages and blinking
    /// Shows the message after the pause between two lessons.
    engine::Routine ShowTutorMessage(std::string key, std::optional<VoiceEventKey> voice);
    engine::Routine HideTutorMessage();
    void InitBlinkingRoutines(const std::vector<engine::Ref<ui::Sprite>>& sprites, BlinkingMode mode);
    /// The sprites keep the alpha that they have at that moment.
    void StopBlinkingRoutines();

    // ---- the lessons, and what the desktop's runner shares of them
    engine::Routine GreetingsCommander();
    engine::Routine MoveLesson();
    engine::Routine CheckIfMoveLessonIsDone();
    engine::Routine PickUpBonusLesson();
    engine::Routine FireLesson();
    engine::Routine KillEnemiesLesson();
    engine::Routine ShowReminder();
    static void SwitchMoveJoystickOn();
    /// Switches the own unit's fire on, and shows the sight.
    static void AllowFiring();
    bool HasShotEnough() const;
    /// Stops the blinking, and leaves these sprites fully visible.
    void EndBlinking(const std::vector<engine::Ref<ui::Sprite>>& sprites);

protected:
    void OnWake() override;

    void SetActiveControls(bool isActive);
    void Init();
    /// The sequence on a device with touch controls.
    virtual engine::Routine Lessons() = 0;
    void SetTutorialMessage(const std::string& key, std::optional<VoiceEventKey> voice);
    void SetUpArrow();

private:
    /// The text with the names that the player's keyboard has for its keys: %%0 fires, %%1 to %%4 walk.
    static std::string WordsOf(std::string_view key);
    void MoveNoticesAside();
    static constexpr float BLINKING_INTERVAL = .2f, FADING_INTERVAL = .7f, DIRECTION_CHECK_TIME = 1;

    engine::Routine Tutorial();
    engine::Routine Skipping();
    void StopLessons();
    void OnBattleEnd();
    void OnStatTableChangeVisibility(bool isShown);
    void Complete();
    void SetAnimationDirection(AnimDirections direction);
    float SlideSeconds() const;
    void RequestVoice(std::optional<VoiceEventKey> voice) const;

    static void Report(BattleLessons lesson);
    engine::Routine CheckIfPickUpBonusLessonIsDone();
    void OnPickUpBonus(const PickUpEvent& item);
    engine::Routine GetClosestBonus();
    void CountBotKills();
    engine::Routine GetClosestEnemy();
    void TurnArrow(const engine::Ref<engine::SceneObject>& target);
    void HideArrow();
    void UncoverTargets();
    void LookDownAtArrow();

    static inline engine::PerRun<BattleLessons> _currentBattleLesson;

    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Inject<ProfileInfo> _profileInfo;
    engine::Inject<realtime::Client> _client;

    float _goalDistanceMoveLesson = 0;  // metres
    int _goalShoots = 0, _goalBotKills = 3;
    float _delayBetweenLessons = .5f;
    std::vector<engine::Ref<ui::Anchor>> _anchors;
    engine::Ref<engine::SceneObject> _arrow;
    engine::Ref<engine::Camera> _arrowCamera;  // draws only the arrow, over all walls, and does not evade them
    engine::Ref<engine::Animation> _emersion;
    engine::Ref<ui::TextMesh> _lblTutorMessage;  // its parent is the message's panel
    engine::Ref<engine::SceneObject> _messageFrame;
    engine::OptionalRef<SkipLessonButton> _skipLessonButton;
    engine::AudioClipPointer _stepSound;
    engine::Ref<BattleTutorial_PC_Part> _battleTutorial_PC_Part;

    bool _areLessonsRunning = false, _tutorMessageVisible = false, _allBotsDead = false, _bonusLessonIsDone = false;
    int _botKills = 0;
    double _messageShownAt = 0;
    engine::Ref<engine::SceneObject> _closestBonus, _closestEnemy;
    std::vector<engine::Ref<engine::SceneObject>> _targets;  // which the message does not cover
    engine::Routine _bonusFindingRoutine, _enemyFindingRoutine;
    std::vector<engine::Routine> _blinkingRoutines;
};
