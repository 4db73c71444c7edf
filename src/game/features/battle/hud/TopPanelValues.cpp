/*
 * Fills the strip at the top of the screen from the battle's state. Waking prepares the panel and
 * subscribes to changes of money, experience and flag settings; the appearance of the player's
 * unit then starts the clock and the count of living units and brings the other labels up to date.
 * Later changes arrive through those subscriptions or through the public setters. The colour and
 * the nickname position saved on waking are what later changes of look return to.
 */
#include "game/features/battle/hud/TopPanelValues.h"

#include "engine/text/Strings.h"
#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/SettingsMessages.h"
#include "game/common/scene/MiscTools.h"
#include "game/features/battle/controls/ScreenRect.h"
#include "game/features/battle/core/BattleController.h"
#include "game/features/battle/core/BattleWallet.h"
#include "game/features/battle/core/ScoreCounter.h"
#include "game/features/battle/pickups/GoldRush.h"
#include "game/features/battle/units/VehicleController.h"
#include "game/features/events/Dispatcher.h"
#include "game/features/report/BattleServer.h"
#include "game/state/config/GameData.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/state/project/ProjectData.h"
#include "game/ui/pictures/CountryFlags.h"
#include "game/ui/sizing/TextScaleFitMB.h"

using engine::On;
using Novaru::Core::Enums::GameMode;
using namespace Novaru::Global::Messages;

COMPONENT(TopPanelValues, _earnedExperience, _earnedGold, _earnedSilver, _timer, _nickName, _activateInTeamMode,
          _activateInDeathMatch, _teamAliveFriendsCount, _teamAliveEnemyCount, _deathMatchEnemyAliveCount,
          _goldRushSection, _goldRushAward, _goldRushTimer, _btnProlongGame, _sprProlongGame, _countryFlag,
          _lblProlongGamePrompt, _lblProlongGamePrice, _prolongGameAnimationMinAlpha, _prolongGameAnimationMaxAlpha,
          _prolongButtonBlinkTime, _nickPosFrozen, OnProlongGameClick);

namespace {
constexpr std::size_t LONGEST_NICKNAME = 14;
constexpr float PLAYER_COUNT_INTERVAL = 2;
}  // namespace

void TopPanelValues::OnWake() {
    _btnProlongGame->SetActive(false);
    // Saved before anything recolours the clock, because ShowCriticalTime() restores this colour
    // when the warning ends.
    _normTimerColor = _timer->Color();
    _defNickLocPosition = _nickName->Owner().Position();
    MiscTools::SetObjectsActivity(_activateInTeamMode, _projectData->Mode() == GameMode::Team);
    MiscTools::SetObjectsActivity(_activateInDeathMatch, _projectData->Mode() == GameMode::Deathmatch);

    // After the root has shown the panel.
    Dispatcher::Subscribe(EventId::MainTankAppeared, On<&TopPanelValues::OnMainTankAppeared>(this),
                          Dispatcher::NORMAL_PRIORITY + 1);
    Dispatcher::Subscribe(EventId::ExperienceAcquired, On<&TopPanelValues::ShowExperience>(this));
    BattleWallet::Instance->onChanged.Add(On<&TopPanelValues::ShowMoney>(this));
    _messageBrokerGlobal->Receive<FlagSettingsChangedMessage>().Subscribe(On<&TopPanelValues::ApplyAvatarOption>(this));
}

void TopPanelValues::OnMainTankAppeared() {
    const auto count = On<&TopPanelValues::UpdateAliveVehicles>(this);
    // The event can come again, and the check keeps a second repeating count from being started.
    // The first count runs without delay, the next ones every two seconds.
    if (!engine::IsCalling(count)) engine::CallRepeatedly(count, 0, PLAYER_COUNT_INTERVAL);
    StartClock();
    ApplyAvatarOption();
    SetGoldRushAward(GoldRush::TotalStake());
    // The pot's section shows only if the local player leads the gold rush at this moment.
    SwitchGoldRush(GoldRush::Leader() == BattleController::MyPlayerId());
    if (const VehicleController* own = BattleController::MyVehicle()) SetNickName(own->PlayerName());
    ShowMoney();
}

// ---- the player and the living

void TopPanelValues::SetNickName(const std::string& name) {
    // The cut is made before the fitting, so the scale is worked out for the shortened text: of a
    // name with 20 characters, 14 are fitted.
    _nickName->SetText(std::string(engine::FirstCharacters(name, LONGEST_NICKNAME)));
    if (auto* fit = _nickName->Owner().Get<TextScaleFitMB>()) fit->FitText();
}

void TopPanelValues::ApplyAvatarOption() {
    // Two settings can each hide the flag: the explicit wish to hide it, and the option to show
    // avatars only.
    const bool showsFlag = !_profileInfo->isHideMyFlag && _profileInfo->avatarOption != AvatarOption::showOnlyAvatars;
    _countryFlag->Owner().SetActive(showsFlag);
    if (showsFlag) _countryFlag->SetImage(CountryFlags::Of(_profileInfo->FlagSprite()));
    if (_nickPosFrozen) return;

    engine::SceneObject& name = _nickName->Owner();
    // The name goes back to its saved place before the measuring. Otherwise a second call with a
    // hidden flag would measure from the moved place, and the result would depend on earlier
    // calls.
    name.SetPosition(_defNickLocPosition);
    // The distance between the two left edges: with the flag at 20 and the name at 60 it is -40,
    // so the name moves left to begin where the flag began.
    const float wayToFlag = ui::RectOf(_countryFlag->Owner()).min.x - ui::RectOf(name).min.x;
    if (!showsFlag) name.SetWorldPosition(name.WorldPosition() + glm::vec3(wayToFlag, 0, 0));
}

void TopPanelValues::UpdateAliveVehicles() {
    const VehicleController* own = BattleController::MyVehicle();
    // Without an own unit there is no team to compare with, so the labels keep their last text.
    if (!own) return;
    int friends = 0, enemies = 0;
    for (const auto& [playerId, unit] : *BattleController::allVehicles)
        if (unit && unit->Armor() >= 1) ++(unit->TeamId() == own->TeamId() ? friends : enemies);

    // A deathmatch has one label, so the split by team is summed up again: 1 and 6 show as 7.
    if (_projectData->Mode() == GameMode::Deathmatch)
        return _deathMatchEnemyAliveCount->SetText(std::to_string(friends + enemies));
    _teamAliveFriendsCount->SetText(std::to_string(friends));
    _teamAliveEnemyCount->SetText(std::to_string(enemies));
}

// ---- money and experience

void TopPanelValues::ShowAmount(ui::TextMesh& label, int amount) const {
    label.SetText(MiscTools::GetCultureSpecificFormatOfNumber(amount, _gameData->cultureInfo));
}

void TopPanelValues::ShowMoney() {
    ShowAmount(*_earnedGold, BattleWallet::Instance->CurrentClientGold());
    ShowAmount(*_earnedSilver, BattleWallet::Instance->Silver());
}

void TopPanelValues::ShowExperience() {
    _earnedExperience->SetText(std::to_string(engine::ToInt(ScoreCounter::Exp())));
}

void TopPanelValues::SetGoldRushAward(int award) {
    // The gold rush parts are optional, so a panel laid out without them passes over these calls.
    if (_goldRushAward) _goldRushAward->SetText(std::to_string(award));
}

void TopPanelValues::SwitchGoldRush(bool isShown) {
    if (_goldRushSection) _goldRushSection->SetActive(isShown);
}

ui::Rect TopPanelValues::Coord() const {
    // IsActiveInScene() also takes the button's parents into account, so a hidden panel yields an
    // empty rectangle as well.
    return _btnProlongGame->IsActiveInScene() ? ScreenRect(*_btnProlongGame) : ui::Rect{};
}
