/*
 * Shows the calendar of daily rewards with buttons for the regular reward and for an extra one
 * after a video. Init builds the model, the presenter and the grid; each Show then rebuilds the
 * cells, resets the buttons and starts the presenter's poll for a video. Clicks go to the
 * presenter, which talks to the server and calls back into the page to change buttons or leave.
 * Hide and GoToMainMenu both stop the poll.
 */
#include "game/features/hangar/rewards/calendar/DailyBattleBonusPage.h"

#include "engine/interface/Sprite.h"
#include "engine/interface/TextMesh.h"
#include "game/features/hangar/lobby/HangarNavigation.h"
#include "game/features/hangar/offers/pictures/SpriteCollection.h"
#include "game/features/hangar/offers/pictures/SpriteCollectionsContainer.h"
#include "game/features/hangar/rewards/BonusHeader.h"
#include "game/features/hangar/rewards/calendar/DailyBattleBonusAligner.h"
#include "game/features/hangar/rewards/calendar/DailyBattleBonusItem.h"
#include "game/features/hangar/rewards/calendar/DailyBonusPresenter.h"
#include "game/state/config/GameDataContainer.h"
#include "game/ui/buttons/ActivatedUpDownButton.h"
#include "game/ui/pages/GUIPager.h"

COMPONENT(Novaru::SubCore::DailyBattleBonus::DailyBattleBonusPage, _bonusItemPrefab, _bonusAligner, _spriteContainer,
          _header, _lblCurrentDay, _lblBonusAmount, _headerColor, _playEverydayColor, _gameNameColor, _getBonusColor,
          _btnReceiveRegularBonus, _btnOk, _btnAdsBonusWrapper, _menuButton, _btnReceiveBonusUpDown, _btnAdsBonusUpDown,
          _sprAdsBonus, TakeRegularBonus, TakeAdsBonus, OnOkClick);

namespace Novaru::SubCore::DailyBattleBonus {

// ---- coming and going

void DailyBattleBonusPage::Init() {
    // The model comes first, because the presenter keeps its address and the grid needs its number
    // of days.
    _model.emplace(_gameDataContainer->DailyBattleBonusGroup(), *_profileInfo);
    _bonusPresenter = &Owner().Add<DailyBonusPresenter>();
    _bonusPresenter->Initialize(*this, *_model);
    _bonusAligner->Initialize(_bonusItemPrefab, int(_model->Days().size()));
    UpdateMenuButton();
}

bool DailyBattleBonusPage::IsActivePage() { return GUIPager::ActivePageName() == DAILY_BATTLE_BONUS_PAGENAME; }

void DailyBattleBonusPage::OpenOrUpdatePage() {
    // An active page is rebuilt in place. Otherwise it is queued only if it is not waiting
    // already, so repeated calls do not open it twice.
    if (IsActivePage()) UpdateBonusItems();
    else if (!GUIPager::QueueContainsPage(DAILY_BATTLE_BONUS_PAGENAME))
        GUIPager::EnqueuePage(DAILY_BATTLE_BONUS_PAGENAME, {.AddToHistory = false, .ShowBlackAlphaLayer = true});
}

void DailyBattleBonusPage::Show() {
    _header->SetText(BonusHeader(_headerColor, _playEverydayColor, _gameNameColor, _getBonusColor));
    _lblCurrentDay->SetText(Localizer::Instance->GetText("lblBonusDay", _profileInfo->dailyBonusDay));
    UpdateBonusItems();
    UpdateAdsDailyBonusButton(false);  // until the poll has found a video; this also scrolls to today
    SetButtonsAvailability(_model->IsDailyBonusAvailable());
    // A successful request leaves its button switched off, so both are switched on again for the
    // next visit.
    for (const bool isAdsButton : {false, true}) SetPushedButtonState(isAdsButton, true);
    _bonusPresenter->StartAdsStatusUpdating();
}

void DailyBattleBonusPage::Hide() { _bonusPresenter->StopAdsStatusUpdating(); }

/// Another page, which the player has opened while a request was under way, stays open.
void DailyBattleBonusPage::GoToMainMenu() {
    // Stops the poll even if another page is active and no change of page follows.
    _bonusPresenter->StopAdsStatusUpdating();
    if (IsActivePage()) GUIPager::ToMainMenu();
}

void DailyBattleBonusPage::OnFrame() {
    // The back key does nothing while a reward is waiting. It is asked for last, so a hidden page
    // does not take it from others.
    if (!_profileInfo->isDailyBonusAvailable && IsVisible() && HangarNavigation::TakeBackKey()) GUIPager::Back();
}

// ---- what it shows

void DailyBattleBonusPage::UpdateBonusItems() {
    // Cells are made anew rather than updated. The old ones must go first, since AlignItem only
    // adds to the list.
    _bonusAligner->DestroyAllItems();
    for (const DailyBattleBonusInfo& day : _model->Days()) {
        DailyBattleBonusItem& item = *_bonusItemPrefab.CopyTo(_bonusAligner->Content()).Get<DailyBattleBonusItem>();
        item.Initialize(day, *_spriteContainer, int(_model->Days().size()));
        _bonusAligner->AlignItem(item);
    }
    _bonusAligner->UpdateContentLength();
}

void DailyBattleBonusPage::UpdateAdsDailyBonusButton(bool isShown) {
    // No reward for today has the same effect as isShown being false: the button and its extra
    // padding disappear. Each call also scrolls back to the current day.
    const auto* reward = isShown ? _model->TodaysReward() : nullptr;
    _bonusAligner->ChangePaddingForContent(reward != nullptr);
    _btnAdsBonusWrapper->SetActive(reward != nullptr);
    if (!reward) return;
    if (const SpriteCollection* collection = (*_spriteContainer)[reward->Type])
        collection->Show(*_sprAdsBonus, reward->GetSpriteForAds());
    _lblBonusAmount->SetText(reward->AdsBonusText());
}

void DailyBattleBonusPage::UpdateMenuButton() { _menuButton->SetActive(_profileInfo->dailyBonusDay != 0); }

void DailyBattleBonusPage::SetPushedButtonState(bool isAdsButton, bool isActive) {
    (isAdsButton ? _btnAdsBonusUpDown : _btnReceiveBonusUpDown)->SetActivated(isActive);
}

void DailyBattleBonusPage::SetButtonsAvailability(bool isAvailable) {
    // Just one of the two is visible. While the reward is waiting there is no OK button, which
    // together with OnFrame keeps the player on the page.
    _btnReceiveRegularBonus->SetActive(isAvailable);
    _btnOk->SetActive(!isAvailable);
}

// ---- the buttons

void DailyBattleBonusPage::TakeRegularBonus() {
    Play(Sound::Common);
    // The token ties the request to the life of this page.
    _bonusPresenter->TakeDailyBonus(UntilDestroyed(), false);
}

void DailyBattleBonusPage::TakeAdsBonus() {
    Play(Sound::Common);
    _bonusPresenter->ShowAdsAndTakeDailyBonus(UntilDestroyed());
}

void DailyBattleBonusPage::OnOkClick() {
    Play(Sound::Common);
    GoToMainMenu();
}

}  // namespace Novaru::SubCore::DailyBattleBonus
