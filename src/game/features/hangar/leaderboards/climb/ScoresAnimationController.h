#pragma once
#include "game/common/exchange/Services.h"
#include "game/features/hangar/leaderboards/AreaWindow.h"
#include "game/features/hangar/leaderboards/climb/LeaderboardDelta.h"

class LabelLocalizationAgent;
class MenuBehaviour;
class ScoresItem;
class ScoresPage;
class ScreenshotSharing;

namespace Novaru::Scores::Animation {

class ScoresAnimation;

/// The window that replays a climb on a page of its own. Its buttons and rows wait for the replay's end.
class ScoresAnimationController : public AreaWindow {
public:
    /// Builds the page and prepares the animation. False if the climb cannot be shown.
    bool Init(const engine::Json& stats, const engine::Json& friends, const LeaderboardDelta& delta);
    void Show();
    bool IsAnimating() const;

private:
    void BuildPage(const engine::Json& rows);
    ScoresItem* FindRowToMove() const;
    engine::Routine Run();
    void AllowPresses(bool isAllowed);
    void OnOKButtonPress();
    void SharePlaceIncrease();

    engine::Inject<Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Ref<ui::ScrollArea> _scrollArea;
    engine::Ref<engine::SceneObject> _listCover;  // takes the touches on the list during the replay
    engine::Ref<LabelLocalizationAgent> _lblPlaceIncrease;
    engine::Ref<ScoresAnimation> _changingPlaceAnimation, _transitionNumbersAnimation;
    engine::Ref<MenuBehaviour> _playerMenuBehaviour, _clanMenuBehaviour;
    engine::Ref<ui::TouchItem> _btnOk;
    engine::Ref<ScreenshotSharing> _btnShare;
    bool _debug = false;  // if the player has no row, the row at the new place is moved

    LeaderboardDelta _delta;
    engine::Ref<ScoresPage> _scoresPage;
    engine::Ref<ScoresAnimation> _scoresAnimation;
    engine::Routine _run;
};

}  // namespace Novaru::Scores::Animation
