#pragma once
#include "engine/interface/look/Color.h"
#include "game/ui/controls/AbstractClassForButtons.h"

namespace ui {
class Sprite;
class TextMesh;
}  // namespace ui
namespace Http {
class BattleServer;
}

/// The strip at the top of the battle's screen: the player's name, money and experience, the clock, the living units,
/// the gold rush, and the offer to prolong the battle. The clock and that offer lie in TopPanelValuesClock.cpp.
class TopPanelValues : public AbstractClassForButtons {
public:
    /// The current instance; null outside a battle.
    static inline engine::Ref<TopPanelValues> Instance;

    void SetNickName(const std::string& name);

    void SetGoldRushAward(int award);
    /// Shows or hides the pot that the player may collect.
    void SwitchGoldRush(bool isShown);

    /// The warning of the battle's near end, with the offer to prolong it for this much gold.
    void ShowCriticalTime(bool isShown, int price);
    bool CriticalTime() const { return _criticalTime; }
    bool IsUserCanBuyProlongation() const;
    void OnProlongGameClick();

    /// The rectangle of the prolong button while it shows.
    ui::Rect Coord() const override;
    bool NeedDeadzone() const override { return true; }

protected:
    void OnInjected() override { Instance = this; }
    void OnWake() override;
    void OnFrame() override;

private:
    using Objects = std::vector<engine::Ref<engine::SceneObject>>;

    void OnMainTankAppeared();
    void ApplyAvatarOption();
    void UpdateAliveVehicles();
    void ShowMoney();
    void ShowExperience();
    void ShowAmount(ui::TextMesh& label, int amount) const;

    void StartClock();
    void ShowTime();
    engine::Routine BlinkClock();
    engine::Routine PulseProlongButton();

    engine::Inject<::Http::BattleServer> _battleServer;

    engine::Ref<ui::TextMesh> _earnedExperience, _earnedGold, _earnedSilver, _timer, _nickName;
    Objects _activateInTeamMode, _activateInDeathMatch;
    engine::Ref<ui::TextMesh> _teamAliveFriendsCount, _teamAliveEnemyCount, _deathMatchEnemyAliveCount;
    engine::OptionalRef<engine::SceneObject> _goldRushSection;
    engine::OptionalRef<ui::TextMesh> _goldRushAward, _goldRushTimer;
    engine::Ref<engine::SceneObject> _btnProlongGame;
    engine::Ref<ui::Sprite> _sprProlongGame, _countryFlag;
    engine::Ref<ui::TextMesh> _lblProlongGamePrompt, _lblProlongGamePrice;
    float _prolongGameAnimationMinAlpha = .3f, _prolongGameAnimationMaxAlpha = .7f, _prolongButtonBlinkTime = 1;
    /// The nickname keeps its place when the flag is hidden.
    bool _nickPosFrozen = false;

    glm::vec3 _defNickLocPosition{0};
    ui::Color _normTimerColor;
    int _prevTimeRemaining = -1;
    bool _isClockRunning = false, _criticalTime = false;
    engine::Routine _clockBlink, _prolongPulse;
};
