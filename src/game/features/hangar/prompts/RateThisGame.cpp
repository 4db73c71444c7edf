#include "game/features/hangar/prompts/RateThisGame.h"

#include <utility>

#include "engine/interface/Sprite.h"
#include "engine/interface/TextMesh.h"
#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/HangarMessages.h"
#include "game/common/exchange/messages/SettingsMessages.h"
#include "game/common/exchange/messages/SoundMessages.h"
#include "game/features/hangar/lobby/HangarState.h"
#include "game/features/hangar/prompts/GameNameText.h"
#include "game/features/hangar/prompts/RateGameStarsController.h"
#include "game/features/report/BattleStanding.h"
#include "game/features/sound/VoiceEventKey.h"
#include "game/state/config/GameData.h"
#include "game/state/config/rules/GameRules.h"
#include "game/state/network/requests/INetworkProcessor.h"
#include "game/state/network/requests/NetworkProcessorEx.h"
#include "game/state/profile/ProfileInfo.h"
#include "platform/apps/UrlOpener.h"

using namespace Novaru::Core::Network::ServerSystem;
using namespace Novaru::Global::Messages;
using Novaru::Core::Prices::Common::Price;
using Novaru::Core::Prices::Common::PriceCurrency;

COMPONENT(RateThisGame, _lblRateThisGame, _lblGameRateBonusAmount, _ratingBonusWrapper, _sprGameRateBonusCurrency,
          _starsController, _lblRateThisGameColor, _lblRateThisGame_GameNameColor, OnBtnRateThisGame, OnRateCancel);

static constexpr int BEST_RATING = 5;

void RateThisGame::OnWake() {
    _messageBrokerGlobal->Receive<AfterHangarInitMessage>().Subscribe(engine::On<&RateThisGame::OnHangarStarted>(this));
    _messageBrokerGlobal->Receive<OnLanguageChangeMessage>().Subscribe(
        engine::On<&RateThisGame::BeforeActivation>(this));
}

void RateThisGame::OnHangarStarted() {
    if (!_gameData->rules.isAwardForRateGameEnabled || _profileInfo->isGameRated) return;
    if (_profileInfo->launchesCount % LAUNCHES_COUNT_PER_WINDOW_POPUP != 0) return;
    if (*HangarState::FirstEnter || *BattleStanding::MyVehicleRank != 1) return;
    GUIPager::EnqueuePage(
        "RateThisGame",
        {.AddToHistory = false, .ShowBlackAlphaLayer = true, .VoiceEventId = int(VoiceEventKey::RateGameRequired)});
}

void RateThisGame::BeforeActivation() {
    const Price bonus = _gameData->rules.awardForRateGame.value_or(Price());
    const bool hasBonus = bonus.value > 0;
    _ratingBonusWrapper->SetActive(hasBonus);
    _lblRateThisGame->SetText(GameNameText(hasBonus ? "lblRateThisGamePromptForBonus" : "lblRateThisGamePrompt",
                                           _lblRateThisGameColor, _lblRateThisGame_GameNameColor));
    if (!hasBonus) return;
    const ui::Color color = ProfileInfo::GetMoneySpecificColor(bonus);
    _lblGameRateBonusAmount->SetText(bonus.LocalizedValue());
    _lblGameRateBonusAmount->SetColor(color);
    _sprGameRateBonusCurrency->SetImage(bonus.currency == PriceCurrency::Gold ? "gold_2" : "silver_2");
    _sprGameRateBonusCurrency->SetColor(color);
}

void RateThisGame::OnBtnRateThisGame() {
    const int stars = _starsController->CountOfStars();
    if (stars == 0) return _starsController->PlayAnimation();
    if (stars >= BEST_RATING) return RedirectToPlayMarket();
    Report("/player/rateGameCancel");
    ClosePopUpWindow();
}

void RateThisGame::RedirectToPlayMarket() {
    _messageBrokerGlobal->Publish(PlaySoundMessage{PlaySoundMessage::ButtonSounds::Common});
    _urlOpener->Open(_profileInfo->MarketURL());
    Report("/player/rateGame");
    ClosePopUpWindow();
}

void RateThisGame::OnRateCancel() {
    _messageBrokerGlobal->Publish(PlaySoundMessage{PlaySoundMessage::ButtonSounds::Common});
    ClosePopUpWindow();
}

void RateThisGame::Report(std::string path) {
    _networkProcessor->EnqueueRequest(
        NetworkProcessorEx::CreateRequestWithContent(*_networkProcessor, std::move(path)));
}
