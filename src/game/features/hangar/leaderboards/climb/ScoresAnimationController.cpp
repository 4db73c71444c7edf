#include "game/features/hangar/leaderboards/climb/ScoresAnimationController.h"

#include "game/common/data/JsonPrefs.h"
#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/SoundMessages.h"
#include "game/common/localization/LabelLocalizationAgent.h"
#include "game/common/localization/Localizer.h"
#include "game/features/hangar/leaderboards/ScoresController.h"
#include "game/features/hangar/leaderboards/climb/ScoresAnimation.h"
#include "game/features/hangar/leaderboards/pages/ScoresItem.h"
#include "game/features/hangar/leaderboards/pages/ScoresPage.h"
#include "game/features/hangar/playermenus/MenuBehaviour.h"
#include "game/features/social/ScreenshotSharing.h"
#include "game/ui/menus/ContextMenu.h"
#include "game/ui/pages/GUIPager.h"

COMPONENT(Novaru::Scores::Animation::ScoresAnimationController, _scrollArea, _listCover, _lblPlaceIncrease,
          _changingPlaceAnimation, _transitionNumbersAnimation, _playerMenuBehaviour, _clanMenuBehaviour, _btnOk,
          _btnShare, _debug, OnOKButtonPress, SharePlaceIncrease);

namespace Novaru::Scores::Animation {

using Global::Messages::PlaySoundMessage;

static constexpr int MENU_SORTING_ORDER = 20;  // over the moving row

bool ScoresAnimationController::Init(const engine::Json& stats, const engine::Json& friends,
                                     const LeaderboardDelta& delta) {
    _delta = delta;
    const bool isFriends = delta.area == ScoresController::FRIENDS;
    ShowArea(delta.area, isFriends ? "" : JsonPrefs(stats[delta.time][delta.area]).ValueString("name", "Unknown"));
    _lblPlaceIncrease->SetParameter(std::to_string(delta.PlaceDelta()));
    BuildPage(delta.RowsIn(stats, friends));

    auto* row = dynamic_cast<ICanHazScore*>(FindRowToMove());
    if (!row || !delta.animation) return false;
    _scoresAnimation =
        delta.animation == Animation::ChangePlace ? _changingPlaceAnimation : _transitionNumbersAnimation;
    return _scoresAnimation->Setup(*_scrollArea, *_scoresPage, delta, *row);
}

void ScoresAnimationController::BuildPage(const engine::Json& rows) {
    const engine::Ref<ScoresPage> previous = _scoresPage;
    _scoresPage = &ScoresController::Instance->CreatePage(_delta.time + "_" + _delta.area, _delta.area, *_scrollArea,
                                                          *_playerMenuBehaviour, *_clanMenuBehaviour);
    _scoresPage->ShowInScrollArea();
    if (previous) previous->Owner().DestroyNow();
    for (const engine::Json& row : rows.Items()) _scoresPage->AddItem(row);
    _scoresPage->Reposition();
    _scoresPage->scrollToHighlightedItem = false;
}

ScoresItem* ScoresAnimationController::FindRowToMove() const {
    if (ScoresItem* own = _scoresPage->HighlightedItem()) return own;
    engine::LogError("ScoresAnimationController.Init: scoresPage.HighlightedItem == null");
    if (!_debug) return nullptr;
    for (const auto& [id, row] : _scoresPage->PageItems())
        if (row->Place() == _delta.newLeaderboardItem.place) return row.Get();
    return nullptr;
}

void ScoresAnimationController::Show() {
    for (const auto& menu : {_playerMenuBehaviour, _clanMenuBehaviour})
        ScoresAnimation::SetSortingOrder(menu->ContextMenu().Owner(), MENU_SORTING_ORDER);
    _run = Run();
}

engine::Routine ScoresAnimationController::Run() {
    AllowPresses(false);
    co_await _scoresAnimation->Show();
    AllowPresses(true);
}

bool ScoresAnimationController::IsAnimating() const { return _run.IsRunning(); }

/// A cover lies over the list meanwhile: disabled rows would turn grey.
void ScoresAnimationController::AllowPresses(bool isAllowed) {
    _btnOk->SetEnabled(isAllowed);
    _btnShare->Owner().Get<ui::TouchItem>()->SetEnabled(isAllowed);
    _listCover->SetActive(!isAllowed);
}

void ScoresAnimationController::OnOKButtonPress() {
    _messageBrokerGlobal->Publish(PlaySoundMessage{PlaySoundMessage::ButtonSounds::Common});
    GUIPager::ToMainMenu();
}

void ScoresAnimationController::SharePlaceIncrease() {
    if (_btnShare->IsPosting()) return;
    _messageBrokerGlobal->Publish(PlaySoundMessage{PlaySoundMessage::ButtonSounds::Common});
    _btnShare->Share(Localizer::Instance->GetText("textSharePlaceIncrease", _delta.PlaceDelta()));
}

}  // namespace Novaru::Scores::Animation
