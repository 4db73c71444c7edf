#pragma once

#include <string>

#include "engine/Engine.h"
#include "engine/interface/look/Color.h"
#include "game/common/exchange/Services.h"
#include "game/ui/pages/GUIPager.h"

class GameData;
class ProfileInfo;
class RateGameStarsController;
namespace ui {
class Sprite;
class TextMesh;
}  // namespace ui
namespace platform {
class UrlOpener;
}
namespace Novaru::Core::Network::ServerSystem {
class INetworkProcessor;
}

/// The page "RateThisGame": asks the winner of a battle for a rating, on every third launch.
class RateThisGame : public engine::Component, public IQueueablePage {
public:
    static constexpr int LAUNCHES_COUNT_PER_WINDOW_POPUP = 3;

    void BeforeActivation() override;
    void Activated() override {}

protected:
    void OnWake() override;

private:
    void OnHangarStarted();
    void OnBtnRateThisGame();
    void OnRateCancel();
    void RedirectToPlayMarket();
    void Report(std::string path);
    static void ClosePopUpWindow() { GUIPager::ToMainMenu(); }

    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Inject<GameData> _gameData;
    engine::Inject<ProfileInfo> _profileInfo;
    engine::Inject<Novaru::Core::Network::ServerSystem::INetworkProcessor> _networkProcessor;
    engine::Inject<platform::UrlOpener> _urlOpener;
    engine::Ref<ui::TextMesh> _lblRateThisGame, _lblGameRateBonusAmount;
    engine::Ref<engine::SceneObject> _ratingBonusWrapper;
    engine::Ref<ui::Sprite> _sprGameRateBonusCurrency;
    engine::Ref<RateGameStarsController> _starsController;
    ui::Color _lblRateThisGameColor, _lblRateThisGame_GameNameColor;
};
